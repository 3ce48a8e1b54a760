// The modules and actions in which rights are given, and how records are called in messages.
import { isRecord, textOf } from '../read.ts';
import { lastSeg, parseRk } from './recordKeys.ts';
import { ATT_COLL } from './schema.ts';

export const MODULES = ['weldlog', 'welders', 'inspection', 'field', 'tank', 'attachments'] as const;
export type Module = (typeof MODULES)[number];
export const ACTIONS = ['view', 'add', 'edit', 'delete', 'approve'] as const;
export type Action = (typeof ACTIONS)[number];

/** What a role may do. A module that is missing allows nothing. */
export type PermissionSet = Partial<Record<Module, Action[]>>;

/** Turkish in both languages, like the names of the actions. */
export const MODULE_LABEL: Readonly<Record<Module, string>> = {
  weldlog: 'Weld Log',
  welders: 'Kaynakçılar',
  inspection: 'Malzeme muayene',
  field: 'Saha',
  tank: 'Tank haritası',
  attachments: 'Ekler / raporlar',
};
export const ACTION_LABEL: Readonly<Record<Action, string>> = {
  view: 'Görüntüle',
  add: 'Ekle',
  edit: 'Düzenle',
  delete: 'Sil',
  approve: 'Onayla',
};

export function moduleOfColl(coll: string): Module {
  if (coll.startsWith('tank.')) return 'tank';
  if (coll.startsWith('wl.')) return 'weldlog';
  if (coll.startsWith('wd.')) return 'welders';
  if (coll.startsWith('in.')) return 'inspection';
  if (coll.startsWith('fd.')) return 'field';
  return coll === ATT_COLL ? 'attachments' : 'weldlog';
}

/** A record's name in notices and in the list of conflicts. */
export function recordLabel(rk: string, data: unknown): string {
  const { coll, key } = parseRk(rk);
  const field = (name: string) => (isRecord(data) ? textOf(data[name]) : '');
  switch (coll) {
    case 'wl.weld':
      return `Kaynak ${field('weldNo') || key}`;
    case 'wl.request':
      return `NDT talebi ${field('no') || key}`;
    case 'wl.project':
      return `Proje ${field('name') || key}`;
    case 'wl.root':
      return 'Weld Log ayarları';
    case 'tank.def':
      return 'Tank tanımı';
    case 'tank.plate':
      return `Tank sacı ${lastSeg(key)}`;
    case 'tank.seam':
      return `Tank dikişi ${lastSeg(key)}`;
    case 'wd.welder':
      return `Kaynakçı ${[field('stamp'), field('name')].filter(Boolean).join(' ') || key}`;
    case 'wd.root':
      return 'Kaynakçı ayarları';
    case 'in.record':
      return `Muayene ${field('no') || key}`;
    case 'in.root':
      return 'Muayene ayarları';
    case 'fd.session':
      return `Saha oturumu ${field('title') || key}`;
    case 'fd.root':
      return 'Saha ayarları';
    case ATT_COLL:
      return `Ek ${field('name') || key}`;
    default:
      return rk;
  }
}
