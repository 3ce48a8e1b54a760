/*
 * Takes the heat number of an inspected item, looks it up in each project of the weld log and
 * lists the welds and tank plates found there. The lookup key comes from heatKey, and usesByHeat
 * gives the uses per project; these are flattened into two lists whose entries carry their project
 * along. A click on a row hands the project id and the weld or tank id to openRecord.ts, which
 * switches to the weld log. A warning follows if the heat is in use although the final verdict of
 * the item is NOK.
 */
import { usesByHeat } from '#model/inspection/heatUses.ts';
import { heatKey } from '#model/inspection/record/heatKey.ts';
import type { InspectionRecord } from '#model/inspection/record/inspection.ts';
import { summaryOf } from '#model/inspection/summary.ts';
import type { Language } from '#model/language.ts';
import { numText } from '#model/rounding.ts';
import type { LayoutPlate } from '#model/tank/plates/tankLayout.ts';
import { oneStop } from '#ui/kit/actions/oneStop.ts';
import { Count } from '#ui/kit/states/Count.tsx';
import { Note } from '#ui/kit/states/Note.tsx';
import { RecordSection } from '#ui/records/page/RecordSection.tsx';
import { useLoaded } from '#ui/records/store/useLoaded.ts';
import { useWeldLog } from '#ui/records/weldLogStore.ts';
import { useLanguage } from '#ui/text/language.ts';
import { useTexts } from '#ui/text/texts.ts';
import styles from './OpenRow.module.css';
import { OpenRow } from './OpenRow.tsx';
import { openTankMap, openWeld } from './openRecord.ts';
import { TEXTS } from './texts.ts';

/**
 * The cap holds for welds and plates separately. With 75 welds, 60 rows are drawn and the hint
 * below them says 15 more.
 */
const SHOWN = 60;

const sizeOf = ({ length, width, thickness }: LayoutPlate, language: Language) =>
  [length, width, thickness].map((size) => numText(size, language)).join('×');

/** The welds and tank plates that are made of an inspected item. Nothing as long as its heat is not known. */
export function HeatUsage({ record }: { record: InspectionRecord }) {
  const { side: sideText, welds: text, plates: plateText } = useTexts(TEXTS);
  const language = useLanguage();
  const loaded = useLoaded(useWeldLog);
  const projects = useWeldLog((state) => state.projects);
  const key = heatKey(record.item.heatNo);
  // This return has to stay below the hooks, which React needs in the same order at each render.
  // Without the wait for loading, a heat could be reported as unused before the projects are
  // there.
  if (key === '' || !loaded) return null;
  // A project without this heat gives undefined, and spreading that adds nothing. The defaults of
  // [] in the next two steps then let it add no rows.
  const uses = projects.flatMap((project) => ({ project, ...usesByHeat(project).get(key) }));
  // The project goes along with each use because opening a row and its React key both need the
  // project id.
  const welds = uses.flatMap(({ project, welds = [] }) => welds.map((use) => ({ ...use, project })));
  const plates = uses.flatMap(({ project, plates = [] }) => plates.map((use) => ({ ...use, project })));
  const count = welds.length + plates.length;
  return (
    <RecordSection title={text.title} tools={<Count>{count}</Count>}>
      {count === 0 && <p className={styles.hint}>{text.none({ heat: record.item.heatNo })}</p>}
      {welds.length > 0 && (
        <div ref={oneStop} className={styles.rows}>
          {welds.slice(0, SHOWN).map(({ project, weld, side }) => (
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
      {welds.length > SHOWN && <p className={styles.hint}>{text.more({ count: welds.length - SHOWN })}</p>}
      {plates.length > 0 && (
        <div ref={oneStop} className={styles.rows}>
          {plates.slice(0, SHOWN).map(({ project, tank, plate }) => (
            <OpenRow
              key={`${project.id} ${tank.id} ${plate.key}`}
              name={plate.code}
              about={[`Tank ${tank.tag}`, sizeOf(plate, language), project.name].filter(Boolean).join(' · ')}
              side={plateText.one}
              tip={plateText.open}
              onOpen={() => openTankMap(project.id, tank.id)}
            />
          ))}
        </div>
      )}
      {count > 0 && summaryOf(record).final === 'nok' && <Note tone="bad">{text.nok}</Note>}
    </RecordSection>
  );
}
