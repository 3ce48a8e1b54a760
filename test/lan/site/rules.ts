// Whether any edit was lost, held against the notes of what people have typed.
import { readFile } from 'node:fs/promises';
import type { SyncConflict } from '#bridge/lan.ts';
import { deepEqual } from '#model/deepEqual.ts';
import { assemble } from '#model/sync/assemble.ts';
import { collOf, kindOfRk } from '#model/sync/recordKeys.ts';
import { SYNC_KINDS } from '#model/sync/schema.ts';
import type { RecordSet } from '#model/sync/split.ts';
import { split } from '#model/sync/split.ts';
import { changesBetween, leavesAt, type Note } from './notes.ts';
import type { Person } from './Person.ts';
import type { Site } from './Site.ts';

/** The file's own root follows from what is in it. */
const isTypedIn = (rk: string) => !collOf(rk).endsWith('.root');

export async function faultsOf(site: Site): Promise<string[]> {
  const faults = site.people.filter(({ isDone }) => !isDone).map(({ name }) => `0: ${name} never settles`);
  const journal = await site.journal();
  const placeOf = (rk: string, path: string) => `${rk} ${path}`;
  const notes = Map.groupBy(
    site.people.flatMap((person) => person.notes).filter(({ rk }) => isTypedIn(rk)),
    ({ rk, path }) => placeOf(rk, path),
  );

  const hasDiscarded = new Set(site.people.filter((one) => one.hasDiscarded).map(({ name }) => name));
  const hasMade = (who: string, place: string): boolean =>
    (notes.get(place.replace(/ .*/, ' ')) ?? []).some((note) => note.who === who && note.typed !== undefined);

  /** Whether the person has made one value of the other, perhaps by way of several others. */
  const hasTyped = (who: string, place: string, from: string | undefined, to: string | undefined): boolean => {
    const own = (notes.get(place) ?? []).filter((note) => note.who === who);
    const reached = new Set([from]);
    for (let size = 0; size !== reached.size; ) {
      size = reached.size;
      for (const { shown, typed } of own) if (reached.has(shown)) reached.add(typed);
    }
    // A record that is brought back is as that person's screen shows it then.
    const isBack = to === undefined && own.some(({ typed }) => typed === from) && hasMade(who, place);
    // Whoever gives up edits can't see that the server may have got them, and types over them.
    const isOwn = hasDiscarded.has(who) && [from, to].every((value) => own.some(({ typed }) => typed === value));
    return from === to || reached.has(to) || isBack || isOwn;
  };

  // 2 and 3: nothing was written that nobody has typed, and nothing over what the author's screen did not show.
  const written = new Map<string, Set<string | undefined>>();
  const state: RecordSet = new Map();
  for (const { rk, d, deleted, by, seq } of journal) {
    const before = state.get(rk);
    if (deleted || !d) state.delete(rk);
    else state.set(rk, d);
    if (!isTypedIn(rk)) continue;
    const person = site.people.find(({ name }) => name === by.user);
    for (const { path, shown, typed } of changesBetween(
      new Map(before && [[rk, before]]),
      new Map(!deleted && d ? [[rk, d]] : []),
    )) {
      const place = placeOf(rk, path);
      written.set(place, (written.get(place) ?? new Set()).add(typed));
      if (!person || person.forced.has(rk)) continue;
      if (!hasTyped(person.name, place, shown, typed)) {
        const isHis = (notes.get(place) ?? []).some((note) => note.who === person.name && note.typed === typed);
        faults.push(
          `${isHis ? '3: replaced unseen' : '2: nobody typed it'}: ${person.name} #${seq} ${place}: ${shown} -> ${typed}`,
        );
      }
    }
  }

  // 1: each typed value is somewhere.
  for (const person of site.people) {
    const kept = await site.filesOf(person);
    person.notes.forEach((note, at) => {
      const { rk, path, typed } = note;
      if (!isTypedIn(rk) || typed === undefined) return;
      const isOver = person.notes
        .slice(at + 1)
        .some((one) => one.rk === rk && one.path === path && one.shown === typed);
      if (isOver || written.get(placeOf(rk, path))?.has(typed)) return;
      if (path === '' ? kept.includes(rk) : kept.includes(typed)) return;
      faults.push(`1: lost: ${person.name} ${placeOf(rk, path)}: ${note.shown} -> ${typed}`);
    });
  }

  // 4: all have the same.
  for (const kind of SYNC_KINDS) {
    // Lists may name what has gone.
    const there = split(kind, assemble(kind, new Map([...state].filter(([rk]) => kindOfRk(rk) === kind))));
    const file = JSON.parse(await readFile(site.store.file(kind), 'utf8').catch(() => 'null'));
    faults.push(...differences('record file', there, split(kind, file)));
    for (const { name, client, page } of site.people) {
      faults.push(...differences(`${name}'s page`, there, split(kind, page.fileOf(kind))));
      const copy = JSON.parse((await client.peek(kind)) ?? 'null');
      faults.push(...differences(`${name}'s copy`, there, split(kind, copy)));
    }
  }

  // 5: each conflict is between two people.
  for (const person of site.people) for (const conflict of person.seen) faults.push(...faultOf(person, conflict, site));
  return faults;
}

function differences(where: string, there: RecordSet, shown: RecordSet): string[] {
  return [...new Set([...there.keys(), ...shown.keys()])]
    .filter((rk) => !collOf(rk).endsWith('.root') && !deepEqual(there.get(rk), shown.get(rk)))
    .map((rk) => `4: ${where}: ${rk}: ${JSON.stringify(shown.get(rk))} instead of ${JSON.stringify(there.get(rk))}`);
}

function faultOf(person: Person, { rk, conflictKind, fields, mine, server }: SyncConflict, site: Site): string[] {
  const [own, others] = [true, false].map((isOwn) =>
    site.people.filter((one) => (one === person) === isOwn).flatMap(({ notes }) => notes),
  ) as [Note[], Note[]];
  const fault = (why: string) => [
    `5: ${person.name}'s conflict of ${rk} (${conflictKind}): ${why} ${JSON.stringify({ fields, mine, server })}`,
  ];
  const isAbove = (above: string) => above === rk || rk.split('|')[1]?.startsWith(`${above.split('|')[1]}/`) === true;
  // It may also be back since, as somebody else knew it.
  if (others.some((note) => note.path === '' && note.typed === undefined && isAbove(note.rk))) return [];
  // Or the person has just decided a conflict that way.
  if (conflictKind === 'deleted') return [...person.forced].some(isAbove) ? [] : fault('nobody else deleted it');
  if (conflictKind === 'modified') {
    const isChanged = others.some((note) => note.rk === rk || note.rk.includes(`|${rk.split('|')[1]}/`));
    // Or the person gave up edits that the server has got all the same.
    return isChanged || person.hasDiscarded ? [] : fault('nobody else changed it');
  }
  /** Whether one of these people has typed some of what differs there. */
  const hasTyped = (notes: Note[], path: string, from: unknown, to: unknown) => {
    const [old, now] = [leavesAt(from, path), leavesAt(to, path)];
    const changed = [...new Set([...old.keys(), ...now.keys()])].filter((leaf) => old.get(leaf) !== now.get(leaf));
    return changed.some((leaf) =>
      notes.some((note) => note.rk === rk && note.path === leaf && note.typed === now.get(leaf)),
    );
  };
  return fields.flatMap(({ path, base, mine: typed, theirs }) => {
    const place = path.join('.');
    if (!hasTyped(own, place, base, typed)) return fault(`${place} was not typed by himself`);
    return hasTyped(others, place, base, theirs) ? [] : fault(`${place} was not typed by anybody else`);
  });
}
