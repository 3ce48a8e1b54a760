// What the marks of a weld ask for stands in place of what its record says: methods, share of its length, and why.
import type { Bilingual, Language } from '#model/language.ts';
import type { NdtMethod } from '#model/weldlog/record/weld.ts';
import type { DerivedRequirement } from '#model/weldlog/status/tankGates.ts';
import { isNdtMethod } from '#model/weldlog/status/weldStatus.ts';
import type { TankLinks } from '../links/tankLinks.ts';
import { clauseOf } from '../marks/clauses.ts';
import { FILM } from '../marks/films.ts';
import { markKind } from '../marks/markKind.ts';
import type { PlannedMark, RulePlan } from '../marks/plannedMark.ts';
import { segLength } from '../numbering/segments.ts';
import { seamByKey, segmentByKey } from '../plates/layoutIndex.ts';
import type { TankLayout } from '../plates/tankLayout.ts';
import { seamEntry } from '../record/entries.ts';
import type { MarkSource, NdtMark } from '../record/ndtMark.ts';
import type { TankDefinition } from '../record/tank.ts';
import { marksUnder } from './gates.ts';
import { isPlanned } from './storedMarks.ts';

/** What the marks of each linked weld ask for, by its id. */
export function requirementsOf(
  tank: TankDefinition,
  layout: TankLayout,
  links: TankLinks,
  plan: RulePlan,
): ReadonlyMap<string, DerivedRequirement> {
  const requirements = new Map<string, DerivedRequirement>();
  for (const [key, weld] of links.bySeam) {
    // A mark that was dismissed asks for nothing, so it must be gone before methods, share and
    // text are made from the list.
    const marks = marksUnder(plan, links, layout, key).filter(({ status }) => status !== 'dismissed');
    // Stored marks that the plan does not count as planned. They add to the methods and the text,
    // but not to the share of the length.
    const ordered = (seamEntry(tank, key).marks ?? []).filter((mark) => !mark.dismissed && !isPlanned(mark));
    requirements.set(weld.id, {
      methods: methodsOf(marks, ordered),
      percent: percentOf(marks, lengthAt(layout, key)),
      seam: key,
      text: textOf(marks, ordered),
    });
  }
  return requirements;
}

/** Everybody knows that each weld is looked at. */
function methodsOf(...lists: readonly (readonly { method: string }[])[]): NdtMethod[] {
  // The order is that of first appearance, those of the plan before those ordered, and a method
  // that comes twice is named once.
  const methods: NdtMethod[] = [];
  for (const { method } of lists.flat())
    if (method !== 'VT' && isNdtMethod(method) && !methods.includes(method)) methods.push(method);
  return methods;
}

function textOf(marks: readonly PlannedMark[], ordered: readonly NdtMark[]): Bilingual {
  const { tr, en } = marks.length > 0 ? markSummary(marks) : NO_MARKS;
  // Each order is told by itself, even when two are alike: a mark for RT from request 12 adds " ·
  // RT (talep 12)", in both languages.
  const more = ordered.map(({ method, source }) => ` · ${method} (${orderedBy(source)})`).join('');
  return { tr: tr + more, en: en + more };
}

const NO_MARKS: Bilingual = { tr: 'işaret yok', en: 'no marks' };

function lengthAt(layout: TankLayout, key: string): number {
  // A segment is looked for before a whole seam. A key that is neither has the length 0, which
  // percentOf does not divide by.
  const segment = segmentByKey(layout).get(key);
  return segment ? segLength(segment) : (seamByKey(layout).get(key)?.length ?? 0);
}

/** How much of the length the films cover; null where nothing is looked into. */
function percentOf(marks: readonly PlannedMark[], length: number): number | null {
  const inside = marks.filter(({ method }) => method === 'RT' || method === 'UT');
  // This comes before the check of the length, so a full examination counts as 100 even where the
  // length is 0.
  if (inside.some(({ extent }) => extent === 'full')) return 100;
  if (inside.length === 0 || length <= 0) return null;
  // Films are added up without regard to overlaps, which is why the share is capped. Three films
  // of 150 on 2400 give 18.75, so 19. One on 80000 rounds to 0, which still differs from null:
  // something is looked into.
  const covered = inside.reduce((sum, { film = FILM }) => sum + film, 0);
  return Math.min(100, Math.round((100 * covered) / length));
}

/** What a request or an import is called in both languages. */
const orderedBy = ({ kind, requestNo = '' }: MarkSource): string =>
  kind === 'import' ? 'içe aktarma' : `talep ${requestNo}`.trim();

/** "RT spot ×3 (API 650 8.1.2.2 a) · VT %100 (API 650 7.3.2.1 / 8.5.2)" */
function markSummary(marks: readonly PlannedMark[]): Bilingual {
  // Marks are alike when their Turkish text for a single one is the same. The map keeps them in
  // the order of their first appearance, and the first of a group stands for all of it in both
  // languages.
  const alike = new Map<string, { mark: PlannedMark; count: number }>();
  for (const mark of marks) {
    if (mark.status === 'dismissed') continue;
    const told = pieceOf(mark, 1, 'tr');
    const group = alike.get(told);
    if (group) group.count++;
    else alike.set(told, { mark, count: 1 });
  }
  const text = { tr: '', en: '' };
  for (const [told, { mark, count }] of alike) {
    // Nothing stands before the first piece. Both texts grow together, so the Turkish one can
    // answer for the English one.
    const and = text.tr && ' · ';
    text.tr += and + (count > 1 ? pieceOf(mark, count, 'tr') : told);
    text.en += and + pieceOf(mark, count, 'en');
  }
  return text;
}

const KIND = {
  full: { tr: '%100', en: '100%' },
  junction: { tr: 'T-kesişim', en: 'T-junction' },
  spot: { tr: 'spot', en: 'spot' },
};

function pieceOf(mark: PlannedMark, count: number, lang: Language): string {
  const kind = markKind(mark);
  // A full examination shows no count, also when several marks were grouped; it only says whether
  // it is of a segment. Spots and junctions show a count from two on: " ×3".
  const more = kind !== 'full' ? (count > 1 ? ` ×${count}` : '') : mark.seg ? ' (segment)' : '';
  const by = referenceOf(mark.source, lang);
  // Without a reference the brackets are left out as well.
  return `${mark.method} ${KIND[kind][lang]}${more}${by && ` (${by})`}`;
}

function referenceOf(source: MarkSource, lang: Language): string {
  if (source.kind === 'rule') return clauseOf(source, lang);
  if (source.kind === 'manual') return lang === 'tr' ? 'elle' : 'manual';
  // What remains is a request or an import, which reads the same in both languages.
  return orderedBy(source);
}
