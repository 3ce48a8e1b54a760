import { FileInput, Link2, RefreshCw } from 'lucide-react';
import { type ComponentProps, useState } from 'react';
import type { FieldSession } from '#model/field/fieldSession.ts';
import { conditionsFromDrawing, headerFromDrawing } from '#model/field/headerFromDrawing.ts';
import { hasSideB } from '#model/field/passPlan.ts';
import { useStore } from '#ui/drawing/store.ts';
import { Button } from '#ui/kit/actions/Button.tsx';
import { JobButton } from '#ui/kit/actions/JobButton.tsx';
import { tooltip } from '#ui/kit/actions/Tooltip.tsx';
import { Check } from '#ui/kit/entry/Check.tsx';
import { Chip } from '#ui/kit/states/Chip.tsx';
import { useField } from '#ui/records/fieldStore.ts';
import { isBindingOpen } from '#ui/records/intoDrawing/openBinding.ts';
import { PageRow, Push } from '#ui/records/page/RecordPage.tsx';
import { useTexts } from '#ui/text/texts.ts';
import { BindDialog } from './BindDialog.tsx';
import styles from './SessionSheet.module.css';
import { SHEET_TEXTS } from './sheetTexts.ts';
import { useDrawingName } from './useDrawingName.ts';

const SIDES = ['A', 'B'] as const;

/** The drawing of the test: its link, what writes the test into it, and how that is done. */
export function LinkRow({ session }: { session: FieldSession }) {
  const { id, binding, autoApply, waveform, inheritParams } = session;
  const text = useTexts(SHEET_TEXTS);
  const isOpen = useStore((editor) => isBindingOpen(binding, editor));
  const name = useDrawingName(binding);
  const createPasses = useField((state) => state.createPassesPref);
  const { update, bind, applyToDrawing, setCreatePassesPref } = useField.getState();
  const [binds, setBinds] = useState(false);
  const common = { disabled: !binding, size: 28 } as const;
  return (
    <>
      <PageRow className={styles.link}>
        <div className={styles.binding}>
          <Link2 size={16} strokeWidth={1.75} aria-hidden />
          {binding ? (
            <>
              <span title={name}>
                {text.bound}: <b>{name || '—'}</b>
              </span>
              <Chip tone={isOpen ? 'info' : 'off'}>{isOpen ? text.boundOpen : text.boundClosed}</Chip>
            </>
          ) : (
            <span className={styles.muted}>{text.notBound}</span>
          )}
          <Button size={28} onClick={() => setBinds(true)}>
            {binding ? text.rebind : text.bind}
          </Button>
        </div>
        <Push />
        <div className={styles.acts}>
          <JobButton
            {...common}
            icon={RefreshCw}
            {...tooltip(text.regenPassesHint)}
            job={() => applyToDrawing(id, { createPasses: 'regenerate' })}
          >
            {text.regenPasses}
          </JobButton>
          {hasSideB(session) &&
            SIDES.map((side) => (
              <JobButton
                key={side}
                data-side={side}
                {...common}
                {...tooltip(text.regenSideHint({ side }))}
                job={() => applyToDrawing(id, { createPasses: 'regenerate', sides: [side] })}
              >
                {text.regenSide({ side })}
              </JobButton>
            ))}
          <JobButton
            {...common}
            icon={FileInput}
            kind="primary"
            {...tooltip(text.applyHint)}
            job={() => applyToDrawing(id)}
          >
            {text.apply}
          </JobButton>
        </div>
      </PageRow>
      <PageRow className={styles.options}>
        <Option tip={text.createPassesHint} checked={createPasses} onChange={setCreatePassesPref}>
          {text.createPasses}
        </Option>
        <Option checked={autoApply} onChange={(on) => update(id, { autoApply: on })}>
          {text.autoApply}
        </Option>
        <Option
          tip={text.waveformHint}
          checked={waveform === true}
          onChange={(on) => update(id, { waveform: on || undefined })}
        >
          {text.waveform}
        </Option>
        <Option tip={text.inheritHint} checked={inheritParams} onChange={(on) => update(id, { inheritParams: on })}>
          {text.inheritParams}
        </Option>
      </PageRow>
      <BindDialog
        open={binds}
        binding={binding}
        onPick={(next) => {
          bind(id, next);
          // What the open drawing's procedure says need not be typed again.
          const { doc } = useStore.getState();
          if (isBindingOpen(next))
            update(id, {
              header: headerFromDrawing(doc, session),
              qualification: conditionsFromDrawing(doc, session),
            });
          setBinds(false);
        }}
        onClose={() => setBinds(false)}
      />
    </>
  );
}

const Option = ({ tip, ...rest }: ComponentProps<typeof Check> & { tip?: string }) => (
  <span className={styles.option} {...tooltip(tip)}>
    <Check {...rest} />
  </span>
);
