/*
 * Looks up the dimensions of a pipe by its nominal size and schedule, and lists all schedules of
 * that size below. The size is settled first, since it decides which schedules can be offered and
 * which rows the table has. The table is also a way to enter: choosing a row writes its schedule
 * back into the entries, from which the figures above are drawn again.
 */
import { PIPE_SIZES, PIPE_SOURCE, type PipeDimensions, pipeDims, SCHEDULES } from '#model/joints/pipeSizes.ts';
import { MM_PER_INCH } from '#model/lengths.ts';
import { I } from '#model/optionItem.ts';
import { fx, inPercent } from '#model/rounding.ts';
import { Note } from '#ui/kit/states/Note.tsx';
import { StatTiles } from '#ui/kit/states/StatTiles.tsx';
import type { RecordField } from '#ui/records/fields/recordField.ts';
import { useLanguage } from '#ui/text/language.ts';
import { useTexts } from '#ui/text/texts.ts';
import { HowTo } from '../tool/HowTo.tsx';
import { Tool, ToolEntries, ToolResult } from '../tool/Tool.tsx';
import { ToolTable } from '../tool/ToolTable.tsx';
import { useTool } from '../tool/useTool.ts';
import { TEXTS } from './texts.ts';

/**
 * Both members are keys into the pipe tables and not measures, which is why they are compared as
 * text.
 */
const NEW_PIPE = { id: 'pipe', nps: '6', sch: '40' };

/**
 * A size that isn't in the list falls back to the first one. The choice, the figures and the table
 * all go through here, so they agree on the size even then.
 */
const sizeOf = ({ nps }: typeof NEW_PIPE) => PIPE_SIZES.find((size) => size.nps === nps) ?? PIPE_SIZES[0];
/**
 * Keeps the order of SCHEDULES and leaves out those for which this size has no wall.
 */
const schedulesOf = (pipe: typeof NEW_PIPE) => SCHEDULES.filter((schedule) => sizeOf(pipe)?.walls.has(schedule));

// biome-ignore format: a table is read by columns
const FIELDS: readonly RecordField<typeof NEW_PIPE>[] = [
  { kind: 'choice', member: 'nps', label: { tr: 'NPS / DN', en: 'NPS / DN' }, span: 'wide',
    options: PIPE_SIZES.map(({ nps, dn }) => I(nps, `${nps}″ — DN ${dn}`)), value: (pipe) => sizeOf(pipe)?.nps },
  { kind: 'choice', member: 'sch', label: { tr: 'Schedule', en: 'Schedule' }, options: schedulesOf },
];

/**
 * With OD 168.3 mm and t 7.11 mm: ID = 168.3 − 14.22 = 154.08 mm, and m = 0.02466 · 161.19 · 7.11
 * = 28.26 kg/m.
 */
const FORMULAS = ['ID = OD − 2t', 'm = 0,02466 · (OD − t) · t  [kg/m]', 'L = π · OD'];

/** What an inspector accepts of the nominal wall: the mill tolerance is −12.5 %. */
const LEAST_WALL = 0.875;

/**
 * The least wall is shown under the nominal one: 7.11 mm gives 0.875 · 7.11 = 6.22 mm. The 12.5 in
 * that line is written separately from LEAST_WALL, so both must change together. A schedule
 * without dimensions adds no row to the table.
 */
export function PipeTool() {
  const text = useTexts(TEXTS).pipe;
  const language = useLanguage();
  const [entries, change] = useTool('vnl.tools.pipe', NEW_PIPE);
  const nps = sizeOf(entries)?.nps ?? '';
  // The schedule in the entries need not exist for the chosen size; there are then no dimensions,
  // and the note appears in place of the figures. The id of the result is the inside diameter,
  // unlike the id of the entries.
  const pipe = pipeDims(nps, entries.sch);
  const number = (value: number, digits: number) => fx(value, digits, language);
  const inches = (mm: number) => number(mm / MM_PER_INCH, 3);
  return (
    <Tool entries={<ToolEntries title={text.title} record={entries} fields={FIELDS} onChange={change} />}>
      <ToolResult>
        {pipe ? (
          <StatTiles
            stats={[
              {
                label: text.od,
                value: number(pipe.od, 1),
                unit: 'mm',
                sub: `${number(pipe.odInches, 3)} in`,
                tone: 'main',
              },
              {
                label: text.wall,
                value: number(pipe.wall, 2),
                unit: 'mm',
                sub: `${inches(pipe.wall)} in · −${inPercent(number(12.5, 1), language)} → ${number(LEAST_WALL * pipe.wall, 2)} mm`,
                tone: 'main',
              },
              { label: text.id, value: number(pipe.id, 1), unit: 'mm' },
              { label: text.circumference, value: number(pipe.circumference, 0), unit: 'mm' },
              { label: text.mass, value: number(pipe.massPerM, 2), unit: 'kg/m' },
            ]}
          />
        ) : (
          <Note tone="wait">{text.missing}</Note>
        )}
        <HowTo formulas={FORMULAS} sources={[PIPE_SOURCE]} />
      </ToolResult>
      <ToolResult title={text.all({ nps })}>
        <ToolTable<PipeDimensions>
          label={text.all({ nps })}
          rows={schedulesOf(entries).flatMap((schedule) => pipeDims(nps, schedule) ?? [])}
          rowKey={({ schedule }) => schedule}
          chosen={({ schedule }) => schedule === entries.sch}
          onChoose={({ schedule }) => change({ sch: schedule })}
          columns={[
            { label: 'Schedule', names: true, cell: ({ schedule }) => schedule },
            { label: 't (mm)', number: true, cell: ({ wall }) => number(wall, 2) },
            { label: 't (in)', number: true, cell: ({ wall }) => inches(wall) },
            { label: 'ID (mm)', number: true, cell: ({ id }) => number(id, 1) },
            { label: 'kg/m', number: true, cell: ({ massPerM }) => number(massPerM, 2) },
          ]}
        />
      </ToolResult>
    </Tool>
  );
}
