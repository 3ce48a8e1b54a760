// The analysis of a steel, as it stands on its certificate.
import { type Composition, ELEMENTS, type Element, KNOWN_STEELS } from '#model/calc/steel/carbonEquivalent.ts';
import { size } from '#model/inspection/check/numbers.ts';
import { exactText } from '#model/rounding.ts';
import { n } from '#model/typedNumber.ts';
import type { RecordField } from '#ui/records/fields/recordField.ts';

export type TypedComposition = Record<Element, string>;
interface WithComposition {
  comp: TypedComposition;
}

export const EMPTY: TypedComposition = {
  C: '0,18',
  Mn: '1,4',
  Si: '0,3',
  Cr: '',
  Mo: '',
  V: '',
  Ni: '',
  Cu: '',
  B: '',
};

/** None while a value can't be read: without its manganese a steel would need no preheat. */
export function toComp(typed: TypedComposition): Composition | undefined {
  const entered = ELEMENTS.filter((element) => typed[element]?.trim()); // what is stored may lack some
  const shares = entered.map((element) => [element, size(typed[element])] as const);
  return shares.some(([, share]) => Number.isNaN(share)) ? undefined : Object.fromEntries(shares);
}

const typedOf = ({ composition }: (typeof KNOWN_STEELS)[number]): TypedComposition => {
  const text = (share: number | undefined) => (share === undefined ? '' : exactText(share, 'tr'));
  return Object.fromEntries(ELEMENTS.map((element) => [element, text(composition[element])])) as TypedComposition;
};

/** A steel that is chosen fills in all elements; the list itself keeps no choice. */
export const compositionFields = <Entries extends WithComposition>(
  shown: (entries: Entries) => boolean = () => true,
): RecordField<Entries>[] => [
  {
    kind: 'choice',
    label: { tr: 'Örnek çelik (üst sınır bileşim)', en: 'Example steel (max composition)' },
    span: 'full',
    shown,
    optional: true,
    options: KNOWN_STEELS.map(({ name }) => name),
    value: () => '',
    change(name) {
      const steel = KNOWN_STEELS.find((one) => one.name === name);
      return (steel ? { comp: typedOf(steel) } : {}) as Partial<Entries>;
    },
  },
  ...ELEMENTS.map(
    (element): RecordField<Entries> => ({
      kind: 'measured',
      label: { tr: element, en: element },
      unit: '%',
      shown,
      reads: (text) => n(text) >= 0,
      value: ({ comp }) => comp[element],
      change: (text = '', { comp }) => ({ comp: { ...comp, [element]: text } }) as Partial<Entries>,
    }),
  ),
];
