// How states, roles and sources of marks are called.
import type { Bilingual } from '#model/language.ts';
import type { MarkSource } from '../record/ndtMark.ts';
import type { MarkRole, MarkStatus } from './plannedMark.ts';

/**
 * The record type demands a label for every status, so a status added to MarkStatus does not
 * compile until it is named here. A planned mark still waits for its weld, whereas a due one waits
 * only for its film. A reject that was repaired and then accepted keeps a label of its own, so it
 * can be told from a mark accepted at once.
 */
export const SPOT_LABEL: Readonly<Record<MarkStatus, Bilingual>> = {
  planned: { tr: 'Planlı (kaynak bekliyor)', en: 'Planned (weld pending)' },
  due: { tr: 'Çekilecek', en: 'To be taken' },
  taken: { tr: 'Çekildi · değerlendirme', en: 'Taken · evaluation' },
  accept: { tr: 'Kabul', en: 'Accepted' },
  reject: { tr: 'Red', en: 'Rejected' },
  repaired: { tr: 'Tamir sonrası kabul (R)', en: 'Accepted after repair (R)' },
  dismissed: { tr: 'Kaldırıldı', en: 'Dismissed' },
};

/**
 * Keyed by role in the same way, so a new MarkRole needs its entry here. Some roles differ only in
 * the rule behind them: junction and junctionMin are both T-junctions, but the second names the
 * minimum of two per tank. The lengths and counts in these labels are plain text from which
 * nothing is calculated, so changing one alters what is displayed and not how many marks are
 * planned.
 */
export const ROLE_LABEL: Readonly<Record<MarkRole, Bilingual>> = {
  first3m: { tr: 'İlk 3 m (kaynakçı)', en: 'First 3 m (welder)' },
  add30m: { tr: 'Ek 30 m', en: 'Additional 30 m' },
  junction: { tr: 'T-kesişim', en: 'T-junction' },
  junctionMin: { tr: 'T-kesişim (tank başına ≥ 2)', en: 'T-junction (≥ 2 per tank)' },
  lowestRandom: { tr: 'En alt kuşak rastgele', en: 'Lowest course random' },
  lowestBottom: { tr: 'En alt kuşak taban yakını', en: 'Lowest course near bottom' },
  full: { tr: 'Tam radyografi', en: 'Full radiography' },
  h3m: { tr: 'Yatay ilk 3 m', en: 'Horizontal first 3 m' },
  h60m: { tr: 'Yatay ek 60 m', en: 'Horizontal additional 60 m' },
  annular: { tr: 'Annular radyal', en: 'Annular radial' },
  leak: { tr: 'Sızdırmazlık', en: 'Leak test' },
  sbPass: { tr: 'Gövde–taban ilk paso', en: 'Shell-to-bottom first pass' },
  roof: { tr: 'Çatı sızdırmazlık', en: 'Roof tightness' },
  vt: { tr: 'Görsel', en: 'Visual' },
  defect: { tr: 'Ek spot (red sonrası)', en: 'Additional spot (after reject)' },
  enPct: { tr: 'EN 14015 yüzde planı', en: 'EN 14015 percentage plan' },
  enWelder: { tr: 'Kaynakçı başına en az 1', en: 'At least 1 per welder' },
  enProcess: { tr: 'Yöntem başına ilk birleşim', en: 'First joint per process' },
  surface: { tr: 'Yüzey muayenesi (PT / MT)', en: 'Surface examination (PT / MT)' },
  insert: { tr: 'Insert plaka çevresi', en: 'Insert plate periphery' },
  r653: { tr: 'API 653 ek film', en: 'API 653 additional film' },
  patch: { tr: 'Yama / kapı levhası', en: 'Patch / door sheet' },
  corner: { tr: 'Yama köşesi', en: 'Patch corner' },
};

/** A mark without a role is called by where it comes from. */
export const SOURCE_KIND_LABEL: Readonly<Record<MarkSource['kind'], Bilingual>> = {
  rule: { tr: 'Kural (elle eklendi)', en: 'Rule (added manually)' },
  manual: { tr: 'Elle (müfettiş)', en: 'Manual (inspector)' },
  request: { tr: 'NDT talebi', en: 'NDT request' },
  import: { tr: 'İçe aktarma', en: 'Imported' },
};
