// Cards on sheets of A4: two columns of five, and behind each page of fronts one of their backs.
import { cardSheetOrder } from '#model/qualification/register/welderCard.ts';
import type { WelderRecord } from '#model/qualification/welder.ts';
import type { Pages } from '#ui/print/printPages.tsx';
import { CardBack, CardFront } from './CardFaces.tsx';
import styles from './cardPages.module.css';

export function cardPages(welders: readonly WelderRecord[]): Pages {
  const { fronts, backs } = cardSheetOrder(welders);
  const sheets = fronts.flatMap((slots, page): CardsProps[] => [
    { Face: CardFront, slots },
    { Face: CardBack, slots: backs[page] ?? [] },
  ]);
  // biome-ignore lint/suspicious/noArrayIndexKey: printed once
  return sheets.map((sheet, page) => <Cards key={page} {...sheet} />);
}

interface CardsProps {
  Face: typeof CardFront;
  slots: readonly (WelderRecord | undefined)[];
}

const Cards = ({ Face, slots }: CardsProps) => (
  <div className={styles.cards}>
    {slots.map((welder, slot) => (
      // biome-ignore lint/suspicious/noArrayIndexKey: printed once
      <div key={slot} className={styles.slot}>
        {welder && (
          <>
            <Face welder={welder} />
            <CutMarks />
          </>
        )}
      </div>
    ))}
  </div>
);

/** Where to cut: at each corner the ends of the card's two edges. */
const CutMarks = () => (
  <div className={styles.marks}>
    <i />
    <i />
    <i />
    <i />
  </div>
);
