/*
 * Converts one hardness reading to the other scales and to an approximate tensile strength. The
 * record from useTool holds the reading as typed, and FIELDS edits it. Each render parses it anew
 * and hands it to convertHardness, so nothing derived is stored. A result fills the tiles; without
 * one a note says that the value lies outside the table.
 */
import { convertHardness, HARDNESS_SCALES, HARDNESS_SOURCE, type HardnessScale } from '#model/calc/convert/hardness.ts';
import { fx } from '#model/rounding.ts';
import { n } from '#model/typedNumber.ts';
import { Note } from '#ui/kit/states/Note.tsx';
import { StatTiles } from '#ui/kit/states/StatTiles.tsx';
import type { RecordField } from '#ui/records/fields/recordField.ts';
import { useLanguage } from '#ui/text/language.ts';
import { useTexts } from '#ui/text/texts.ts';
import { HowTo } from '../tool/HowTo.tsx';
import { Tool, ToolEntries, ToolResult } from '../tool/Tool.tsx';
import { useTool } from '../tool/useTool.ts';
import { TEXTS } from './texts.ts';

/**
 * The value stays text, so a half-typed number survives until n parses it on render.
 */
const NEW_HARDNESS = { id: 'hardness', scale: 'HV', value: '248' };

const FIELDS: readonly RecordField<typeof NEW_HARDNESS>[] = [
  {
    kind: 'choice',
    member: 'scale',
    label: { tr: 'Ölçek', en: 'Scale' },
    span: 'full',
    joined: true,
    options: HARDNESS_SCALES,
  },
  {
    kind: 'measured',
    member: 'value',
    label: { tr: 'Ölçülen değer', en: 'Measured value' },
    // The unit beside the box is the chosen scale itself, so it changes with the choice above.
    unit: ({ scale }) => scale,
  },
];

const FORMULAS = [
  {
    tr: 'Tablo satırları arasında HV üzerinden doğrusal enterpolasyon',
    en: 'Linear interpolation between table rows via HV',
  },
  'Rm ≈ 3,3 · HV',
];

/**
 * Rockwell numbers are coarser than Vickers ones, so a tenth still tells neighbouring results
 * apart. The Record type makes a newly added scale fail to compile until it has an entry here.
 */
const DECIMALS: Readonly<Record<HardnessScale, number>> = { HV: 0, HBW: 0, HRC: 1, HRB: 1 };

export function HardnessTool() {
  const text = useTexts(TEXTS).hardness;
  const language = useLanguage();
  const [entries, change] = useTool('vnl.tools.hardness', NEW_HARDNESS);
  // The stored scale is a plain string. Looking it up narrows it to a HardnessScale, and an
  // unknown one falls back to HV.
  const scale = HARDNESS_SCALES.find((one) => one === entries.scale) ?? 'HV';
  // The result may lack single scales: such a tile gets NaN to format, and the rest still show.
  // The tile of the entered scale is left without the main tone, as it only repeats the input.
  const hardness = convertHardness(scale, n(entries.value));
  return (
    <Tool
      entries={
        <ToolEntries title={text.title} record={entries} fields={FIELDS} onChange={change}>
          <p>{text.limits}</p>
        </ToolEntries>
      }
    >
      <ToolResult>
        {hardness ? (
          <StatTiles
            stats={[
              ...HARDNESS_SCALES.map((one) => ({
                label: one,
                value: fx(hardness[one] ?? Number.NaN, DECIMALS[one], language),
                ...(one !== scale && { tone: 'main' as const }),
              })),
              { label: text.strength, value: fx(hardness.rm, 0, language), unit: 'MPa' },
            ]}
          />
        ) : (
          <Note tone="wait">{text.outside}</Note>
        )}
        <HowTo formulas={FORMULAS} sources={[HARDNESS_SOURCE]} />
      </ToolResult>
    </Tool>
  );
}
