/*
 * Works out the heat input of a weld run from what is typed and shows it in metric and inch units.
 * The entries live in useTool; each change renders the tool again, and heatOfRun calculates the
 * result afresh, so no result is stored that could grow stale. While heatOfRun gives nothing, a
 * note asks for the entries in place of the figures.
 */
import { heatOfRun, speedOf } from '#model/calc/heatOfRun.ts';
import { MM_PER_INCH } from '#model/lengths.ts';
import { QW409_1 } from '#model/qualification/asme/clauses.ts';
import { formulaText, fx } from '#model/rounding.ts';
import { K_CITATION } from '#model/wps/processes.ts';
import { CitationBlock } from '#ui/findings/Citations.tsx';
import { Note } from '#ui/kit/states/Note.tsx';
import { StatTiles } from '#ui/kit/states/StatTiles.tsx';
import { useLanguage } from '#ui/text/language.ts';
import { useTexts } from '#ui/text/texts.ts';
import { HowTo } from '../tool/HowTo.tsx';
import { Tool, ToolEntries, ToolResult } from '../tool/Tool.tsx';
import { useTool } from '../tool/useTool.ts';
import { NEW_RUN, RUN_FIELDS } from './heatFields.ts';
import { TEXTS } from './texts.ts';

/**
 * Plain strings serve both languages, and a pair is given where the words differ. With 250 mm in
 * 60 s, v = 250 / 60 · 60 = 250 mm/min; 24 V and 220 A then give 24 · 220 · 60 / (250 · 1000) =
 * 1.267 kJ/mm at k = 1.
 */
const FORMULAS = [
  'Q = k · U · I · 60 / (v · 1000)   [kJ/mm, v mm/dk]',
  { tr: 'v = paso boyu / ark süresi · 60', en: 'v = run length / arc time · 60' },
  {
    tr: 'ASME QW-409.1 / AWS D1.1 6.8.5: k uygulanmaz (k = 1)',
    en: 'ASME QW-409.1 / AWS D1.1 6.8.5: no k factor (k = 1)',
  },
  '1 kJ/mm = 25,4 kJ/in',
];

/**
 * Q includes the factor k and E leaves it out. The inch figures are derived from Q, so they carry
 * k as well: 1.267 kJ/mm becomes 32.2 kJ/in. The speed is shown beside the entries only when it
 * isn't typed there itself.
 */
export function HeatTool() {
  const text = useTexts(TEXTS);
  const language = useLanguage();
  const [run, change] = useTool('vnl.tools.heat', NEW_RUN);
  const heat = heatOfRun(run);
  const number = (value: number, digits: number) => fx(value, digits, language);
  return (
    <Tool
      entries={
        <ToolEntries
          title={text.title}
          record={run}
          fields={RUN_FIELDS}
          onChange={change}
          beside={
            run.mode !== 'speed' && (
              <output>
                v = {number(speedOf(run), 0)} {formulaText('mm/dk', language)}
              </output>
            )
          }
        />
      }
    >
      <ToolResult>
        {heat ? (
          <StatTiles
            stats={[
              {
                label: text.heat,
                value: number(heat.Q, 3),
                unit: 'kJ/mm',
                sub: `k = ${number(heat.k, 2)}`,
                tone: 'main',
              },
              { label: 'kJ/in', value: number(heat.Q * MM_PER_INCH, 1), unit: 'kJ/in' },
              { label: 'J/in', value: number(heat.Q * MM_PER_INCH * 1000, 0), unit: 'J/in' },
              { label: text.energy, value: number(heat.E, 3), unit: 'kJ/mm', sub: 'k = 1' },
            ]}
          />
        ) : (
          <Note tone="wait">{text.missing}</Note>
        )}
        <HowTo formulas={FORMULAS}>
          <CitationBlock plain citation={run.regime === 'ASME' ? QW409_1 : K_CITATION} />
        </HowTo>
      </ToolResult>
    </Tool>
  );
}
