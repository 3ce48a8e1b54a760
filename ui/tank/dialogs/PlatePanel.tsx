/*
 * Shows one plate of the tank in a drawer, lets its code, heat, certificate and material be
 * entered, and lists its seams. What the layout says of the plate comes from the rule model, what
 * was typed comes from the plate's entry, and the first serves as placeholder where the second is
 * empty. Each commit goes through changeTank in the weld log store, and a heat number also reaches
 * the welds on the plate's seams by way of enterHeat. The same rule model is handed on to the seam
 * list, so both parts show one state of the tank.
 */
import { useMemo } from 'react';
import { changed } from '#model/change.ts';
import { exactText } from '#model/rounding.ts';
import { setPlateData } from '#model/tank/links/seamEdits.ts';
import { MAP_STATE_LABEL } from '#model/tank/links/seamStatus.ts';
import { type TankRuleModel, tankRuleModelFor } from '#model/tank/plan/tankRuleModel.ts';
import { plateByKey } from '#model/tank/plates/layoutIndex.ts';
import { plateEntry } from '#model/tank/record/entries.ts';
import type { PlateDataEntry } from '#model/tank/record/seamEntry.ts';
import type { TankView } from '#model/weldlog/tankViews.ts';
import { Field } from '#ui/kit/entry/Field.tsx';
import { Input } from '#ui/kit/entry/Input.tsx';
import type { OptionList } from '#ui/kit/entry/option.ts';
import { Drawer } from '#ui/kit/surfaces/Drawer.tsx';
import { AccessGate } from '#ui/records/access/AccessGate.tsx';
import { CommitInput } from '#ui/records/fields/CommitInput.tsx';
import { useInspection } from '#ui/records/inspectionStore.ts';
import { HeatSection } from '#ui/records/page/HeatSection.tsx';
import { RecordSection } from '#ui/records/page/RecordSection.tsx';
import { useLoaded } from '#ui/records/store/useLoaded.ts';
import { useWeldLog } from '#ui/records/weldLogStore.ts';
import { useLanguage } from '#ui/text/language.ts';
import { useTexts } from '#ui/text/texts.ts';
import { StateSquare } from '../cards/StateSquare.tsx';
import { seamsAlong, statusAlong } from '../cards/seamsAlong.ts';
import { enterHeat } from './enterHeat.ts';
import styles from './PlatePanel.module.css';
import { PLATE } from './texts.ts';

interface PlatePanelProps {
  project: TankView;
  plateKey: string;
  /**
   * Gets the key of the seam that was clicked in the list, not its code.
   */
  onSeam(key: string): void;
  onClose(): void;
}

/** Which plate was built in there, beside the map. */
export function PlatePanel({ project, plateKey, onSeam, onClose }: PlatePanelProps) {
  const text = useTexts(PLATE);
  const language = useLanguage();
  // Called before the early return below, because React needs the same hooks in the same order on
  // every render.
  const heats = useReceivedHeats();
  const { tank } = project;
  const model = tankRuleModelFor(project, tank);
  const plate = plateByKey(model.layout).get(plateKey);
  // The key may name a plate that the layout no longer has, for instance after the tank was
  // changed.
  if (!plate) return null;
  const { code, defaultCode, zone, closure, length, width, thickness, material, custom } = plate;
  const entry = plateEntry(tank, plateKey);

  // Builds on the view that the store hands in, not on the project of this render, so a change
  // made in between is kept. A heat number takes its own way because it changes welds as well;
  // plate and welds then change in one call. The other members touch the plate alone.
  const write = (member: keyof PlateDataEntry, typed: string) =>
    useWeldLog
      .getState()
      .changeTank(project.id, tank.id, (view) =>
        member === 'heatNo'
          ? enterHeat(view, plateKey, typed)
          : changed(view, { tank: setPlateData(view.tank, plateKey, { [member]: typed }) }),
      );
  // The member name picks both the label in PLATE and the value in the entry, so the two must be
  // spelled alike.
  const field = (member: keyof PlateDataEntry, placeholder?: string, suggestions?: OptionList) => (
    <Field label={text[member]}>
      {/* Half a heat number would go to the welds. */}
      <CommitInput
        waits
        size={28}
        value={entry[member] ?? ''}
        placeholder={placeholder}
        suggestions={suggestions}
        onCommit={(typed) => write(member, typed)}
      />
    </Field>
  );
  // The note joins only what is there: "Shell · closure plate" for a closure, plain "Shell"
  // otherwise.
  return (
    <Drawer
      open
      className={styles.drawer}
      title={code}
      note={[text.zones[zone], closure && text.closure].filter(Boolean).join(' · ')}
      closeLabel={text.close}
      onClose={onClose}
    >
      <AccessGate module="tank" className={styles.plate}>
        <RecordSection title={text.plate}>
          <div className={styles.fields}>
            {field('code', defaultCode)}
            <Field label={text.size}>
              <Input
                readOnly
                tabIndex={-1}
                size={28}
                value={`${[length, width, thickness].map((size) => exactText(size, language)).join(' × ')} mm`}
              />
            </Field>
            {field('heatNo', undefined, heats)}
            {field('certNo')}
            {field('material', material)}
          </div>
          {custom && <p className={styles.note}>{text.custom}</p>}
          <p className={styles.note}>{text.heatNote}</p>
        </RecordSection>
        <HeatSection heats={[entry.heatNo ?? '']} />
        <Seams {...{ model, plateKey, onSeam }} />
      </AccessGate>
    </Drawer>
  );
}

/** The heats of the material that was inspected when it came in. */
function useReceivedHeats(): OptionList {
  useLoaded(useInspection);
  const records = useInspection((state) => state.records);
  return useMemo(() => {
    // Heats are trimmed first, so "H-1 " and "H-1" count as one, and records with a blank heat
    // drop out.
    const received = records.flatMap(({ item: { heatNo, description } }) => {
      const heat = heatNo.trim();
      return heat ? [[heat, description || heat] as const] : [];
    });
    // The map leaves one option for each heat: the last description wins, at the place of the
    // first. H-1 "Plate 10", H-2 without description, H-1 "Plate 12" become H-1 "Plate 12" and H-2
    // "H-2".
    return [...new Map(received)].map(([value, label]) => ({ value, label }));
  }, [records]);
}

interface SeamsProps extends Pick<PlatePanelProps, 'plateKey' | 'onSeam'> {
  model: TankRuleModel;
}

function Seams({ model, plateKey, onSeam }: SeamsProps) {
  const text = useTexts(PLATE);
  const language = useLanguage();
  return (
    <RecordSection title={text.seams}>
      <ul className={styles.seams}>
        {seamsAlong(model, plateKey).map((seam) => {
          const { key, code } = seam;
          // Undefined is allowed for here: such a seam reads as pending and shows no weld number.
          const status = statusAlong(model, seam);
          return (
            <li key={key}>
              <button type="button" onClick={() => onSeam(key)}>
                <StateSquare status={status} />
                <b>{code}</b>
                <span>{MAP_STATE_LABEL[status?.state ?? 'pending'][language]}</span>
                <span>{status?.weld?.weldNo}</span>
              </button>
            </li>
          );
        })}
      </ul>
    </RecordSection>
  );
}
