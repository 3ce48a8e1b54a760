// What the welds of one kind of seam have in common: new ones take it over, and so can those that are there. What is filled in
// already stays.
import { type Change, changed, edited } from '#model/change.ts';
import type { Bilingual } from '#model/language.ts';
import { isRecord } from '#model/read.ts';
import type { WeldLogProject } from '#model/weldlog/record/project.ts';
import type { WeldRecord } from '#model/weldlog/record/weld.ts';
import type { ProjectView } from '#model/weldlog/tankViews.ts';
import { layoutOf } from '../layout/layoutOf.ts';
import { linksOf } from '../links/linksOf.ts';
import { seamByKey } from '../plates/layoutIndex.ts';
import type { SeamKind } from '../plates/tankLayout.ts';
import { wholeSeam } from '../record/keys.ts';
import type { TankDefinition } from '../record/tank.ts';

export const DEFAULT_FIELDS = [
  'wps',
  'process',
  'material',
  'filler',
  'weldType',
  'welders',
  'preheat',
  'interpass',
  'pwhtRequired',
  'shopField',
  'lineClass',
] as const satisfies (keyof WeldRecord)[];
export type DefaultField = (typeof DEFAULT_FIELDS)[number];

export const DEFAULT_FIELD_LABEL: Readonly<Record<DefaultField, Bilingual>> = {
  wps: { tr: 'WPS no', en: 'WPS no.' },
  process: { tr: 'Yöntem (ISO 4063)', en: 'Process (ISO 4063)' },
  material: { tr: 'Malzeme / sınıf (ör. A516-70)', en: 'Material / grade (e.g. A516-70)' },
  filler: { tr: 'Dolgu / sarf', en: 'Filler / consumable' },
  weldType: { tr: 'Kaynak tipi', en: 'Weld type' },
  welders: { tr: 'Kaynakçı (isteğe bağlı)', en: 'Welder (optional)' },
  preheat: { tr: 'Ön tav', en: 'Preheat' },
  interpass: { tr: 'Pasolar arası', en: 'Interpass' },
  pwhtRequired: { tr: 'PWHT gerekli', en: 'PWHT required' },
  shopField: { tr: 'Atölye / saha', en: 'Shop / field' },
  lineClass: { tr: 'Sınıf / şartname', en: 'Class / spec' },
};

/** In the order in which they are offered. */
export const DEFAULT_KIND_LABEL: Readonly<Record<SeamKind, Bilingual>> = {
  V: { tr: 'Düşey (V)', en: 'Vertical (V)' },
  H: { tr: 'Yatay (H)', en: 'Horizontal (H)' },
  A: { tr: 'Annular radyal (A)', en: 'Annular radial (A)' },
  B: { tr: 'Taban (B)', en: 'Bottom (B)' },
  SK: { tr: 'Sketch (SK)', en: 'Sketch (SK)' },
  AB: { tr: 'Annular–taban (AB)', en: 'Annular–bottom (AB)' },
  SB: { tr: 'Gövde–taban (SB)', en: 'Shell–bottom (SB)' },
  R: { tr: 'Çatı (R)', en: 'Roof (R)' },
  RS: { tr: 'Çatı–gövde (RS)', en: 'Roof–shell (RS)' },
  N: { tr: 'Nozul / ped (N)', en: 'Nozzle / pad (N)' },
  P: { tr: 'Gövde yaması (P)', en: 'Shell patch (P)' },
  BP: { tr: 'Taban yaması (BP)', en: 'Bottom patch (BP)' },
};
export const DEFAULT_KINDS = Object.keys(DEFAULT_KIND_LABEL) as readonly SeamKind[];

export type WeldDefaults = Readonly<Partial<Record<DefaultField, string>>>;

const isFilled = (value: unknown) => (typeof value === 'string' ? value.trim() !== '' : (value ?? null) !== null);

/** What is stored but no text counts as missing. */
export function defaultsFor({ weldDefaults }: Pick<TankDefinition, 'weldDefaults'>, kind: SeamKind): WeldDefaults {
  const stored = weldDefaults?.[kind];
  if (!isRecord(stored)) return {};
  const texts = DEFAULT_FIELDS.map((field) => [field, stored[field]] as const);
  return Object.fromEntries(texts.filter(([, text]) => typeof text === 'string' && isFilled(text)));
}

/** The very same weld when there was nothing to fill in. */
export function applyDefaults(
  weld: WeldRecord,
  defaults: WeldDefaults,
): { weld: WeldRecord; filled: readonly DefaultField[] } {
  const filled = DEFAULT_FIELDS.filter((field) => isFilled(defaults[field]) && !isFilled(weld[field]));
  const values = Object.fromEntries(filled.map((field) => [field, defaults[field]]));
  return { weld: changed(weld, values as Change<WeldRecord>), filled };
}

/** A blank text takes the default away. */
export function setDefault(tank: TankDefinition, kind: SeamKind, field: DefaultField, text: string): TankDefinition {
  const before = tank.weldDefaults ?? {};
  const ofKind = changed(isRecord(before[kind]) ? before[kind] : {}, { [field]: text.trim() || undefined });
  const next = changed(before, { [kind]: Object.keys(ofKind).length > 0 ? ofKind : undefined });
  return changed(tank, { weldDefaults: Object.keys(next).length > 0 ? next : undefined });
}

/** The kind of the seam on which each weld lies, whole or on a segment, by the weld's id. */
function kindsOfWelds(project: WeldLogProject, tank: TankDefinition): (weldId: string) => SeamKind | undefined {
  const { seamOfWeld } = linksOf(project, tank);
  const seams = seamByKey(layoutOf(tank));
  return (weldId) => {
    const key = seamOfWeld.get(weldId) ?? '';
    return seams.get(wholeSeam(key))?.kind;
  };
}

/** In the tank that the project shows. */
export const seamKindOfWeld = (project: ProjectView, weld: WeldRecord): SeamKind | undefined =>
  project.tank && kindsOfWelds(project, project.tank)(weld.id);

export interface FilledWelds {
  project: ProjectView;
  /** How many fields were filled in, and of how many welds. */
  count: number;
  welds: number;
}

/** Fills the empty values of all welds on seams of the tank that the project shows. */
export function fillEmptyFromDefaults(project: ProjectView): FilledWelds {
  const { tank } = project;
  if (!tank?.weldDefaults) return { project, count: 0, welds: 0 };
  const kindOf = kindsOfWelds(project, tank);
  let count = 0;
  let welds = 0;
  const next = edited(project.welds, (weld) => {
    const kind = kindOf(weld.id);
    if (!kind) return weld;
    const { weld: complete, filled } = applyDefaults(weld, defaultsFor(tank, kind));
    count += filled.length;
    if (filled.length > 0) welds++;
    return complete;
  });
  return { project: changed(project, { welds: next }), count, welds };
}
