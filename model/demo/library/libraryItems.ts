// The drawings that the example's library holds, as the library's folder stores them.
import { dayRel, stampOf } from '../calendar.ts';
import type { DemoDrawing } from '../dataset.ts';
import { DEMO_PERSON, DEMO_USER_A, DEMO_USER_B } from '../firm.ts';

/** 15 characters, as every id of a library has. */
export const demoLibraryId = (key: string): string =>
  `dm${key.toLowerCase().replace(/[^a-z0-9]/g, '')}`.padEnd(15, '0').slice(0, 15);

/** People are known by their names here. */
export const by = <Role extends string>(role: Role, name: string) =>
  ({ [`${role}Id`]: name, [`${role}Name`]: name }) as Record<`${Role}Id` | `${Role}Name`, string>;

export interface LibraryItem {
  drawing: DemoDrawing;
  meta: ReturnType<typeof metaOf>;
}

function metaOf({ key, title, doc }: DemoDrawing, place: number, now: Date) {
  const owner = { 3: DEMO_USER_A, 4: DEMO_USER_B }[place] ?? DEMO_PERSON;
  const { tags } = doc.meta;
  return {
    id: demoLibraryId(key),
    title,
    tags: tags.length > 0 ? [...tags] : ['demo'],
    standard: doc.settings.standard === 'AWSA2.4' ? 'AWS' : 'ISO',
    ...by('owner', owner),
    ...by('updatedBy', owner),
    createdAt: stampOf(dayRel(now, place - 12), 10, 5 * place),
    updatedAt: stampOf(dayRel(now, place - 6), 14, 10 + place),
    deleted: false,
  };
}

export const libraryItems = (drawings: readonly DemoDrawing[], now: Date): LibraryItem[] =>
  drawings.filter(({ shared }) => shared).map((drawing, place) => ({ drawing, meta: metaOf(drawing, place, now) }));
