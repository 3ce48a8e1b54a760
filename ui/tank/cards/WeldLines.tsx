/*
 * Writes out what is recorded about one weld: its number, procedure, date and process, then its
 * results, repairs and approvals. `WeldLines` sets the order and places its children between the
 * weld and the results, so the caller decides what stands there. Each result and repair becomes
 * one line through `joined`, which skips what is missing. `Approvals` closes the list and depends
 * on the status that the caller has worked out, not on one derived here.
 */
import type { ReactNode } from 'react';
import {
  APPROVAL_STATE_LABEL,
  activeStages,
  approvalCell,
  approvalOf,
  stageLabel,
} from '#model/weldlog/approval/approval.ts';
import { verdictText } from '#model/weldlog/columns/columnKinds.ts';
import { formatDate } from '#model/weldlog/formatDate.ts';
import type { ApprovalState } from '#model/weldlog/record/approvalStage.ts';
import type { WeldLogProject } from '#model/weldlog/record/project.ts';
import type { NdtResult, RepairRecord, WeldRecord } from '#model/weldlog/record/weld.ts';
import type { WeldStatus } from '#model/weldlog/status/weldStatus.ts';
import { verdictTone } from '#model/weldlog/tones.ts';
import { useLanguage } from '#ui/text/language.ts';
import { useTexts } from '#ui/text/texts.ts';
import { TEXTS } from './texts.ts';

/**
 * Takes false, undefined and empty parts, so callers can write a condition in place of each part
 * without leaving a stray separator.
 */
const joined = (parts: readonly (string | false | undefined)[]) => parts.filter(Boolean).join(' · ');

interface WeldLinesProps {
  project: WeldLogProject;
  weld: WeldRecord;
  /**
   * Only handed on to the approvals, where two of its values replace the list of stages.
   */
  weldStatus: WeldStatus;
  /** The code of its seam. */
  code: string;
  /** Stands between the weld and its results. */
  children: ReactNode;
}

/** What the log knows of the weld of a seam. */
export function WeldLines({ project, weld, weldStatus, code, children }: WeldLinesProps) {
  const text = useTexts(TEXTS);
  const language = useLanguage();
  const { weldNo, wps, date, process, ndt, repairs } = weld;
  // One line for one result. Cycle 0 is not marked, cycle 1 adds "R1"; the names of attached files
  // are joined by commas within their own part.
  const result = (one: NdtResult) =>
    joined([
      one.method,
      one.cycle > 0 && `R${one.cycle}`,
      verdictText(one.result, language),
      one.reportNo,
      one.attachments && text.report({ files: one.attachments.map(({ name }) => name).join(', ') }),
      formatDate(one.date, language),
      one.defects && text.defect({ defects: one.defects }),
      one.location,
    ]);
  // The number is the place in the list, so the first repair, at 0, is "R1". Reordering or
  // filtering `repairs` before this would renumber them. A missing date is shown as a dash and not
  // skipped.
  const repair = (one: RepairRecord, at: number) =>
    joined([`R${at + 1}`, formatDate(one.date, language) || '—', one.defects, one.location, one.cutOut && text.cutOut]);
  return (
    <>
      <h4>{text.weld}</h4>
      <p>
        {weldNo !== code && `${text.weldNo({ weldNo })} · `}WPS <b>{wps || '—'}</b> ·{' '}
        {joined([text.date({ day: formatDate(date, language) || '—' }), process])}
      </p>
      {children}
      {ndt.length > 0 && <h4>{text.results}</h4>}
      {ndt.map((one) => (
        <p key={one.id} data-tone={verdictTone(one.result)}>
          {result(one)}
        </p>
      ))}
      {repairs.length > 0 && <h4>{text.repairs}</h4>}
      {repairs.map((one, at) => (
        <p key={one.id}>{repair(one, at)}</p>
      ))}
      <Approvals {...{ project, weld, weldStatus }} />
    </>
  );
}

/**
 * A state that is not listed, like a stage without an entry, is shown as waiting.
 */
const APPROVAL_TONE: Partial<Record<ApprovalState, 'ok' | 'bad'>> = {
  approved: 'ok',
  notRequired: 'ok',
  rejected: 'bad',
};

/**
 * One line for each active stage, and nothing for a project without any. A weld that needs repair
 * or is cut out gets a single line instead, whatever has been entered for its stages.
 */
function Approvals({ project, weld, weldStatus }: Pick<WeldLinesProps, 'project' | 'weld' | 'weldStatus'>) {
  const text = useTexts(TEXTS);
  const language = useLanguage();
  const stages = activeStages(project);
  if (stages.length === 0) return null;
  return (
    <>
      <h4>{text.approval}</h4>
      {weldStatus === 'repairRequired' || weldStatus === 'cutOut' ? (
        <p data-tone="bad">{text.noApproval}</p>
      ) : (
        stages.map((stage) => {
          // May be undefined for a stage that nobody has dealt with; the label of the empty state
          // then takes the place of its text. The note is blanked in a copy, so the entry in the
          // record is untouched. Only an explicit false makes a stage optional; an unset
          // `required` does not.
          const entry = approvalOf(weld, stage.id);
          return (
            <p key={stage.id} data-tone={(entry && APPROVAL_TONE[entry.state]) ?? 'wait'}>
              {stageLabel(stage, language)}
              {stage.required === false && ` (${text.optional})`}:{' '}
              {approvalCell(entry && { ...entry, note: '' }, language) || APPROVAL_STATE_LABEL[''][language]}
            </p>
          );
        })
      )}
    </>
  );
}
