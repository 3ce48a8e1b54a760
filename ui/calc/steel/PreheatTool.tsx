/*
 * Finds the least preheat temperature of a steel by one of two methods: from CET, thickness,
 * hydrogen and heat input, or from the AWS category and thickness. Both share one set of entries,
 * and the chosen method decides which component reads its part of them. Each of these turns the
 * typed texts into numbers, asks its model function and shows either the temperature with its
 * citation or a note.
 */
import { cetPreheat, HYDROGEN_SCALES } from '#model/calc/steel/cetPreheat.ts';
import { fx } from '#model/rounding.ts';
import { n } from '#model/typedNumber.ts';
import { awsPreheat } from '#model/wpsrules/aws/preheat.ts';
import { CitationBlock } from '#ui/findings/Citations.tsx';
import { Note } from '#ui/kit/states/Note.tsx';
import { StatTiles } from '#ui/kit/states/StatTiles.tsx';
import { useLanguage } from '#ui/text/language.ts';
import { useTexts } from '#ui/text/texts.ts';
import { HowTo } from '../tool/HowTo.tsx';
import { Tool, ToolEntries, ToolResult } from '../tool/Tool.tsx';
import { useTool } from '../tool/useTool.ts';
import { toComp } from './compositionFields.ts';
import { NEW_PREHEAT, PREHEAT_FIELDS, type PreheatEntries } from './preheatFields.ts';
import { TEXTS } from './texts.ts';

/**
 * With CET 0.32, d 20 mm, HD 10 and Q 1 kJ/mm: 223.0 + 82.6 + 138.8 − 15.0 − 328 = 101 °C.
 */
const FORMULAS = [
  'Tp = 697·CET + 160·tanh(d/35) + 62·HD^0,35 + (53·CET − 32)·Q − 328  [°C]',
  {
    tr: 'Geçerlilik: CET 0,20–0,50 · d 10–90 mm · HD 1–20 ml/100 g · Q 0,5–4,0 kJ/mm',
    en: 'Validity: CET 0.20–0.50 · d 10–90 mm · HD 1–20 ml/100 g · Q 0.5–4.0 kJ/mm',
  },
  {
    tr: 'Yöntem A (CEV) standarttaki grafiklerle okunur; burada hesaplanmaz.',
    en: 'Method A (CEV) is read from the graphs in the standard; not calculated here.',
  },
];

export function PreheatTool() {
  const text = useTexts(TEXTS).preheat;
  const [entries, change] = useTool('vnl.tools.preheat', NEW_PREHEAT);
  // The name needs its capital letter, or JSX would take it for an HTML tag. Any method other than
  // 'AWS' goes to EnResult.
  const Result = entries.method === 'AWS' ? AwsResult : EnResult;
  return (
    <Tool entries={<ToolEntries title={text.title} record={entries} fields={PREHEAT_FIELDS} onChange={change} />}>
      <ToolResult>
        <Result entries={entries} />
      </ToolResult>
    </Tool>
  );
}

/**
 * A temperature outside the range of the formula keeps its tile, in a waiting tone and with the
 * warnings below. The tile shows display, while the remark that no preheat is needed depends on tp
 * being below zero.
 */
function EnResult({ entries }: { entries: PreheatEntries }) {
  const text = useTexts(TEXTS).preheat;
  const language = useLanguage();
  const { cetMode, cet, comp, d, hd, q } = entries;
  // Either the analysis or the typed CET is passed, never both, so a value left over from the
  // other mode has no influence. An analysis that can't be read arrives as undefined. A hydrogen
  // scale that isn't in the list counts as 10.
  const preheat = cetPreheat({
    ...(cetMode === 'comp' ? { composition: toComp(comp) } : { cet: n(cet) }),
    thickness: n(d),
    hydrogen: HYDROGEN_SCALES.find(({ id }) => id === hd)?.HD ?? 10,
    heatInput: n(q),
  });
  if (!preheat) return <Note tone="wait">{text.missing}</Note>;
  return (
    <>
      <StatTiles
        stats={[
          {
            label: text.least,
            value: fx(preheat.display, 0, language),
            unit: '°C',
            sub: preheat.tp < 0 && text.none,
            tone: preheat.inRange ? 'main' : 'wait',
          },
          { label: 'CET', value: fx(preheat.cet, 3, language) },
        ]}
      />
      {preheat.warnings.map((warning) => (
        <Note key={warning.tr} tone="wait">
          {warning[language]}
        </Note>
      ))}
      <HowTo formulas={FORMULAS}>
        <CitationBlock citation={preheat.citation} />
      </HowTo>
    </>
  );
}

/**
 * Both temperatures come from awsPreheat, so the °F figure isn't converted from the °C one here.
 * The row is the text of the table line that applied, and the citation is a function, called only
 * once there is a result.
 */
function AwsResult({ entries }: { entries: PreheatEntries }) {
  const text = useTexts(TEXTS).preheat;
  const language = useLanguage();
  const preheat = awsPreheat(entries.cat, n(entries.thick));
  if (!preheat) return <Note tone="wait">{text.tooThin}</Note>;
  const { minC, minF, row, citation } = preheat;
  return (
    <>
      <StatTiles
        stats={[{ label: text.leastAws, value: fx(minC, 0, language), unit: '°C', sub: `${minF} °F`, tone: 'main' }]}
      />
      <p>{row[language]}</p>
      <HowTo>
        <CitationBlock citation={citation()} />
      </HowTo>
    </>
  );
}
