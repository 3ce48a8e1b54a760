import { changed } from '../../model/change.ts';
import { isDay } from '../../model/days.ts';
import type { FieldHeader, FieldSession } from '../../model/field/fieldSession.ts';
import { tempFromInput, tempToInput } from '../../model/temperatures.ts';
import type { Regime } from '../../model/wps/wps.ts';
import { QualificationFields } from '../findings/QualificationFields.tsx';
import { FormCell } from '../kit/forms/FormCell.tsx';
import { FormRow } from '../kit/forms/FormRow.tsx';
import { FormSection } from '../kit/forms/FormSection.tsx';
import { useField } from '../records/fieldStore.ts';
import { CommitInput } from '../records/fields/CommitInput.tsx';
import { DayInput } from '../records/fields/DayInput.tsx';
import { useTexts } from '../text/texts.ts';
import { localizeUnits } from './localizeUnits.ts';
import { SHEET_TEXTS } from './sheetTexts.ts';

type Key = keyof FieldHeader;

/** In the order in which they are read, with their widths in px on a sheet of 1412. */
const ROWS: readonly Partial<Record<Key, number>>[] = [
  { pqrNo: 170, wpsNo: 170, welder: 200, project: 220 },
  { material: 200, group: 130, thicknessMm: 110, diameter: 110 },
  { jointType: 120, position: 110, preheatMin: 130, interpassMax: 170, date: 130 },
];
/** In the order in which they are read. */
export const HEADER_KEYS = ROWS.flatMap((row) => Object.keys(row) as Key[]);

export const TEMPERATURES: readonly Key[] = ['preheatMin', 'interpassMax'];
const JOINT_TYPES = ['BW', 'FW', 'BW+FW', 'T-BW'];
const ISO_POSITIONS = ['PA', 'PB', 'PC', 'PD', 'PE', 'PF', 'PG', 'PH', 'PJ', 'H-L045', 'J-L045'];
const TEST_POSITIONS = ['1G', '2G', '3G', '4G', '5G', '6G', '1F', '2F', '3F', '4F'];

function suggestionsFor(key: Key, standard: Regime): readonly string[] | undefined {
  if (key === 'jointType') return JOINT_TYPES;
  if (key === 'position') return standard === 'ISO' ? ISO_POSITIONS : TEST_POSITIONS;
  return undefined;
}

/** What is welded, by whom, and under which conditions. */
export function HeaderCard({ session }: { session: FieldSession }) {
  const { id, standard, units, header, qualification } = session;
  const text = useTexts(SHEET_TEXTS);
  const labels = localizeUnits(text.header, units);
  const { update, replace } = useField.getState();
  const take = (key: Key, value: string) =>
    replace(id, (now) => changed(now, { header: changed(now.header, { [key]: value }) }));

  function entry(key: Key) {
    const value = header[key];
    if (key === 'date' && (value === '' || isDay(value)))
      return <DayInput value={value} onCommit={(day) => take(key, day)} />;
    const isTemperature = TEMPERATURES.includes(key);
    return (
      <CommitInput
        value={isTemperature ? tempToInput(value, units) : value}
        suggestions={suggestionsFor(key, standard)}
        onCommit={(typed) => take(key, isTemperature ? tempFromInput(typed, units) : typed)}
      />
    );
  }
  return (
    <FormSection title={text.headerCard} width={850}>
      {ROWS.map((row) => (
        <FormRow key={Object.keys(row).join()}>
          {Object.entries(row).map(([key, width]) => (
            <FormCell key={key} label={labels[key as Key]} width={width}>
              {entry(key as Key)}
            </FormCell>
          ))}
        </FormRow>
      ))}
      <QualificationFields
        value={qualification}
        regime={standard}
        onChange={(next) => update(id, { qualification: Object.keys(next).length > 0 ? next : undefined })}
      />
    </FormSection>
  );
}
