// Cards on sheets of A4: two columns of five, and behind each page of fronts one of their backs.

import { cardSheetOrder } from '../../../model/qualification/register/welderCard.ts';
import type { WelderRecord } from '../../../model/qualification/welder.ts';
import { CardBack, CardFront } from './CardFaces.tsx';
import styles from './CardSheets.module.css';

/** To be printed with `cssPage`: with margins of the printer the cards would not be where they have to be. */
export function CardSheets({ welders }: { welders: readonly WelderRecord[] }) {
  const { fronts, backs } = cardSheetOrder(welders);
  const pages = fronts.flatMap((front, page) => [
    { Face: CardFront, slots: front },
    { Face: CardBack, slots: backs[page] ?? [] },
  ]);
  return (
    <>
      <style>{'@page { size: A4; margin: 0 }'}</style>
      {pages.map(({ Face, slots }, page) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: printed once
        <div key={page} className={styles.page}>
          <div className={styles.cards}>
            {slots.map((welder, slot) => (
              // biome-ignore lint/suspicious/noArrayIndexKey: as above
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
        </div>
      ))}
    </>
  );
}

/** Where to cut: at each corner the ends of the card's two edges. */
const CutMarks = () => (
  <div className={styles.marks}>
    <i />
    <i />
    <i />
    <i />
  </div>
);
