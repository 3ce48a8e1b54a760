// Records name welders, procedures and heats by what is written on them. After a correction in one place alone, the others
// would name nobody.
import { withWelderCode } from '#model/archive/welderCodes.ts';
import { namesInTest } from '#model/field/namesInTest.ts';
import { heatInInspection } from '#model/inspection/record/heatInInspection.ts';
import { heatKey } from '#model/inspection/record/heatKey.ts';
import { namesInExams } from '#model/qualification/register/namesInExams.ts';
import type { Module } from '#model/sync/modules.ts';
import { namesInProject } from '#model/weldlog/edits/namesInProject.ts';
import { type NameKind, type Namer, type Rewrite, withNumber } from '#model/writtenNames.ts';
import { showToast } from '#ui/feedback/toast.ts';
import { confirm } from '#ui/kit/surfaces/confirm.ts';
import { nextTask } from '#ui/page/unhurried.ts';
import { texts, textsNow } from '#ui/text/texts.ts';
import { allows, lanCan } from './access/rights.ts';
import { useField } from './fieldStore.ts';
import { useInspection } from './inspectionStore.ts';
import type { StepLink } from './store/SnapshotHistory.ts';
import { useWelders } from './weldersStore.ts';
import { useWeldLog } from './weldLogStore.ts';

const TEXTS = texts({
  title: {
    tr: '{{from}} başka kayıtlarda da yazılı. Orada da {{to}} olsun mu?',
    en: 'Other records name {{from}}, too. Change it to {{to}} there?',
  },
  why: {
    stamp: {
      tr: 'Damga yanlış yazılmışsa orada da düzeltin. Kaynakçı yeni bir damga aldıysa eski kayıtlar eski damgasıyla kalır.',
      en: 'If the stamp was mistyped, correct it there as well. If the welder was given a new stamp, earlier records keep the old one.',
    },
    wps: {
      tr: 'Numara yanlış yazılmışsa orada da düzeltin. Bu artık başka bir prosedürse o kayıtlar eski numarayla kalır.',
      en: 'If the number was mistyped, correct it there as well. If this is another procedure now, those records keep the old number.',
    },
    heat: {
      tr: 'Heat no yanlış yazılmışsa orada da düzeltin. Bu başka bir malzemeyse o kayıtlar eski numarayla kalır.',
      en: 'If the heat number was mistyped, correct it there as well. If this is other material, those records keep the old number.',
    },
  },
  signed: {
    tr: 'Onaylı {{count}} kaynak imzalandığı gibi kalır.',
    en: 'Approved welds stay as they were signed: {{count}}.',
  },
  onlySigned: {
    tr: '{{from}} yazılı onaylı {{count}} kaynak imzalandığı gibi kalır.',
    en: 'Approved welds that name {{from}} stay as they were signed: {{count}}.',
  },
  ok: { tr: 'Orada da düzelt', en: 'Correct them, too' },
  cancel: { tr: 'Öyle kalsınlar', en: 'Leave them' },
  done: {
    tr: '{{from}} → {{to}}: {{places}}. Ctrl+Z hepsini birlikte geri alır.',
    en: '{{from}} → {{to}}: {{places}}. Ctrl+Z takes all of it back.',
  },
  places: {
    weld: { tr: '{{count}} kaynak', en: '{{count}} weld(s)' },
    plate: { tr: '{{count}} tank plakası', en: '{{count}} tank plate(s)' },
    test: { tr: '{{count}} test kaynağı', en: '{{count}} test weld(s)' },
    inspection: { tr: '{{count}} muayene', en: '{{count}} inspection(s)' },
    exam: { tr: '{{count}} planlı sınav', en: '{{count}} planned exam(s)' },
    setting: { tr: '{{count}} proje ayarı', en: '{{count}} project setting(s)' },
  },
});
type Follower = keyof typeof TEXTS.places;
const FOLLOWERS = Object.keys(TEXTS.places) as readonly Follower[];

/** What a change there asks for. */
const RIGHTS: Readonly<Record<Follower, readonly Module[]>> = {
  weld: ['weldlog'],
  plate: ['tank'],
  test: ['field'],
  inspection: ['inspection'],
  exam: ['welders'],
  setting: ['weldlog', 'tank'],
};
const follows = (one: Follower): boolean => RIGHTS[one].every((module) => lanCan(module, 'edit'));

/** A store whose records name others, and what goes through all that they say. */
interface Naming {
  getState(): { load(): Promise<boolean>; amendNames(kind: NameKind, rewrite: Rewrite): void };
}
type Read = (kind: NameKind, rewrite: Rewrite) => void;

const LOG: readonly [Naming, Read] = [
  useWeldLog,
  (kind, rewrite) => {
    for (const project of useWeldLog.getState().projects) namesInProject(project, kind, rewrite);
  },
];
const TESTS: readonly [Naming, Read] = [
  useField,
  (kind, rewrite) => {
    if (kind !== 'heat') for (const session of useField.getState().sessions) namesInTest(session, kind, rewrite);
  },
];
const EXAMS: readonly [Naming, Read] = [
  useWelders,
  (_, rewrite) => {
    for (const welder of useWelders.getState().welders) namesInExams(welder, rewrite);
  },
];
const INSPECTIONS: readonly [Naming, Read] = [
  useInspection,
  (_, rewrite) => {
    for (const record of useInspection.getState().records) heatInInspection(record, rewrite);
  },
];
const NAMING = { stamp: [LOG, TESTS], wps: [LOG, TESTS, EXAMS], heat: [LOG, INSPECTIONS] } as const;

/** The text with another name in place of this one. */
const WITH: Readonly<Record<NameKind, (text: string, from: string, to: string) => string>> = {
  stamp: withWelderCode, // capitals
  wps: withNumber,
  heat: (text, from, to) => (heatKey(text) !== '' && heatKey(text) === heatKey(from) ? to : text),
};

interface Place {
  namer: Namer;
  id: string;
  key: string;
}
const keyOf = (id: string, member: string) => `${id} ${member}`;

/** Where the records of the page name it. */
function placesOf(kind: NameKind, from: string, to: string): Place[] {
  const places: Place[] = [];
  for (const [, read] of NAMING[kind])
    read(kind, (text, namer, id, member) => {
      if (WITH[kind](text, from, to) !== text) places.push({ namer, id, key: keyOf(id, member) });
      return text;
    });
  return places;
}

/**
 * For the step that corrects a name. `ask` offers to correct it wherever else it is written; with the link, the step's undo
 * and redo reach there, too.
 */
export function followNames(kind: NameKind, from: string, to: string): { link: StepLink; ask(): Promise<void> } {
  const write = WITH[kind];
  /** None as long as the user has not agreed. */
  let followers: readonly Namer[] = [];
  /** What their texts were. */
  const before = new Map<string, string>();

  function amend(rewrite: (text: string, key: string, namer: Namer) => string): void {
    for (const [store] of NAMING[kind])
      store
        .getState()
        .amendNames(kind, (text, namer, id, member) =>
          followers.includes(namer) ? rewrite(text, keyOf(id, member), namer) : text,
        );
  }
  function step(rewrite: (text: string, old: string) => string): void {
    const modules = new Set(FOLLOWERS.flatMap((one) => (followers.includes(one) ? RIGHTS[one] : [])));
    if (modules.size === 0 || ![...modules].every((module) => allows(module, 'edit'))) return;
    amend((text, key) => {
      const old = before.get(key);
      return old === undefined ? text : rewrite(text, old);
    });
  }
  const link: StepLink = {
    undo: () => step((text, old) => (text === write(old, from, to) ? old : write(text, to, from))),
    redo: () => step((text) => write(text, from, to)),
  };

  async function ask(): Promise<void> {
    if (from === '' || to === '' || from === to || !FOLLOWERS.some(follows)) return;
    const loaded = await Promise.all(NAMING[kind].map(([store]) => store.getState().load()));
    if (!loaded.every(Boolean)) return;
    await nextTask(); // the question gives the keyboard back to the field that it is just going to
    const found = placesOf(kind, from, to);
    const count = (wanted: Namer) => new Set(found.flatMap(({ namer, id }) => (namer === wanted ? id : []))).size;
    const text = textsNow(TEXTS);
    const signed = count('signed');
    const able = FOLLOWERS.filter((one) => follows(one) && count(one) > 0);
    if (able.length === 0) {
      if (signed > 0) showToast(text.onlySigned({ count: signed, from }));
      return;
    }
    const places = able.map((one) => text.places[one]({ count: count(one) })).join(', ');
    const question = {
      title: text.title({ from, to }),
      subject: places,
      text: [text.why[kind], ...(signed > 0 ? [text.signed({ count: signed })] : [])].join('\n'),
      ok: text.ok,
      cancel: text.cancel,
      unasked: true,
    };
    if (!(await confirm(question))) return;
    followers = able;
    const keys = new Set(found.map(({ key }) => key));
    amend((old, key, namer) => {
      // This goes through the undo steps as well. A deleted weld that they bring back has followed; the inspection that was
      // corrected is there as it was.
      if (namer === 'inspection' && !keys.has(key)) return old;
      const next = write(old, from, to);
      if (next !== old && !before.has(key)) before.set(key, old);
      return next;
    });
    showToast(text.done({ from, to, places }));
  }
  return { link, ask };
}
