/*
 * Calculates three carbon equivalents of a steel from one typed analysis and shows them side by
 * side. The analysis is read as a whole by toComp before a formula is applied: one value that
 * can't be read holds back all three results. A result outside the validity of its formula is
 * still shown, but in a waiting tone and with its notes.
 */
import { CE_CITATIONS, carbonEquivalent } from '#model/calc/steel/carbonEquivalent.ts';
import { fx } from '#model/rounding.ts';
import { CitationList } from '#ui/findings/Citations.tsx';
import { Note } from '#ui/kit/states/Note.tsx';
import { StatTiles } from '#ui/kit/states/StatTiles.tsx';
import { useLanguage } from '#ui/text/language.ts';
import { useTexts } from '#ui/text/texts.ts';
import { HowTo } from '../tool/HowTo.tsx';
import { Tool, ToolEntries, ToolResult } from '../tool/Tool.tsx';
import { useTool } from '../tool/useTool.ts';
import { compositionFields, EMPTY, toComp } from './compositionFields.ts';
import { TEXTS } from './texts.ts';

/**
 * EMPTY is not blank: it starts with C, Mn and Si filled in.
 */
const NEW_STEEL = { id: 'carbon', comp: EMPTY };
/**
 * Made once outside the component, as the fields don't depend on a render; without an argument
 * they are shown at all times.
 */
const FIELDS = compositionFields<typeof NEW_STEEL>();
/**
 * The order here is that of the tiles and of the citations. The names are kept as literals because
 * they also serve as keys of CE_CITATIONS.
 */
const FORMULA_NAMES = ['CEV', 'Pcm', 'CET'] as const;
/**
 * For 0.18 C, 1.4 Mn and 0.3 Si: CEV = 0.18 + 0.233 = 0.413, Pcm = 0.18 + 0.01 + 0.07 = 0.26, CET
 * = 0.18 + 0.14 = 0.32.
 */
const FORMULAS = [
  'CEV = C + Mn/6 + (Cr+Mo+V)/5 + (Ni+Cu)/15',
  'Pcm = C + Si/30 + (Mn+Cu+Cr)/20 + Ni/60 + Mo/15 + V/10 + 5B',
  'CET = C + (Mn+Mo)/10 + (Cr+Cu)/20 + Ni/40',
];

export function CarbonTool() {
  const text = useTexts(TEXTS).carbon;
  const language = useLanguage();
  const [steel, change] = useTool('vnl.tools.carbon', NEW_STEEL);
  const composition = toComp(steel.comp);
  // An unreadable analysis passes through as undefined and leads to the note. One with all fields
  // blank is an empty object, which counts as present and is calculated.
  const results = composition && FORMULA_NAMES.map((formula) => carbonEquivalent(formula, composition));
  return (
    <Tool
      entries={
        <ToolEntries title={text.title} record={steel} fields={FIELDS} onChange={change}>
          <p>{text.certificate}</p>
        </ToolEntries>
      }
    >
      <ToolResult title={text.result}>
        {results ? (
          <>
            <StatTiles
              stats={results.map(({ formula, value, applicable }) => ({
                label: formula,
                value: fx(value, 3, language),
                sub: applicable ? text.valid : text.notValid,
                tone: applicable ? 'main' : 'wait',
              }))}
            />
            {results.flatMap(({ notes }) =>
              notes.map((note) => (
                <Note key={note.tr} tone="wait">
                  {note[language]}
                </Note>
              )),
            )}
          </>
        ) : (
          <Note tone="wait">{text.unread}</Note>
        )}
        <p>{text.guide}</p>
        <HowTo formulas={FORMULAS}>
          <CitationList citations={FORMULA_NAMES.map((formula) => CE_CITATIONS[formula])} />
        </HowTo>
      </ToolResult>
    </Tool>
  );
}
