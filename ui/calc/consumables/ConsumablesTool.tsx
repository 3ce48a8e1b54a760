/*
 * Lets the user enter a weld's process, joint, length, usage and prices, and shows what it
 * consumes beside a list of kept welds. One persisted state feeds everything: each render runs the
 * estimate on it once and hands the same outcome to the length entries, the result cards and the
 * list, so they agree. Edits come back through one change function as partial updates. Values can
 * also be taken from the open drawing, whose unit setting the state follows.
 */
import { Calculator, PenLine, RotateCcw } from 'lucide-react';
import { useLayoutEffect, useState } from 'react';
import { estimate, INITIAL, inUnit } from '#model/calc/consumables/estimate.ts';
import { takeGroove } from '#model/calc/consumables/takeOff.ts';
import { useStore } from '#ui/drawing/store.ts';
import { Button } from '#ui/kit/actions/Button.tsx';
import { Note } from '#ui/kit/states/Note.tsx';
import type { ToolTab } from '#ui/page/toolTab.ts';
import { useTexts } from '#ui/text/texts.ts';
import { Tool, ToolEntries } from '../tool/Tool.tsx';
import { useTool } from '../tool/useTool.ts';
import { INPUT_FIELDS, JOINT_FIELDS } from './jointFields.ts';
import { LengthEntries } from './LengthEntries.tsx';
import { ResultCards } from './ResultCards.tsx';
import { TEXTS } from './texts.ts';
import { PRICE_FIELDS, USAGE_FIELDS } from './usageFields.ts';
import { WeldList } from './WeldList.tsx';

/** What a weld uses up, and all welds of a project together. */
export function ConsumablesTool() {
  const text = useTexts(TEXTS);
  const [state, change, reset] = useTool('vnl.tools.consumables', INITIAL);
  /** What a take-off did not find. It is told where the button was pressed. */
  const [missing, setMissing] = useState<'noGroove' | 'noBranch'>();
  // Every setting other than 'mm' is treated as inches.
  const unit = useStore(({ doc }) => (doc.settings.units === 'mm' ? 'mm' : 'in'));
  // A layout effect runs before the browser paints, so figures in the former unit are not left on
  // screen beside the new setting. As state is itself a dependency, the comparison of u is what
  // keeps the effect from changing it again after every edit.
  useLayoutEffect(() => {
    if (state.u !== unit) change(inUnit(state, unit));
  }, [state, unit, change]);

  const now = estimate(state);
  const record = { record: state, onChange: change };
  const isDrawn = state.areaSrc === 'drawing';
  // Serves both take buttons: the caller passes the function that reads the drawing and the
  // message to show if it yields nothing.
  function take(from: typeof takeGroove, nothing: typeof missing) {
    // The document is read at the moment of the press, so the result reflects the drawing as it
    // then stands.
    const taken = from(useStore.getState().doc, state);
    // One message is held at a time: a successful groove take also clears an earlier 'noBranch'.
    // When nothing is found, the entered values stay as they were.
    setMissing(taken ? undefined : nothing);
    if (taken) change(taken);
  }
  return (
    <Tool
      entries={
        <>
          <ToolEntries
            title={text.inputs}
            actions={
              <Button size={28} icon={RotateCcw} onClick={reset}>
                {text.defaults}
              </Button>
            }
            fields={INPUT_FIELDS}
            {...record}
          />
          <ToolEntries
            title={text.word.jointType}
            actions={
              isDrawn ? (
                <Button size={28} onClick={() => change({ areaSrc: 'calc' })}>
                  {text.back}
                </Button>
              ) : (
                <Button size={28} icon={PenLine} onClick={() => take(takeGroove, 'noGroove')}>
                  {text.take}
                </Button>
              )
            }
            lead={missing === 'noGroove' && <Note tone="wait">{text.noGroove}</Note>}
            fields={JOINT_FIELDS}
            {...record}
          />
          <LengthEntries
            {...{ state, change, now }}
            lead={missing === 'noBranch' && <Note tone="wait">{text.noBranch}</Note>}
            onTake={(from) => take(from, 'noBranch')}
          />
          <ToolEntries title={text.usage} fields={USAGE_FIELDS} {...record} />
          <ToolEntries title={text.prices} fields={PRICE_FIELDS} {...record} />
        </>
      }
    >
      <ResultCards state={state} now={now} />
      <WeldList state={state} change={change} now={now} />
    </Tool>
  );
}

export const consumablesTab: ToolTab = {
  id: 'consumables',
  label: { tr: 'Sarf malzeme', en: 'Consumables' },
  Icon: Calculator,
  Component: ConsumablesTool,
};
