import { useMemo, useRef, useState } from 'react';
import { passSide } from '#model/field/fieldPass.ts';
import type { FieldSession } from '#model/field/fieldSession.ts';
import type { FindingsIndex } from '#model/wpsrules/findings/findingsIndex.ts';
import { Button } from '#ui/kit/actions/Button.tsx';
import { tooltip } from '#ui/kit/actions/Tooltip.tsx';
import { FormCell } from '#ui/kit/forms/FormCell.tsx';
import { FormRow } from '#ui/kit/forms/FormRow.tsx';
import { FormSection } from '#ui/kit/forms/FormSection.tsx';
import { FormTable } from '#ui/kit/forms/FormTable.tsx';
import { useMedia } from '#ui/kit/tables/useMedia.ts';
import { useField } from '#ui/records/fieldStore.ts';
import { CommitInput } from '#ui/records/fields/CommitInput.tsx';
import { useTexts } from '#ui/text/texts.ts';
import styles from './PassTable.module.css';
import { passColumns } from './passColumns.tsx';
import { keyPasses, type PassLine, passLines, sameLine } from './passLines.ts';
import { PASS_TEXTS } from './passTexts.ts';
import { TEXTS } from './texts.ts';

interface PassTableProps {
  session: FieldSession;
  findings: FindingsIndex;
  /** Passes are welded from both sides. */
  sided?: boolean;
}

/** What each pass was welded with, and its stopwatch. */
export function PassTable({ session, findings, sided = false }: PassTableProps) {
  const { id, standard, units, passes, activePass, inheritParams } = session;
  const text = useTexts(PASS_TEXTS);
  const common = useTexts(TEXTS);
  const active = common.passN({ n: activePass });
  const { insertPass, setPassValue } = useField.getState();

  const [keyed, setKeyed] = useState(() => keyPasses({ passes: [], keys: [] }, passes));
  if (keyed.passes !== passes) setKeyed(keyPasses(keyed, passes));

  const wide = useMedia('(width > 1700px)');
  // What was entered stays in sight when the option is off again.
  const waveform = session.waveform === true || passes.some((pass) => (pass.arcEnergyJ + pass.arcPowerW).trim() !== '');
  const columns = useMemo(
    () => passColumns({ id, standard, units, sided, waveform, wide, text, common }),
    [id, standard, units, sided, waveform, wide, text, common],
  );
  const adding = useRef(false);
  function add() {
    adding.current = true;
    insertPass(id, passes.length);
  }
  const marks = ({ pass, isActive }: PassLine) => ({
    'data-active': isActive || undefined,
    'data-running': pass.timer.startedAt !== null || undefined,
    'data-done': pass.done || undefined,
    'data-side': sided ? passSide(pass) : undefined,
  });
  return (
    <FormSection
      title={text.passes}
      tools={
        <span>
          {text.active}: <b>{active}</b>
        </span>
      }
    >
      <FormTable
        label={text.passes}
        columns={columns}
        rows={passLines(session, keyed.keys, findings)}
        rowKey={({ key }) => String(key)}
        same={sameLine}
        marks={marks}
        adding={adding}
        className={styles.passes}
        least={1}
      />
      <FormRow className={styles.below}>
        <div className={styles.add}>
          <Button
            kind="quiet"
            size={24}
            {...tooltip(inheritParams ? text.addPassHint.remembered : text.addPassHint.empty)}
            onClick={add}
          >
            {text.addPass}
          </Button>
        </div>
        <FormCell label={`${active} · ${text.note}`}>
          <CommitInput
            key={activePass}
            value={passes.find(({ number }) => number === activePass)?.note ?? ''}
            onCommit={(note) => setPassValue(id, activePass, 'note', note)}
          />
        </FormCell>
      </FormRow>
    </FormSection>
  );
}
