// ISO 15614-1, Tables 1 and 2: the examination and the tests of a test piece.
import { type Citation, workedCitation } from '#model/citation.ts';
import { type Bilingual, inBoth } from '#model/language.ts';
import type { Cited } from '#model/qualification/citedRange.ts';
import { type TestItem, type TestPiece, testsSentence } from '#model/qualification/testTexts.ts';
import { T1, T2 } from './clauses.ts';

export interface RequiredTest extends TestItem {
  /** Footnotes of the table. */
  note?: string;
}
interface Row extends Bilingual {
  tests: readonly RequiredTest[];
  footnotes?: Bilingual;
}

const test = (name: string, extent: string, note?: string): RequiredTest => ({ test: name, extent, note });

const VT = test('VT', '100 %');
const CRACKS = test('surface-crack', '100 %', 'b');
const HARDNESS = test('hardness', 'required', 'e');

const BUTT_1: Row = {
  tr: 'tam nüfuziyetli alın kaynağı satırı',
  en: 'full-penetration butt weld row',
  tests: [VT, test('tensile', '2'), test('bend', '4', 'a')],
};
const FILLET_1: Row = { tr: 'köşe kaynağı satırı', en: 'fillet weld row', tests: [VT, test('macro', '2', 'b')] };

const BRANCH_2: Row = {
  tr: 'T birleştirme / dal bağlantısı satırı',
  en: 'T-joint / branch connection row',
  tests: [VT, CRACKS, test('UT/RT', '100 %', 'a, g'), HARDNESS, test('macro', '2')],
  footnotes: {
    tr: "Kalınlık 8 mm'den azsa ultrasonik muayene kullanılmaz (dipnot a). Dal çapı 50 mm ve altındaysa radyografik muayene yapılır (dipnot g). Sertlik testi grup 1.1, 8 ve 41–48 malzemelerde gerekmez (dipnot e)",
    en: 'No ultrasonic testing below 8 mm thickness (footnote a). Radiographic testing for branch diameter of 50 mm or less (footnote g). Hardness testing is not required for groups 1.1, 8 and 41–48 (footnote e)',
  },
};
const LEVEL_2: Readonly<Record<TestPiece, Row>> = {
  BW: {
    ...BUTT_1,
    tests: [
      VT,
      test('RT/UT', '100 %', 'a'),
      CRACKS,
      test('tensile', '2'),
      test('bend', '4', 'c'),
      test('impact', '2 sets', 'd'),
      HARDNESS,
      test('macro', '1'),
    ],
    footnotes: {
      tr: 'Darbe testi yalnızca kalınlık 12 mm ve üzerindeyse ve darbe özelliği isteniyorsa yapılır (dipnot d). Sertlik testi ISO/TR 15608 grup 1.1, 8 ve 41–48 malzemelerde gerekmez (dipnot e)',
      en: 'Impact testing only when thickness is 12 mm or more and impact properties are specified (footnote d). Hardness testing is not required for ISO/TR 15608 groups 1.1, 8 and 41–48 (footnote e)',
    },
  },
  FW: {
    ...FILLET_1,
    tests: [VT, CRACKS, HARDNESS, test('macro', '2')],
    footnotes: {
      tr: 'Sertlik testi ISO/TR 15608 grup 1.1, 8 ve 41–48 malzemelerde gerekmez (dipnot e)',
      en: 'Hardness testing is not required for ISO/TR 15608 groups 1.1, 8 and 41–48 (footnote e)',
    },
  },
  T: BRANCH_2,
  branch: BRANCH_2,
};

export interface RequiredTests extends Cited {
  tests: readonly RequiredTest[];
}

export function requiredTests(piece: TestPiece, level: 1 | 2): RequiredTests {
  const [table, row]: [Citation, Row] = level === 1 ? [T1, piece === 'FW' ? FILLET_1 : BUTT_1] : [T2, LEVEL_2[piece]];
  const { tests, footnotes } = row;
  return {
    tests,
    citation: () =>
      workedCitation(
        table,
        row,
        inBoth((lang) => testsSentence(tests, lang)),
        ...(footnotes ? [footnotes] : []),
      ),
  };
}
