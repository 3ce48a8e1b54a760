// What records are called in messages.
import type { Bilingual, Language } from '#model/language.ts';
import { isRecord, ownMember, textOf } from '#model/read.ts';
import { lastSeg, parseRk } from './recordKeys.ts';
import { ATT_COLL } from './schema.ts';

/** "…" is what the record is called itself. */
// biome-ignore format: one line is one collection
export const RECORD_LABELS: Readonly<Record<string, Bilingual>> = {
  'wl.weld':    { tr: 'Kaynak …', en: 'Weld …' },
  'wl.request': { tr: 'NDT talebi …', en: 'NDT request …' },
  'wl.project': { tr: 'Proje …', en: 'Project …' },
  'wl.root':    { tr: 'Weld Log ayarları', en: 'Weld Log settings' },
  'tank.def':   { tr: 'Tank tanımı', en: 'Tank definition' },
  'tank.plate': { tr: 'Tank sacı …', en: 'Tank plate …' },
  'tank.seam':  { tr: 'Tank dikişi …', en: 'Tank seam …' },
  'wd.welder':  { tr: 'Kaynakçı …', en: 'Welder …' },
  'wd.root':    { tr: 'Kaynakçı ayarları', en: 'Welder settings' },
  'in.record':  { tr: 'Muayene …', en: 'Inspection …' },
  'in.root':    { tr: 'Muayene ayarları', en: 'Inspection settings' },
  'fd.session': { tr: 'Saha oturumu …', en: 'Field session …' },
  'fd.root':    { tr: 'Saha ayarları', en: 'Field settings' },
  [ATT_COLL]:   { tr: 'Ek …', en: 'Attachment …' },
};

/** A record's name in notices and in the list of conflicts. */
export function recordLabel(rk: string, data: unknown, lang: Language = 'tr'): string {
  const { coll, key } = parseRk(rk);
  const label = ownMember(RECORD_LABELS, coll);
  // Ids in a key are encoded. For tank parts only the last is shown, decoded: "p1/t%2F1/V%7C1%25"
  // becomes "V|1%". Other records without a name show their whole key.
  const unnamed = coll.startsWith('tank.') ? lastSeg(key) : key;
  // The name comes from a function because a replacement string would treat signs such as "$&" in
  // it as patterns. An empty name falls back to the key, and a collection without a label gives
  // the whole record key.
  return label ? label[lang].replace('…', () => ownName(coll, data) || unnamed) : rk;
}

/**
 * Answers an empty text when there is no name, which makes the caller use the key.
 */
function ownName(coll: string, data: unknown): string {
  const field = (name: string) => (isRecord(data) ? textOf(data[name]) : '');
  switch (coll) {
    case 'wl.weld':
      return field('weldNo');
    case 'wl.request':
    case 'in.record':
      return field('no');
    case 'wl.project':
    case ATT_COLL:
      return field('name');
    case 'wd.welder':
      // Without a stamp or a name no stray blank is left.
      return [field('stamp'), field('name')].filter(Boolean).join(' ');
    case 'fd.session':
      return field('title');
    default:
      // Plates and seams are called by their key; the other labels that end up here have no "…" to
      // fill.
      return '';
  }
}
