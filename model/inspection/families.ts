// The types of items by which inspections are sorted.
import type { Bilingual } from '#model/language.ts';
import { T } from './check/inputs.ts';
import type { ItemFamily } from './check/standardDef.ts';

/** In the order in which they are offered. */
export const FAMILY_LABEL: Readonly<Record<ItemFamily, Bilingual>> = {
  flange: T('Flanş', 'Flange'),
  gasket: T('Conta', 'Gasket'),
  flangeService: T('Flanş yüzeyi (kullanımda)', 'Flange face (in service)'),
  pipe: T('Boru', 'Pipe'),
  plate: T('Levha / profil', 'Plate / section'),
  fitting: T('Fitting', 'Fitting'),
  forging: T('Dövme parça', 'Forging'),
  casting: T('Döküm parça', 'Casting'),
  valve: T('Vana', 'Valve'),
  bolting: T('Cıvata / saplama', 'Bolting'),
  coating: T('Kaplama (galvaniz)', 'Coating (galvanizing)'),
  document: T('Belge (MTC)', 'Document (MTC)'),
};

export const FAMILIES = Object.keys(FAMILY_LABEL) as readonly ItemFamily[];

const isFamily = (id: string): id is ItemFamily => Object.hasOwn(FAMILY_LABEL, id);

/** A type that only a newer version knows shows its stored word. */
export const familyLabel = (id: string): Bilingual => (isFamily(id) ? FAMILY_LABEL[id] : T(id, id));
