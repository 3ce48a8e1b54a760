// The panels beside the maps that a folded column still offers, in their order.
import { CircleDot, ClipboardList, ListChecks, type LucideIcon, Ruler, TriangleAlert, Unlink } from 'lucide-react';
import type { Bilingual } from '#model/language.ts';

interface PanelHead {
  icon: LucideIcon;
  label: Bilingual;
}

/**
 * The order here is that of the buttons in the rail, and each key is the id of a section. The
 * satisfies clause checks the entries against PanelHead but keeps their keys, so SidePanelId is
 * exactly this set; a type annotation would widen it to string.
 */
export const SIDE_PANELS = {
  progress: { icon: ListChecks, label: { tr: 'Kuşak ilerlemesi', en: 'Course progress' } },
  rules: { icon: ClipboardList, label: { tr: 'NDT kural planı', en: 'NDT rule plan' } },
  unplaced: { icon: Unlink, label: { tr: 'Yerleşmemiş kaynaklar', en: 'Unplaced welds' } },
  tol: { icon: Ruler, label: { tr: 'Boyutsal toleranslar', en: 'Dimensional tolerances' } },
  openings: { icon: CircleDot, label: { tr: 'Açıklıklar', en: 'Openings' } },
  checks: { icon: TriangleAlert, label: { tr: 'Yerleşim kontrolleri', en: 'Layout checks' } },
} as const satisfies Record<string, PanelHead>;
export type SidePanelId = keyof typeof SIDE_PANELS;
