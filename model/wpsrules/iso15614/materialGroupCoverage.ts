// Which parent materials an ISO 15614-1 procedure test covers, by their groups of ISO/TR 15608.
import { type Citation, workedCitation } from '#model/citation.ts';
import type { Bilingual } from '#model/language.ts';
import type { Cited } from '#model/qualification/citedRange.ts';
import { T5, T6 } from './clauses.ts';
import { TABLE5, TABLE6 } from './materialGroupTables.ts';

/**
 * A missing `sub` means that the whole group was typed, which is not the same as any one
 * sub-group.
 */
interface GroupRef {
  group: number;
  /** The sub-group: 2 of "1.2". */
  sub?: number;
}

function parseGroup(text: string): GroupRef | undefined {
  // Accepts "8", "8.1", "8-1" and "8/1", with spaces around the parts. Anything else, such as
  // "P1", gives no match, and the empty array then leaves `group` undefined.
  const [, group, sub] = /^\s*(\d{1,2})(?:\s*[-./]\s*(\d{1,2}))?\s*$/.exec(text) ?? [];
  // The key `sub` is left out when nothing was typed after the group: spreading false adds
  // nothing.
  return group === undefined ? undefined : { group: Number(group), ...(sub !== undefined && { sub: Number(sub) }) };
}

/**
 * Any sub-group covers the whole group here: 1.2 covers 1.3.
 */
const WHOLE_GROUPS = [1, 2, 3, 11];
/**
 * No step up or down here: 7.1 does not cover 7.2, nor the reverse.
 */
const SAME_SUB_GROUP = [7, 10];

/** Within one group (footnotes a, b and c). */
function subGroupCovered(test: GroupRef, production: GroupRef): boolean {
  // Sub-group numbers compare within one group only, so this check has to come first.
  if (test.group !== production.group) return false;
  if (WHOLE_GROUPS.includes(test.group) || test.sub === undefined) return true;
  // A tested 8.1 can't stand for all of group 8, while a tested 8 has already covered 8.2 above.
  if (production.sub === undefined) return false;
  // Elsewhere a test reaches downwards: 8.2 covers 8.1, but 8.1 does not cover 8.2.
  return SAME_SUB_GROUP.includes(test.group) ? production.sub === test.sub : production.sub <= test.sub;
}

type Pair = readonly [GroupRef, GroupRef];

/** Groups that were not tested themselves are judged by the table alone. */
const fits = (test: GroupRef, production: GroupRef) =>
  production.group !== test.group || subGroupCovered(test, production);

/**
 * Runs after the table has listed the pair, and can then only narrow the result. With two groups
 * tested, all four pairings must fit, because `fits` is true wherever the groups differ. For
 * 43/8.1 against 43/8.2 the crossed pairing fits for that reason alone, and "or" would wrongly
 * cover it. With one group tested, either order will do: 8.1/8.2 covers 8.2/8.1 crossed.
 */
function subGroupsCovered([a, b]: Pair, [x, y]: Pair): boolean {
  const [direct, crossed] = [fits(a, x) && fits(b, y), fits(a, y) && fits(b, x)];
  // Each of two materials of one group covers one material of the production.
  return a.group === b.group ? direct || crossed : direct && crossed;
}

const UNREADABLE: Bilingual = {
  tr: 'Grup girişi çözümlenemedi. Grupları "1.2" veya "8-1" biçiminde girin',
  en: 'The group input could not be parsed. Enter groups as "1.2" or "8-1"',
};

export interface GroupCoverage extends Cited {
  covered: boolean;
}

/** The groups of the two test materials and of the two in production, as they were typed. */
export function materialGroupCoverage(testA: string, testB: string, prodA: string, prodB: string): GroupCoverage {
  const [a, b, x, y] = [testA, testB, prodA, prodB].map(parseGroup);
  // T5 is cited because the table can't be chosen without the groups.
  if (!a || !b || !x || !y) return { covered: false, citation: () => workedCitation(T5, UNREADABLE) };

  const [low, high] = a.group <= b.group ? [a.group, b.group] : [b.group, a.group];
  // Two nickel groups follow the rule of the steels, higher one as the row: 47 with 43 is row 47.
  // For 43 with 8 the next step makes 8 the row.
  const withNickel = high >= NICKEL;
  // A steel that was welded to nickel is the row.
  const [row, column] = withNickel && low < NICKEL ? [low, high] : [high, low];
  // A missing row and a missing column both end as undefined: 12/1 has no row in TABLE5, 44/7 none
  // in TABLE6.
  const cell = (withNickel ? TABLE6 : TABLE5)[row]?.[column];
  const place: Place = { row, column };
  if (cell === undefined) return { covered: false, citation: () => (withNickel ? noCell6 : noCell5)(place) };

  // Depends on the exact ", " between the entries of the tables. Whole entries are compared, since
  // a search in the text would find "1-1" inside "11-1".
  const pairs = cell.split(', ');
  // The tables list a pair in one order, production may be typed in the other: 8.1/43 is found as
  // 43-8.
  const isListed = pairs.includes(`${x.group}-${y.group}`) || pairs.includes(`${y.group}-${x.group}`);
  const covered = isListed && subGroupsCovered([a, b], [x, y]);
  const groups = { test: `${testA}/${testB}`, production: `${prodA}/${prodB}` };
  // The texts show the groups as typed, not as parsed.
  return { covered, citation: () => (withNickel ? cell6 : cell5)(place, cell, groups, covered) };
}

/** The first group of nickel. */
const NICKEL = 41;

/**
 * The cell that was looked up, after sorting, so it may differ from the typed order.
 */
interface Place {
  row: number;
  column: number;
}
interface Groups {
  test: string;
  production: string;
}

const noCell5 = ({ row, column }: Place): Citation =>
  workedCitation(T5, {
    tr: `Satır ${row}, sütun ${column} hücresi yok. Bu grup kombinasyonu için tabloda kapsam verilmez`,
    en: `There is no cell for row ${row}, column ${column}. The table gives no range for this group combination`,
  });
const noCell6 = ({ row, column }: Place): Citation =>
  workedCitation(T6, {
    tr: `satır ${row}, sütun ${column} hücresi yok. Bu kombinasyon için tabloda kapsam verilmez`,
    en: `no cell for row ${row}, column ${column}. The table gives no range for this combination`,
  });

const verdict = ({ production }: Groups, covered: boolean): Bilingual => ({
  tr: `Üretim ${production} ${covered ? 'kapsanır' : 'kapsanmaz'}`,
  en: `Production ${production} is ${covered ? 'covered' : 'not covered'}`,
});
const covers = (cell: string): Bilingual => ({
  tr: `Bu test şu grup kombinasyonlarını kapsar: ${cell}`,
  en: `This test covers these group combinations: ${cell}`,
});

const cell5 = ({ row, column }: Place, cell: string, groups: Groups, covered: boolean): Citation =>
  workedCitation(
    T5,
    {
      tr: `Satır ${row}, sütun ${column} hücresi (test grupları ${groups.test})`,
      en: `Row ${row}, column ${column} cell (test groups ${groups.test})`,
    },
    covers(cell),
    verdict(groups, covered),
    {
      tr: "Alt gruplar dipnot a, b ve c'ye göre değerlendirilir",
      en: 'Sub-groups are assessed per footnotes a, b and c',
    },
  );

const YIELD_STRENGTH = {
  tr: 'Dipnot a: aynı gruptaki eşit veya daha düşük akma dayanımlı çelikler kapsanır',
  en: 'Footnote a: equal or lower specified yield strength steels of the same group are covered',
};
const LOWER_SUB_GROUPS = {
  tr: 'Dipnot b: aynı alt grup ve aynı gruptaki daha düşük alt gruplar kapsanır',
  en: 'Footnote b: the same sub-group and any lower sub-group within the same group are covered',
};
/**
 * By the row of the table, which is the steel in a mixed pair. Rows 1, 11 and 41 to 48 have no
 * entry.
 */
const STEEL_FOOTNOTES: Readonly<Record<number, Bilingual>> = {
  2: YIELD_STRENGTH,
  3: YIELD_STRENGTH,
  5: LOWER_SUB_GROUPS,
  6: LOWER_SUB_GROUPS,
  8: LOWER_SUB_GROUPS,
};

function cell6({ row, column }: Place, cell: string, groups: Groups, covered: boolean): Citation {
  // Without an entry the spread below adds no sentence, and footnote c follows the verdict
  // directly.
  const footnote = STEEL_FOOTNOTES[row];
  return workedCitation(
    T6,
    {
      tr: `satır ${row} (test malzemesi A), sütun ${column} (test malzemesi B) hücresi`,
      en: `row ${row} (test material A), column ${column} (test material B) cell`,
    },
    covers(cell),
    verdict(groups, covered),
    ...(footnote ? [footnote] : []),
    {
      tr: 'Dipnot c: 41–48 gruplarında katı eriyik veya çökelme sertleşmeli alaşımla yapılan test, aynı gruptaki tüm katı eriyik veya sırasıyla çökelme sertleşmeli alaşımları kapsar',
      en: 'Footnote c: for groups 41 to 48, a test with a solid solution or precipitation hardening alloy covers all solid solution or precipitation hardening alloys, respectively, in the same group',
    },
  );
}
