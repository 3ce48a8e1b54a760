/*
 * Judges a table of changes for seven roles at once. For each role the verdict becomes one
 * character, and the characters together must equal the last column of the case. Each case runs a
 * second time as a forced change, where nothing may be taken merely along with others. A further
 * test fixes the order in which missing rights are named.
 */
import { expect, test } from 'vitest';
import type { LanRole } from '#bridge/lanAdmin.ts';
import type { Stored } from '#model/read.ts';
import { type Action, MODULES } from '#model/sync/modules.ts';
import { judge } from './requiredActions.ts';
import { DEFAULT_ROLES } from './roles.ts';

/**
 * The same actions in every module, so these columns depend on the action alone and not on the
 * module a record belongs to.
 */
const only = (id: string, ...actions: Action[]): LanRole => ({
  id,
  name: id,
  perms: Object.fromEntries(MODULES.map((module) => [module, actions])),
});
/**
 * The order here is the order of the characters in `taken`. The two added roles can view and do
 * one thing more, which tells adding and approving apart from editing.
 */
const ROLES = [...DEFAULT_ROLES, only('ekleyen', 'view', 'add'), only('onaylayan', 'view', 'approve')];

const WELD = { weldNo: '1', note: 'x' };
/**
 * Adding "auto:2" with just a film number follows from other changes, while moving `pos` from 5 to
 * 6 is an edit of its own.
 */
const MARKS = { 'auto:1': { film: 1, pos: 5 } };
/**
 * What a parent holds in place of a list whose records have keys of their own. Swapping one such
 * list for another, as in the order of welds, leaves no member to judge, so viewing is enough.
 */
const ids = (...list: string[]) => ({ $sync: 'ids', ids: list });

/**
 * `live` is the record as the server has it, and without it the change makes a new one. `base` is
 * what the sender says was there before.
 */
type Put = { set?: Stored; unset?: string[]; live?: Stored; base?: Stored };

/** "+" taken, "~" taken along with another change, "-" refused. */
// biome-ignore format: a table is read by columns
const CASES: [name: string, rk: string, change: Put | 'delete', taken: string][] = [
  //                                                                          yönetici kalite mühendis saha izleyici ekleyen onaylayan
  ['a new weld',                  'wl.weld|p/w',       { set: WELD },                                        '++++-+-'],
  ['a weld',                      'wl.weld|p/w',       { live: WELD, set: { note: 'y' } },                   '++++---'],
  ['a member less',               'wl.weld|p/w',       { live: WELD, unset: ['note'] },                      '++++---'],
  ['a signature',                 'wl.weld|p/w',       { live: WELD, set: { qcSign: 'AY' } },                '++----+'],
  ['a signature and a note',      'wl.weld|p/w',       { live: WELD, set: { qcSign: 'AY', note: 'y' } },     '++-----'],
  ['a weld less',                 'wl.weld|p/w',       'delete',                                             '+++----'],
  ['the order of welds',          'wl.project|p',      { live: { welds: ids('a', 'b') }, set: { welds: ids('b', 'a') } }, '+++++++'],
  ['tanks that the page lacks',   'wl.project|p',      { live: { tanks: ids('t') }, unset: ['tanks'] },      '+++++++'],
  ['a list that was not split',   'wl.project|p',      { live: { welds: [{}] }, set: { welds: ids() } },     '++++---'],
  ['a list in place of a number', 'wl.weld|p/w',       { live: WELD, set: { weldNo: ids() } },               '++++---'],
  ['keys in place of ids',        'wl.project|p',      { live: { welds: ids('a') }, set: { welds: { $sync: 'keys', keys: [] } } }, '+++----'],
  ['welds in their project',      'wl.project|p',      { live: { welds: ids('a') }, set: { welds: [{ id: 'a' }] } }, '+++----'],
  ['the time of an edit',         'wl.project|p',      { live: { updatedAt: '1' }, set: { updatedAt: '2' } }, '++++~~~'],
  ['a name with its time',        'wl.project|p',      { live: {}, set: { name: 'x', updatedAt: '2' } },     '++++---'],
  ['a seam linked first',         'tank.seam|p/t/s',   { set: { weldId: 'w' } },                             '++++~~~'],
  ['a seam linked anew',          'tank.seam|p/t/s',   { live: { weldId: 'a' }, set: { weldId: 'b' } },      '++++~~~'],
  ['a link taken back',           'tank.seam|p/t/s',   'delete',                                             '++++~~~'],
  ['the code of a seam',          'tank.seam|p/t/s',   { live: { weldId: 'a' }, set: { weldId: 'b', code: 'V1' } }, '++++---'],
  ['a plate less',                'tank.plate|p/t/s',  'delete',                                             '++++---'],
  ['the number of a film',        'tank.def|p/t',      { live: { markState: MARKS }, set: { markState: { ...MARKS, 'auto:2': { film: 2 } } } }, '++++~~~'],
  ['a film moved',                'tank.def|p/t',      { live: { markState: MARKS }, set: { markState: { 'auto:1': { film: 1, pos: 6 } } } }, '++++---'],
  ['a film moved, with a lie',    'tank.def|p/t',      { live: { markState: MARKS }, base: { markState: {} }, set: { markState: {} } }, '++++---'],
  ['a new tank',                  'tank.def|p/t',      { set: { id: 't' } },                                 '+++--+-'],
  ['a certificate',               'wd.welder|w',       { live: { qualifications: [] }, set: { qualifications: [{}] } }, '+++----'],
  ['a counter',                   'wd.root|_',         { live: {}, set: { cardSeq: { 2025: 4 } } },          '+++~~~~'],
  ['the first file',              'in.root|_',         { set: { seq: {}, records: ids('a') } },              '++++~~~'],
  ['an attachment',               'att.meta|a',        { set: { id: 'a' } },                                 '++++-+-'],
];

// A signature with a note shows how rights add up: qcSign needs approve and the note needs edit.
// The role that only approves is refused the whole change, since a note does not follow from
// anything.
test.each(CASES)('%s', (_, rk, change, taken) => {
  // A deleted record holds just a link, which the page may take back by itself. The plate also has
  // a code, so deleting it loses more than the link and does not pass along.
  const { live, ...put }: Put =
    change === 'delete' ? { live: { weldId: 'w', ...(rk.includes('plate') && { code: '1' }) } } : change;
  // Revision 3 is also that of the live record below, so the judge compares with the live data and
  // ignores `base`. That is why the film moved with a false base is still refused.
  const op = {
    rk,
    action: change === 'delete' ? ('delete' as const) : ('put' as const),
    baseRev: live ? 3 : 0,
    ...put,
  };
  const judged = (force: boolean) =>
    ROLES.map((role) => {
      const { missing, follows } = judge(role, force ? { ...op, force } : op, live && { d: live, rev: 3 });
      // `follows` is true only while something is missing, so a change taken outright has to be
      // told first.
      return missing.length === 0 ? '+' : follows ? '~' : '-';
    }).join('');
  expect(judged(false)).toBe(taken);
  // Force adds edit to what is asked, also when the change is judged as one that goes along. A
  // role without edit therefore gets "-" where it had "~".
  expect(judged(true)).not.toContain('~'); // to decide a conflict for one's own side takes the right to edit
});

// The order is view, then what the change itself needs, then the edit that force adds. With edit
// granted, view and delete remain; with no rights at all, edit comes last.
test('what is missing is named in one order', () => {
  const role: LanRole = { id: 'x', name: 'x', perms: { welders: ['edit'] } };
  const op = { rk: 'wd.welder|w', action: 'delete' as const, baseRev: 1, force: true as const };
  expect(judge(role, op, { d: {}, rev: 1 }).missing).toEqual(['view', 'delete']);
  expect(judge({ ...role, perms: {} }, op, { d: {}, rev: 1 }).missing).toEqual(['view', 'delete', 'edit']);
});
