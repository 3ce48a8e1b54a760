import { weldsByHeat } from '../../../model/inspection/heatWelds.ts';
import { heatKey } from '../../../model/inspection/record/heatKey.ts';
import type { InspectionRecord } from '../../../model/inspection/record/inspection.ts';
import { summaryOf } from '../../../model/inspection/summary.ts';
import { Count } from '../../kit/states/Count.tsx';
import { Note } from '../../kit/states/Note.tsx';
import { RecordSection } from '../../records/page/RecordSection.tsx';
import { useLoaded } from '../../records/store/useLoaded.ts';
import { useWeldLog } from '../../records/weldLogStore.ts';
import { useTexts } from '../../text/texts.ts';
import styles from './OpenRow.module.css';
import { OpenRow } from './OpenRow.tsx';
import { openWeld } from './openRecord.ts';
import { TEXTS } from './texts.ts';

const SHOWN = 60;

/** The welds that are made of an inspected item. Nothing as long as its heat is not known. */
export function HeatUsage({ record }: { record: InspectionRecord }) {
  const { side: sideText, welds: text } = useTexts(TEXTS);
  const loaded = useLoaded(useWeldLog);
  const projects = useWeldLog((state) => state.projects);
  const key = heatKey(record.item.heatNo);
  if (key === '' || !loaded) return null;
  const uses = projects.flatMap((project) => (weldsByHeat(project).get(key) ?? []).map((use) => ({ ...use, project })));
  return (
    <RecordSection title={text.title} tools={<Count>{uses.length}</Count>}>
      {uses.length === 0 && <p className={styles.hint}>{text.none({ heat: record.item.heatNo })}</p>}
      {uses.length > 0 && (
        <div className={styles.rows}>
          {uses.slice(0, SHOWN).map(({ project, weld, side }) => (
            <OpenRow
              key={`${project.id} ${weld.id}`}
              name={weld.weldNo || '—'}
              about={[weld.line, project.name].filter(Boolean).join(' · ')}
              side={sideText({ side })}
              tip={text.open}
              onOpen={() => openWeld(project.id, weld.id)}
            />
          ))}
        </div>
      )}
      {uses.length > SHOWN && <p className={styles.hint}>{text.more({ count: uses.length - SHOWN })}</p>}
      {uses.length > 0 && summaryOf(record).final === 'nok' && <Note tone="bad">{text.nok}</Note>}
    </RecordSection>
  );
}
