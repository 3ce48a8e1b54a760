import { passSide, type Side } from '#model/field/fieldPass.ts';
import type { FieldPlan, FieldSession } from '#model/field/fieldSession.ts';
import {
  hasSideB,
  MAX_PASSES,
  rebuildPlan,
  sideCount,
  sideGrouping,
  withoutOpenedPass,
} from '#model/field/passPlan.ts';
import { formatGrouping, groupingTotal, parseGrouping } from '#model/passes/grouping.ts';
import { suggestGrouping } from '#model/passes/passCounts.ts';
import { compressNumbers } from '#model/wps/passRuns.ts';
import { useStore } from '#ui/drawing/store.ts';
import { Button } from '#ui/kit/actions/Button.tsx';
import { Segmented } from '#ui/kit/entry/Segmented.tsx';
import { FormCell } from '#ui/kit/forms/FormCell.tsx';
import { FormRow } from '#ui/kit/forms/FormRow.tsx';
import { FormSection } from '#ui/kit/forms/FormSection.tsx';
import { Note } from '#ui/kit/states/Note.tsx';
import { useField } from '#ui/records/fieldStore.ts';
import { CommitInput } from '#ui/records/fields/CommitInput.tsx';
import { useTexts } from '#ui/text/texts.ts';
import styles from './PlanCard.module.css';
import { SHEET_TEXTS } from './sheetTexts.ts';
import { TEXTS } from './texts.ts';

interface PlanCardProps {
  session: FieldSession;
  /** The linked drawing shows a joint that is welded from both sides. */
  isDouble: boolean;
  /** Both sides are planned. */
  sided: boolean;
}

interface SidePlan {
  count: number;
  grouping: readonly number[];
}
const planOf = ({ passes, plan }: FieldSession, side: Side): SidePlan => ({
  count: sideCount(passes, side),
  grouping: sideGrouping(plan, side),
});

/** How many passes each side and each layer gets. */
export function PlanCard({ session, isDouble, sided }: PlanCardProps) {
  const { id, plan } = session;
  const text = useTexts(SHEET_TEXTS);
  const { replace, setSideOrder } = useField.getState();

  const change = (side: Side) => (next: (now: SidePlan) => SidePlan) =>
    replace(id, (now) => {
      const [a, b] = [planOf(now, 'A'), planOf(now, 'B')];
      if (side === 'A') return rebuildPlan(now, next(a), sided ? b : undefined);
      return rebuildPlan(now, a, next(b));
    });
  return (
    <FormSection title={text.plan} width={562}>
      {isDouble && !hasSideB(session) && <Note className={styles.hint}>{text.doubleHint}</Note>}
      {sided && (
        <h4 className={styles.side} data-side="A">
          {text.planSideA}
        </h4>
      )}
      <SideRow session={session} side="A" sided={sided} onChange={change('A')} />
      {sided && (
        <>
          <h4 className={styles.side} data-side="B">
            {text.planSideB}
            <Segmented<NonNullable<FieldPlan['order']>>
              size={24}
              aria-label={text.sideOrder}
              options={[
                { value: 'AthenB', label: text.orderAB },
                { value: 'BthenA', label: text.orderBA },
              ]}
              value={plan.order ?? 'AthenB'}
              onChange={(order) => setSideOrder(id, order)}
            />
          </h4>
          <SideRow session={session} side="B" sided onChange={change('B')} />
        </>
      )}
    </FormSection>
  );
}

interface SideRowProps {
  session: FieldSession;
  side: Side;
  sided: boolean;
  onChange(next: (now: SidePlan) => SidePlan): void;
}

const isCount = (typed: string, least: number) =>
  /^\d+$/.test(typed.trim()) && Number(typed) >= least && Number(typed) <= MAX_PASSES;

/** The plan of one side, and the passes that its layers get by it. */
function SideRow({ session, side, sided, onChange }: SideRowProps) {
  const text = useTexts(SHEET_TEXTS);
  const { layerN } = useTexts(TEXTS);
  const prefix = useStore(({ doc }) => doc.settings.passPrefix);
  const { count, grouping } = planOf(session, side);
  const isB = side === 'B';
  const sum = groupingTotal(grouping);
  const planned = sideCount(withoutOpenedPass(session).passes, side);
  const chips = grouping.length > 0 ? layerChips(session, side, prefix) : [];

  function takeGrouping(typed: string) {
    const next = parseGrouping(typed) ?? [];
    onChange((now) => ({ count: Math.max(now.count, groupingTotal(next)), grouping: next }));
  }
  return (
    <>
      <FormRow className={styles.counts}>
        <FormCell label={isB ? text.passCountB : text.passCount} width={170}>
          <CommitInput
            inputMode="numeric"
            value={String(count)}
            validate={(typed) => isCount(typed, isB ? 0 : 1)}
            onCommit={(typed) =>
              onChange(({ grouping }) => ({ count: Number(typed), grouping: Number(typed) === 0 ? [] : grouping }))
            }
          />
        </FormCell>
        <FormCell label={isB ? text.groupingB : text.grouping} width={280}>
          <CommitInput
            value={formatGrouping(grouping)}
            placeholder={text.groupingHint}
            validate={(typed) => parseGrouping(typed) !== undefined}
            invalidTitle={text.groupingInvalid}
            onCommit={takeGrouping}
          />
        </FormCell>
        <div className={styles.suggest}>
          <Button
            size={24}
            disabled={count === 0}
            onClick={() => onChange(({ count }) => ({ count, grouping: suggestGrouping(count) }))}
          >
            {text.suggest}
          </Button>
        </div>
      </FormRow>
      {chips.length > 0 && (
        <ul aria-label={isB ? `${text.layers} · B` : text.layers} className={styles.layers}>
          {chips.map(({ layer, passes }) => (
            <li key={layer}>
              <b>{sided ? text.sideLayerN({ side, k: layer + 1 }) : layerN({ k: layer + 1 })}</b> {passes}
            </li>
          ))}
        </ul>
      )}
      {grouping.length > 0 && sum !== planned && (
        <Note tone="wait" className={styles.hint}>
          {text.groupingMismatch({ sum, count })}
        </Note>
      )}
    </>
  );
}

/** The passes of a side by their layers: { layer: 0, passes: "1–3, 5" }. */
function layerChips({ passes }: Pick<FieldSession, 'passes'>, side: Side, prefix = '') {
  const placed = passes.filter((pass) => passSide(pass) === side && pass.layerIdx !== undefined);
  return [...Map.groupBy(placed, ({ layerIdx = 0 }) => layerIdx)]
    .sort(([a], [b]) => a - b)
    .map(([layer, own]) => ({
      layer,
      passes: compressNumbers(
        own.map(({ number }) => number),
        prefix,
      ),
    }));
}
