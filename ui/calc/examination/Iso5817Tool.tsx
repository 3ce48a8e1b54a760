/*
 * Shows the ISO 5817 limits for each imperfection at each quality level, and judges one measured
 * value at the chosen level. The dimensions are parsed once and go both to the table cells and to
 * the verdict. For the verdict the imperfection is found first, then its limit, and only then is
 * the value judged; a gap in that chain leaves the verdict out. The search narrows the table
 * alone.
 */
import { evalLimit, ISO5817_IMPERFECTIONS, ISO5817_SOURCE, LEVELS, noteOf } from '#model/calc/examination/iso5817.ts';
import { judge } from '#model/calc/examination/limit.ts';
import { size } from '#model/inspection/check/numbers.ts';
import { matches } from '#model/search.ts';
import { n } from '#model/typedNumber.ts';
import { useLanguage } from '#ui/text/language.ts';
import { useTexts } from '#ui/text/texts.ts';
import { HowTo } from '../tool/HowTo.tsx';
import { Tool, ToolEntries, ToolResult } from '../tool/Tool.tsx';
import { ToolTable } from '../tool/ToolTable.tsx';
import { useTool } from '../tool/useTool.ts';
import { LimitText } from './LimitText.tsx';
import { LEVEL_FIELDS, NEW_LEVELS } from './levelFields.ts';
import { TEXTS } from './texts.ts';
import { Verdict } from './Verdict.tsx';

/**
 * With made-up figures c = 1, k = 0.1 and a maximum of 5, a dimension of 20 gives 1 + 2 = 3, while
 * 80 would give 9 and is held at 5.
 */
const FORMULAS = [
  {
    tr: 'Sınır h ≤ c + k·boyut, en fazla "maks"; boyut t, b, a veya s',
    en: 'Limit h ≤ c + k·dimension, not exceeding "max"; dimension t, b, a or s',
  },
];
/**
 * The first entry stands for the reference numbers in the table, the second for the limits.
 */
const SOURCES = [
  {
    title: 'ISO 6520-1',
    note: { tr: 'Kusur numaraları ve tanımları.', en: 'Imperfection reference numbers and definitions.' },
  },
  ISO5817_SOURCE,
];

export function Iso5817Tool() {
  const { judgement, levels: text } = useTexts(TEXTS);
  const language = useLanguage();
  const [entries, change] = useTool('vnl.tools.iso5817', NEW_LEVELS);
  // Narrows the stored string to one of LEVELS; anything unknown is taken as C.
  const level = LEVELS.find((one) => one === entries.level) ?? 'C';
  // The keys are the letters used in the formulas, so a limit can pick the dimension it depends
  // on.
  const dimensions = { t: n(entries.t), b: n(entries.b), a: n(entries.a), s: n(entries.s) };
  // Used for the column heads and the verdict alike, so a level is named the same in both.
  const levelName = (one: string) => `${language === 'tr' ? 'Seviye' : 'Level'} ${one}`;

  // There is no fallback to a first imperfection: while `check` matches no reference number,
  // nothing is judged.
  const measured = ISO5817_IMPERFECTIONS.find(({ ref }) => ref === entries.check);
  const h = size(entries.h);
  // Gives undefined or false instead of a limit when no imperfection is chosen or the value can't
  // be read. The test is for NaN and not for falsiness, so a measured 0 is still judged.
  const limit = measured && !Number.isNaN(h) && evalLimit(measured, level, dimensions);
  // Runs only with a limit in hand. Otherwise the falsy value is passed on, and the check before
  // Verdict stops there.
  const outcome = limit && judge(limit, h);
  return (
    <Tool
      tabled
      entries={
        <ToolEntries title={text.title} record={entries} fields={LEVEL_FIELDS} onChange={change}>
          {limit && outcome && (
            <Verdict
              outcome={outcome}
              word={outcome === 'manual' ? text.manual : judgement[outcome]}
              limit={`${levelName(level)}: ${limit.text[language]}`}
            />
          )}
        </ToolEntries>
      }
    >
      <ToolResult>
        <ToolTable
          long
          label={text.title}
          rows={ISO5817_IMPERFECTIONS.filter(({ ref, name }) => matches(entries.filter, ref, name[language]))}
          rowKey={({ ref }) => ref}
          columns={[
            { label: 'ISO 6520-1', width: 96, cell: ({ ref }) => ref },
            {
              label: text.imperfection,
              names: true,
              // The note depends on the imperfection alone, so it stands under the name and isn't
              // repeated for each level.
              cell: (imperfection) => (
                <>
                  {imperfection.name[language]}
                  <small>{noteOf(imperfection)[language]}</small>
                </>
              ),
            },
            ...LEVELS.map((one) => ({
              label: levelName(one),
              width: 152,
              chosen: one === level,
              // Evaluated for the level of its own column, not the chosen one, so the levels can
              // be compared. The chosen level only marks its column.
              cell: (imperfection: (typeof ISO5817_IMPERFECTIONS)[number]) => (
                <LimitText limit={evalLimit(imperfection, one, dimensions)} />
              ),
            })),
          ]}
        />
        <p>{text.stringency}</p>
        <HowTo formulas={FORMULAS} sources={SOURCES} />
      </ToolResult>
    </Tool>
  );
}
