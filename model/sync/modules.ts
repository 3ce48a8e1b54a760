// The modules and actions in which rights are given.
import type { Bilingual } from '#model/language.ts';
import { ATT_COLL } from './schema.ts';

/**
 * Holds the names of modules and actions as values, and derives from them the types that key
 * permissions and labels. Because of "as const" the types are the exact names, so a name added
 * here without a label no longer compiles. The function at the end leads from a record's
 * collection to the module whose rights apply.
 */
export const MODULES = ['weldlog', 'welders', 'inspection', 'field', 'tank', 'attachments'] as const;
export type Module = (typeof MODULES)[number];
export const ACTIONS = ['view', 'add', 'edit', 'delete', 'approve'] as const;
export type Action = (typeof ACTIONS)[number];

/** What a role may do. A module that is missing allows nothing. */
export type PermissionSet = Partial<Record<Module, Action[]>>;

// biome-ignore format: one line is one module
export const MODULE_LABEL: Readonly<Record<Module, Bilingual>> = {
  weldlog:     { tr: 'Weld Log', en: 'Weld Log' },
  welders:     { tr: 'Kaynakçılar', en: 'Welders' },
  inspection:  { tr: 'Malzeme muayene', en: 'Material inspection' },
  field:       { tr: 'Saha', en: 'Field' },
  tank:        { tr: 'Tank haritası', en: 'Tank map' },
  attachments: { tr: 'Ekler / raporlar', en: 'Attachments / reports' },
};
export const ACTION_LABEL: Readonly<Record<Action, Bilingual>> = {
  view: { tr: 'Görüntüle', en: 'View' },
  add: { tr: 'Ekle', en: 'Add' },
  edit: { tr: 'Düzenle', en: 'Edit' },
  delete: { tr: 'Sil', en: 'Delete' },
  approve: { tr: 'Onayla', en: 'Approve' },
};

/**
 * The prefix decides, with its dot: "tank.seam" belongs to "tank", "wd.root" to "welders".
 */
export function moduleOfColl(coll: string): Module {
  if (coll.startsWith('tank.')) return 'tank';
  if (coll.startsWith('wl.')) return 'weldlog';
  if (coll.startsWith('wd.')) return 'welders';
  if (coll.startsWith('in.')) return 'inspection';
  if (coll.startsWith('fd.')) return 'field';
  // An unknown prefix doesn't fail but counts as the weld log, so a new family of collections
  // needs its own line above.
  return coll === ATT_COLL ? 'attachments' : 'weldlog';
}
