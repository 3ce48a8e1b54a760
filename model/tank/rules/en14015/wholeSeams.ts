// What EN 14015 has examined along whole seams: table 29.
import { cites } from '../../marks/clauses.ts';
import type { MarkRole } from '../../marks/plannedMark.ts';
import type { LayoutSeam } from '../../plates/tankLayout.ts';
import type { NdtRuleOptions } from '../../record/ndtRules.ts';
import type { RuleContext } from '../ruleContext.ts';
import type { EnOptions } from './tables.ts';

/**
 * What is examined on a seam besides the visual examination. `method` is a plain string because
 * for some seams it comes from the rule options.
 */
interface Examination {
  method: string;
  role: MarkRole;
  clause: string;
  page: number;
  note: string;
}

/**
 * Adds the visual mark for whatever seam it is given, and before it the mark of a further
 * examination if the kind of seam has one. The caller leaves out inactive seams, patches and
 * existing welds.
 */
export function wholeSeams({ add, R }: RuleContext, options: EnOptions, seam: LayoutSeam): void {
  const { key } = seam;
  const own = examinationOf(R, options, seam);
  if (own) {
    const { method, role, clause, page, note } = own;
    add(seam, `auto:en:${key}:${method}`, method, 'full', role, cites.en14015(clause, page, note));
  }
  const note = 'görsel muayene %100 (diğer NDT’den önce, EN 970)';
  add(seam, `auto:en:${key}:VT`, 'VT', 'full', 'vt', cites.en14015('19.4.3 / Tablo 29', 99, note));
}

function examinationOf(R: NdtRuleOptions, options: EnOptions, seam: LayoutSeam): Examination | undefined {
  // Bottom and annular seams share all but the note.
  const leak = { method: 'VB', role: 'leak', clause: 'Tablo 29', page: 100 } as const;
  switch (seam.kind) {
    case 'B':
    case 'SK':
    case 'AB':
      return { ...leak, note: 'taban kaynağı VT %100 + vakum kutusu %100 (pratik değilse PT / MT)' };
    case 'A':
      return { ...leak, note: 'annular radyal: PT / MT / vakum kutusu %100' };
    case 'SB': {
      // Both conditions must hold: at a yield below 355, 30 mm is still examined from the inside
      // alone, while 31 mm needs both sides. The higher yield needs both at any thickness.
      const isFromInside = options.yield === 'lt355' && seam.thickness <= 30;
      const sides = isFromInside ? '(akma < 355 ve t ≤ 30: yalnız iç)' : '(iki taraf)';
      const note = `taban–gövde köşe: VT iki taraf + PT / MT / VB / sabun %100 ${sides}`;
      return {
        method: R.shellBottom,
        role: 'sbPass',
        clause: `Tablo 29 ${isFromInside ? 'f / g' : 'e'}`,
        page: 100,
        note,
      };
    }
    case 'R':
    case 'RS': {
      // A roof that need not be gas-tight is left with the visual examination.
      if (!R.roofGasTight) return undefined;
      const note = 'çatı / çatı–gövde: PT / MT / VB %100 tek taraf';
      return { method: R.roofTest, role: 'roof', clause: 'Tablo 29 h', page: 100, note };
    }
    case 'N': {
      // A number that is not in the table gives undefined, and so the visual mark alone. Otherwise
      // the entry brings the method and the note.
      const weld = OPENING[seam.seq];
      return weld && { role: 'surface', clause: 'Tablo 29', page: 101, ...weld };
    }
    default:
      // Shell seams end up here: their films come from the percentages, the junctions and the
      // first welds.
      return undefined;
  }
}

/** How the weld of an opening is examined, by its number: its neck, around its pad, between the two. */
const OPENING: Readonly<Record<number, { method: string; note: string }>> = {
  1: { method: 'MT', note: 'nozul–gövde: VT + PT / MT %100' },
  2: { method: 'LT', note: 'takviye plakası–gövde: VT + sabun köpüğü %100' },
  3: { method: 'MT', note: 'nozul–takviye plakası: VT + PT / MT %100' },
};
