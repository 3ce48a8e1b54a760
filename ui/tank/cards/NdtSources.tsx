/*
 * Lists the examinations of one seam, from the plan first and then from what the plan lacks.
 * `NdtSources` takes the planned marks of the seam, shortens them for the compact form and counts
 * what it left out. Only the full form asks `unplanned`, which goes through stored marks, then
 * request rows, then the methods the weld requires, and passes over some that an earlier source
 * already covers. The lines come out in that order, planned marks on top.
 */
import type { ReactNode } from 'react';
import type { Language } from '#model/language.ts';
import { fmtDate, markLine, planLine } from '#model/tank/marks/markText.ts';
import type { PlannedMark } from '#model/tank/marks/plannedMark.ts';
import { marksAt } from '#model/tank/plan/gates.ts';
import type { TankRuleModel } from '#model/tank/plan/tankRuleModel.ts';
import type { LayoutSeam, SeamKind } from '#model/tank/plates/tankLayout.ts';
import type { WeldLogProject } from '#model/weldlog/record/project.ts';
import type { WeldRecord } from '#model/weldlog/record/weld.ts';
import { requestRowsOf } from '#model/weldlog/status/projectIndex.ts';
import { requiredMethods } from '#model/weldlog/status/weldStatus.ts';
import { useLanguage } from '#ui/text/language.ts';
import { useTexts } from '#ui/text/texts.ts';
import { marksOnSeam } from './marksOnSeam.ts';
import { TEXTS, type Texts } from './texts.ts';

/** So many are told while the drawing is far away. */
const FEW = 3;
/**
 * Kinds of seam for which a required VB gets a text of its own on an API650 tank, in place of the
 * general one.
 */
const BOTTOM: readonly SeamKind[] = ['B', 'SK', 'AB'];
/**
 * A status that is missing here gives undefined, and React then leaves the `data-tone` attribute
 * out.
 */
const TONE: Partial<Record<PlannedMark['status'], 'ok' | 'bad'>> = { reject: 'bad', accept: 'ok', repaired: 'ok' };

interface NdtSourcesProps {
  project: WeldLogProject;
  model: TankRuleModel;
  seam: LayoutSeam;
  weld: WeldRecord | undefined;
  compact: boolean;
}

/** Which examinations a seam needs, and who or what asks for each. */
export function NdtSources({ compact, ...of }: NdtSourcesProps) {
  const text = useTexts(TEXTS).ndt;
  const language = useLanguage();
  const planned = marksAt(of.model.plan, of.seam.key);
  // The filter runs before the cut, so a VT or a dismissed mark never takes one of the three
  // places.
  const shown = compact
    ? planned.filter(({ method, status }) => method !== 'VT' && status !== 'dismissed').slice(0, FEW)
    : planned;
  // The compact form neither lists nor counts these.
  const others = compact ? [] : unplanned(of, planned, text, language);
  // Counts all planned marks that are not shown, the filtered ones too. With six planned, one of
  // them VT and one dismissed, four pass the filter, three are shown and `more` is 3.
  const more = planned.length - shown.length;
  // As `more` is part of the sum, a seam whose only mark is a VT still gets its heading and a
  // count in the compact form.
  if (shown.length + others.length + more === 0) return null;
  return (
    <>
      <h4>{compact ? text.short : text.title}</h4>
      {shown.map((mark) => (
        <Planned key={mark.key} mark={mark} />
      ))}
      {others.map(([key, line]) => (
        <blockquote key={key}>{line}</blockquote>
      ))}
      {more > 0 && <p data-tone="muted">{text.more({ count: more })}</p>}
    </>
  );
}

function Planned({ mark }: { mark: PlannedMark }): ReactNode {
  const text = useTexts(TEXTS).ndt;
  const language = useLanguage();
  const line = planLine(mark, language);
  if (mark.status !== 'dismissed')
    return (
      <blockquote data-tone={TONE[mark.status]}>
        {line}
        {mark.moved && ` · ${text.moved}`}
      </blockquote>
    );
  // A dismissed mark may lack its details. Name and date are then dropped, and with both gone the
  // brackets are left out too.
  const { reason = '', by, at } = mark.dismissInfo ?? {};
  const signed = [by, fmtDate(at, language)].filter(Boolean).join(', ');
  return (
    <blockquote>
      <s>
        {line} — {text.dismissed}: {reason}
        {signed && ` (${signed})`}
      </s>
    </blockquote>
  );
}

/** What the plan of the tank's rules does not hold: requests, imports, and what the weld itself says. */
function unplanned(
  { project, model, seam, weld }: Omit<NdtSourcesProps, 'compact'>,
  planned: readonly PlannedMark[],
  text: Texts['ndt'],
  language: Language,
): [key: string, line: string][] {
  // Kept whole, with dismissed marks and those of any source, because the two loops below compare
  // against it. Only `ordered` is narrowed to what is told.
  const stored = marksOnSeam(model, seam.key).map(({ mark }) => mark);
  const ordered = stored.filter(({ source, dismissed }) => !dismissed && /request|import/.test(source.kind));
  const lines = ordered.map((mark): [string, string] => [mark.key, markLine(mark, language)]);
  // Request rows and required methods both hang on a weld, so a seam without one ends here.
  if (!weld) return lines;

  for (const { request, item } of requestRowsOf(project, weld.id)) {
    const { id, method, cycle } = item;
    // A request that already has a stored mark with the same method and number is passed over,
    // even if that mark is dismissed.
    if (stored.some((mark) => mark.method === method && mark.source.requestNo === request.no)) continue;
    // Cycle 0 gets no suffix; cycle 2 adds " (R2)".
    lines.push([id, `${text.request({ method, no: request.no })}${cycle > 0 ? ` (R${cycle})` : ''}`]);
  }
  const isApi650 = model.t.standard === 'API650';
  for (const method of requiredMethods(weld)) {
    // One mark of the method is enough, dismissed or not, stored or planned. `planned` must
    // therefore be the full list and not the shortened one.
    if ([...stored, ...planned].some((mark) => mark.method === method)) continue;
    const isCited = isApi650 && (method === 'VT' || (method === 'VB' && BOTTOM.includes(seam.kind)));
    lines.push([method, isCited ? text[method === 'VT' ? 'visual' : 'vacuum'] : text.ofWeld({ method })]);
  }
  return lines;
}
