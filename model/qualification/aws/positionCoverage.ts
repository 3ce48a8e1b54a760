// AWS D1.1, Tables 6.1 and 6.11: the positions that a plate test covers, for a procedure and for a welder.
import { workedCitation } from '#model/citation.ts';
import type { Cited } from '../citedRange.ts';
import type { PositionLetter } from '../codes/positionCodes.ts';
import { testPos } from '../codes/positionNames.ts';
import { T6_1, T6_11 } from './clauses.ts';
import { awsPosText, lettersOf, parseAwsTestPosition } from './positions.ts';

// biome-ignore format: one line is one printed row
const T6_1_ROWS: Readonly<Record<string, string>> = {
  '1G': 'F',  '1F': 'F',
  '2G': 'FH', '2F': 'FH',
  '3G': 'V',  '3F': 'V',
  '4G': 'O',  '4F': 'O',
};

// biome-ignore format: one line is one printed row
const T6_11_ROWS: Readonly<Record<string, { groove: string; fillet: string }>> = {
  '1G': { groove: 'F',   fillet: 'FH' },
  '2G': { groove: 'FH',  fillet: 'FH' },
  '3G': { groove: 'FHV', fillet: 'FHV' },
  '4G': { groove: 'FO',  fillet: 'FHO' },
  '1F': { groove: '',    fillet: 'F' },
  '2F': { groove: '',    fillet: 'FH' },
  '3F': { groove: '',    fillet: 'FHV' },
  '4F': { groove: '',    fillet: 'FHO' },
};

const PROCEDURE_WELDS = {
  CJP: {
    tr: 'tam nüfuziyetli (CJP) oluk',
    en: 'complete joint penetration (CJP) groove',
    notes: [
      {
        tr: 'Plakada tam ve kısmi nüfuziyetli oluk ile köşe kaynağını, kutu profilde alın ve köşe kaynağını kapsar',
        en: 'Covers CJP and PJP groove and fillet welds on plate, butt and fillet welds on box tube',
      },
      {
        tr: 'Boru alın kaynağı yalnızca dış çap 24 in (600 mm) ve üzerinde kapsanır (dipnot a)',
        en: 'Pipe butt welds are qualified only for outside diameter 24 in (600 mm) and over (footnote a)',
      },
    ],
  },
  PJP: {
    tr: 'kısmi nüfuziyetli (PJP) oluk',
    en: 'partial joint penetration (PJP) groove',
    notes: [
      {
        tr: 'Kısmi nüfuziyetli oluk ve köşe kaynağını kapsar, tam nüfuziyetli oluk kaynağı kapsanmaz',
        en: 'Covers PJP groove and fillet welds, CJP groove welds are not qualified',
      },
    ],
  },
  fillet: {
    tr: 'köşe',
    en: 'fillet',
    notes: [{ tr: 'Yalnızca köşe kaynağını kapsar', en: 'Qualifies fillet welds only' }],
  },
};
const TUBULAR_CONNECTIONS = {
  tr: 'Boru T-, Y-, K- bağlantıları plaka testiyle kapsanmaz',
  en: 'Tubular T-, Y-, K-connections are not qualified by plate tests',
};

/** The positions that each kind of weld covers, in plate, pipe and box tube alike. */
export interface AwsWpsPositionCoverage extends Cited {
  cjp: readonly PositionLetter[];
  pjp: readonly PositionLetter[];
  fillet: readonly PositionLetter[];
}

/** The positions that a procedure covers. None when the position is not one of a test with that weld. */
export function wpsPositions(text: string, weld: keyof typeof PROCEDURE_WELDS): AwsWpsPositionCoverage | null {
  const position = parseAwsTestPosition(text);
  if (position === null || (position.kind === 'fillet') !== (weld === 'fillet')) return null;
  const covered = lettersOf(...position.tests.map((test) => T6_1_ROWS[test]));
  return {
    cjp: weld === 'CJP' ? covered : [],
    pjp: weld === 'fillet' ? [] : covered,
    fillet: covered,
    citation: () => {
      const { tr, en, notes } = PROCEDURE_WELDS[weld];
      const positions = awsPosText(covered);
      return workedCitation(
        T6_1,
        { tr: `${testPos(text, 'tr')}, ${tr} testi satırı`, en: `${testPos(text, 'en')}, ${en} test row` },
        {
          tr: `Kapsanan üretim pozisyonları: ${positions.tr}`,
          en: `Production positions qualified: ${positions.en}`,
        },
        ...notes,
        TUBULAR_CONNECTIONS,
      );
    },
  };
}

export interface AwsWelderPositionCoverage extends Cited {
  /** None after a fillet test. */
  groove: readonly PositionLetter[];
  fillet: readonly PositionLetter[];
}

/** The positions that a welder's test covers. */
export function welderPositions(text: string): AwsWelderPositionCoverage | null {
  const position = parseAwsTestPosition(text);
  if (position === null) return null;
  const rows = position.tests.map((test) => T6_11_ROWS[test]);
  const groove = lettersOf(...rows.map((row) => row?.groove));
  const fillet = lettersOf(...rows.map((row) => row?.fillet));
  return {
    groove,
    fillet,
    citation: () => (position.kind === 'groove' ? grooveTest(text, groove, fillet) : filletTest(text, fillet)),
  };
}

function grooveTest(text: string, groove: readonly PositionLetter[], fillet: readonly PositionLetter[]) {
  const [grooves, fillets] = [awsPosText(groove), awsPosText(fillet)];
  return workedCitation(
    T6_11,
    { tr: `${testPos(text, 'tr')}, oluk testi satırı`, en: `${testPos(text, 'en')}, groove test row` },
    {
      tr: `Kaynakçı oluk kaynağında ${grooves.tr}, köşe kaynağında ${fillets.tr} pozisyonlarında yeterlidir`,
      en: `The welder is qualified for groove welds in ${grooves.en} and fillet welds in ${fillets.en}`,
    },
    {
      tr: 'Boru alın kaynağı yalnızca dış çap 24 in (600 mm) ve üzerinde, altlık veya arka oyukla kapsanır (dipnot b)',
      en: 'Pipe butt welds are qualified only for 24 in (600 mm) diameter and over, with backing or backgouging (footnote b)',
    },
    {
      tr: "30°'den dar oluk açıları kapsanmaz (dipnot g)",
      en: 'Groove angles less than 30° are not qualified (footnote g)',
    },
  );
}

function filletTest(text: string, fillet: readonly PositionLetter[]) {
  const positions = awsPosText(fillet);
  return workedCitation(
    T6_11,
    { tr: `${testPos(text, 'tr')}, köşe testi satırı`, en: `${testPos(text, 'en')}, fillet test row` },
    {
      tr: `Kaynakçı köşe kaynağında ${positions.tr} pozisyonlarında yeterlidir`,
      en: `The welder is qualified for fillet welds in ${positions.en}`,
    },
    { tr: 'Köşe testi oluk kaynağını kapsamaz', en: 'A fillet test does not qualify groove welds' },
  );
}
