// The cutting template of a branch connection: the two templates to be wrapped round the pipes, and below them the numbers
// of the connection and of the machine.
import type { BranchParams } from '#model/joints/branch/branchParams.ts';
import { summarize } from '#model/joints/branch/summary.ts';
import { grooveFor } from '#model/joints/branch/weldProfile.ts';
import type { Language } from '#model/language.ts';
import { branchTemplate, TAB } from './branchTemplate.ts';
import { holeTemplate } from './holeTemplate.ts';
import { paginate } from './pages.ts';
import { estimatedWidth } from './pdfText.ts';
import { type Paper, type Point, type SheetPrimitive, scaleBar, type TemplateSheet, textAt } from './sheet.ts';
import { localized, plain, STR } from './sheetTexts.ts';

export interface TemplateOptions {
  page: Paper;
  lang: Language;
  /** Whether the main pipe's template is drawn too. */
  hole: boolean;
  /** Between the lines of the grid, in degrees. */
  step?: 15 | 30;
  /** The drawing's own. */
  title?: string;
}

const [X0, Y0] = [15, 34];
/** The heading stays on the first page. */
const HEADING = 170;
const BOX = 92;
/** From the left edge of one box to that of the next. */
const NEXT_BOX = BOX + 6;

export function templateLayout(p: BranchParams, options: TemplateOptions): TemplateSheet {
  const { lang, page, step = 15, title } = options;
  const cut = branchTemplate(p, [X0, Y0], { lang, step });
  let y = Y0 + cut.height + 12;
  const hole = options.hole ? holeTemplate(p, [X0, y], lang) : undefined;
  y += hole?.height ?? 0;

  const numbers = box([X0, y], STR.params[lang], parameterRows(p, cut.width, cut.depth, lang));
  const machine = box([X0 + NEXT_BOX, y], STR.notcher[lang], machineLines(p, lang));
  const [scaleX, scaleY] = [X0 + NEXT_BOX, machine.bottom + 10];
  const heading = title ? `${title} — ${STR.title[lang]}` : STR.title[lang];
  const prims = [
    textAt(X0, 14, Math.min(5, HEADING / estimatedWidth(heading, 1, true)), heading, { bold: true }),
    textAt(X0, 21, 3.2, subtitle(p, lang)),
    ...cut.prims,
    ...(hole?.prims ?? []),
    ...numbers.prims,
    ...machine.prims,
    ...checkScale([scaleX, scaleY], lang),
  ];
  const right = Math.max(X0 + cut.width + TAB, X0 + NEXT_BOX + BOX, scaleX + 100, X0 + (hole?.width ?? 0));
  return paginate(prims, right + 10, Math.max(numbers.bottom, scaleY + 14) + 8, { page, lang });
}

function subtitle(p: BranchParams, lang: Language): string {
  const n = (value: number) => localized(value, lang);
  const pipes = `Ø${n(p.D)}×${n(p.T)} / Ø${n(p.d)}×${n(p.t)}`;
  return `${pipes} · θ = ${n(p.theta)}° · e = ${n(p.e)} mm · ${STR.fit[p.fit][lang]} · ${STR.prep[p.prep][lang]}`;
}

type Row = [label: string, value: string];

function parameterRows(p: BranchParams, width: number, depth: number, lang: Language): Row[] {
  const n = (value: number) => localized(value, lang);
  const { seamOuter, seamRoot, areaAvg, psiMin, psiMax } = summarize(p, 360);
  const [from, to] = [psiMin, psiMax].map((psi) => grooveFor(psi).detail ?? '–');
  const values: Record<keyof typeof STR.rows, string> = {
    main: `Ø${n(p.D)} × ${n(p.T)} mm`,
    branch: `Ø${n(p.d)} × ${n(p.t)} mm`,
    theta: `${n(p.theta)}°`,
    e: `${n(p.e)} mm`,
    fit: STR.fit[p.fit][lang],
    prep: STR.prep[p.prep][lang] + (p.prep === 'fillet' ? ` a${n(p.a)}` : ''),
    gap: `${n(p.gap)} mm`,
    seam: `${n(seamOuter)} / ${n(seamRoot)} mm`,
    depth: `${n(depth)} mm`,
    psi: `${plain(psiMin)}° … ${plain(psiMax)}°  (AWS D1.1 ${from}–${to})`,
    wrap: `${n(width)} mm`,
    area: `${n(areaAvg)} mm²`,
  };
  return Object.entries(STR.rows).map(([row, label]) => [label[lang], values[row as keyof typeof values]]);
}

function machineLines(p: BranchParams, lang: Language): string[] {
  const cutRef = p.fit === 'setIn' ? 'outer' : p.cutRef;
  return [STR.nAngle(p.theta), STR.nOffset(p.e), STR.nCutter(p), STR.nRef(cutRef)].map((line) => line[lang]);
}

function box([x, y]: Point, heading: string, lines: readonly (string | Row)[]) {
  const height = 8 + 4.6 * lines.length + 2;
  const prims: SheetPrimitive[] = [
    { k: 'rect', x, y, wd: BOX, ht: height, w: 0.25, color: '#333' },
    { k: 'rect', x, y, wd: BOX, ht: 6.5, w: 0, fill: '#e8eef6' },
    textAt(x + 2, y + 4.6, 3, heading, { bold: true }),
    ...lines.flatMap((line, i) => {
      const baseline = y + 8 + (i + 0.8) * 4.6;
      if (typeof line === 'string') return [textAt(x + 2, baseline, 2.6, line)];
      const [label, value] = line;
      return [
        textAt(x + 2, baseline, 2.6, label, { color: '#444' }),
        textAt(x + BOX - 2, baseline, 2.6, value, { anchor: 'end' }),
      ];
    }),
  ];
  return { prims, bottom: y + height };
}

function checkScale([x, y]: Point, lang: Language): SheetPrimitive[] {
  return [
    textAt(x, y - 2, 2.8, STR.scale[lang], { bold: true }),
    ...scaleBar([x, y], 3, 0.15),
    ...[0, 50, 100].map((mm) => textAt(x + mm, y + 7, 2.4, String(mm), { anchor: 'middle' })),
    textAt(x, y + 12, 2.4, STR.print[lang], { color: '#c8102e' }),
  ];
}
