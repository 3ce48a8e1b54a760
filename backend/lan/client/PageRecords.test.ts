/*
 * Checks with seeded random documents that PageRecords finds equal edits in a whole text and in
 * one that holds only the changes. Each run feeds the same series of saves to two separate
 * instances, which start from the same document. Every step also rebuilds the next document from
 * the previous one and the changes, and the result becomes the base of the step after it.
 */
import { expect, test } from 'vitest';
import type { SaveNumber } from '#bridge/records.ts';
import { changedText, documentWithChanged, readChanged } from '#model/sync/changedText.ts';
import { splitVersions } from '#model/sync/split.ts';
import { Chance } from '../../../test/lan/site/Chance.ts';
import { PageRecords, type PageRecordsParts } from './PageRecords.ts';
import { PageViews } from './PageViews.ts';

interface Project {
  id: string;
}

// Two versions of each: a list that gets both can't be split.
const WELDS = ['a', 'b', '__proto__'].flatMap((id) => [{ id }, { id, note: 'x' }]);
const TANKS = ['t', 'tank-1'].flatMap((id) => [
  { id, plateData: { A1: { heat: id } } },
  { id, plateData: { A1: {}, A2: {} } },
]);

/** Another version of the weld log; much of it is the very same. */
function edited(projects: readonly Project[], chance: Chance): Project[] {
  // May choose nothing, or both versions of one id, and turns the order round half the time.
  const some = <Record>(records: readonly Record[]) => {
    const chosen = records.filter(() => chance.is(0.4));
    return chance.is(0.5) ? chosen : chosen.toReversed();
  };
  return some(['p', 'q', 'r']).map((id) => {
    const old = projects.find((project) => project.id === id);
    if (old && chance.is(0.4)) return old;
    const tanks = some(TANKS);
    // What `old` had stays where the new draw leaves out `tanks` or has no first tank.
    return { ...old, id, welds: some(WELDS), ...(chance.is(0.6) && { tanks }), ...(tanks[0] && { tank: tanks[0] }) };
  });
}

test('a save makes the same edits, whether it brings the whole text or only what has changed', () => {
  for (let seed = 0; seed < 300; seed++) {
    const chance = new Chance(seed);
    let page = { projects: edited([], chance) };
    // Each call needs views of its own, because `take` moves its view on to the saved records.
    const open = () => {
      const views = new PageViews();
      const { mark } = views.add('weldlog', { ...page }, new Map());
      const no = () => false;
      const parts = { views, local: { keep() {} }, isOutdated: no, isServerNewer: no } as unknown as PageRecordsParts;
      const records = new PageRecords(parts);
      return (text: string, save?: SaveNumber) => {
        const edits = records.take('weldlog', text, mark, save);
        return typeof edits === 'string' ? edits : edits.map(({ rk, from, mine }) => ({ rk, from, mine }));
      };
    };
    const [saveWhole, savePart] = [open(), open()];
    // A new view has save number 0, so the first partial save, number 1 since 0, fits it.
    for (let number = 1; number < 8; number++) {
      const next = { projects: edited(page.projects, chance) };
      const text = changedText(...splitVersions('weldlog', page, next));
      const edits = saveWhole(JSON.stringify(next));
      expect(savePart(text, { number, since: number - 1 }), `seed ${seed}`).toEqual(edits);
      expect(documentWithChanged('weldlog', page, readChanged(text)), `seed ${seed}`).toEqual(next);
      page = next;
    }
  }
});
