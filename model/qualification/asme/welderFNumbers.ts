// ASME IX, Table QW-433: the filler metal groups (F-Numbers) that a welder's test covers.
import { workedCitation } from '#model/citation.ts';
import { FNO_GROUPS } from '#model/materials/fNumbers.ts';
import { QW433_GROUPS, QW433_MATRIX } from '#model/materials/qw433.ts';
import type { Cited } from '../citedRange.ts';
import { QW433 } from './clauses.ts';

export interface QualifiedFNumber {
  f: number;
  backing: 'with' | 'without' | 'any';
}
export interface FNumberCoverage extends Cited {
  entries: readonly QualifiedFNumber[];
}

const BACKING = {
  with: { tr: 'altlıklı', en: 'with backing' },
  without: { tr: 'altlıksız', en: 'without backing' },
};

/** With the F-Number of the test. Only for covered electrodes (1 to 5) it matters whether the test had a backing. */
export function fNumberCoverage(tested: number, withBacking: boolean): FNumberCoverage {
  const codes = QW433_MATRIX[`F${tested}${withBacking ? 'B' : 'N'}`];
  return codes === undefined ? otherFillers(tested) : coveredElectrodes(tested, withBacking, codes);
}

function coveredElectrodes(tested: number, withBacking: boolean, codes: readonly string[]): FNumberCoverage {
  const entries = codes.map((code) => ({
    f: Number(code[1]),
    backing: code.endsWith('B') ? ('with' as const) : ('without' as const),
  }));
  return {
    entries,
    citation: () => {
      const test = BACKING[withBacking ? 'with' : 'without'];
      const list = (lang: 'tr' | 'en') =>
        entries.map(({ f, backing }) => `F-No ${f} ${BACKING[backing][lang]}`).join(', ');
      return workedCitation(
        QW433,
        {
          tr: `"test edilen dolgu metali" sütunu, F-No ${tested} ${test.tr}`,
          en: `"Qualified With" column, F-No. ${tested} ${test.en}`,
        },
        {
          tr: `Kaynakçı üretimde şu dolgu metali gruplarını (F-No) kullanabilir: ${list('tr')}`,
          en: `The welder is qualified for filler metal groups (F-No.): ${list('en')}`,
        },
      );
    },
  };
}

function otherFillers(tested: number): FNumberCoverage {
  const row = QW433_GROUPS.find((group) => group.with.includes(tested));
  const covered =
    row === undefined || row.for === 'same'
      ? [tested]
      : row.for.filter((f) => f === tested || FNO_GROUPS[f] !== undefined);
  return {
    entries: covered.map((f) => ({ f, backing: 'any' })),
    citation: () =>
      row === undefined
        ? workedCitation(
            QW433,
            { tr: `F-No ${tested} bu tabloda yer almaz`, en: `F-No. ${tested} is not listed` },
            {
              tr: `Kaynakçı yalnızca aynı dolgu metali grubuyla (F-No ${tested}) yeterlidir`,
              en: `The welder is qualified for the same filler metal group (F-No. ${tested}) only`,
            },
          )
        : workedCitation(
            QW433,
            { tr: `${row.tr} satırı`, en: `row ${row.en}` },
            {
              tr: `F-No ${tested} ile test edilen kaynakçı şu dolgu metali gruplarıyla yeterlidir: ${covered.map((f) => `F-No ${f}`).join(', ')}`,
              en: `A welder tested with F-No. ${tested} is qualified for filler metal groups ${covered.map((f) => `F-No. ${f}`).join(', ')}`,
            },
          ),
  };
}
