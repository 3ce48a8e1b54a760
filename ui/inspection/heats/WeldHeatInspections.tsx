/*
 * Shows for each heat number typed on a weld which inspections received that material, with their
 * verdicts. Each heat that is not blank is looked up among the inspection records: one without a
 * match becomes a plain row saying so, one with matches becomes a row per inspection that opens
 * it.
 */
import { inspectionsOfHeat } from '#model/inspection/heatUses.ts';
import { summaryOf } from '#model/inspection/summary.ts';
import { useInspection } from '#ui/records/inspectionStore.ts';
import { RecordSection } from '#ui/records/page/RecordSection.tsx';
import { useLoaded } from '#ui/records/store/useLoaded.ts';
import { useTexts } from '#ui/text/texts.ts';
import { Verdict } from '../verdict/Verdict.tsx';
import styles from './OpenRow.module.css';
import { OpenRow } from './OpenRow.tsx';
import { openInspection } from './openRecord.ts';
import { TEXTS } from './texts.ts';

/** How the material of these heats was received. Blank ones keep their place, and say nothing. */
export function WeldHeatInspections({ heats }: { heats: readonly string[] }) {
  const { side: sideText, inspections: text } = useTexts(TEXTS);
  const loaded = useLoaded(useInspection);
  const records = useInspection((state) => state.records);
  // The place is numbered before blanks are dropped, so ['', 'A12'] leaves one row that still
  // reads "Heat no. 2".
  const rows = heats
    .map((typed, place) => ({ heat: typed.trim(), side: sideText({ side: place + 1 }) }))
    .filter(({ heat }) => heat !== '');
  // Nothing is drawn before the store has loaded, as each heat would otherwise claim to have no
  // inspection.
  if (rows.length === 0 || !loaded) return null;
  return (
    <RecordSection title={text.title}>
      <div className={styles.rows}>
        {rows.map(({ heat, side }) => {
          const found = inspectionsOfHeat(records, heat);
          // Without onOpen, OpenRow draws a plain div instead of a button.
          if (found.length === 0) return <OpenRow key={side} name={heat} about={text.none} side={side} />;
          return found.map((one) => (
            <OpenRow
              key={`${side} ${one.id}`}
              name={heat}
              about={[one.no, one.item.description || one.item.material, one.ncrNo].filter(Boolean).join(' · ')}
              tip={text.open}
              onOpen={() => openInspection(one.id)}
            >
              <Verdict verdict={summaryOf(one).final} />
            </OpenRow>
          ));
        })}
      </div>
    </RecordSection>
  );
}
