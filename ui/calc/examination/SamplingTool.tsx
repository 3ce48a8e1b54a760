/*
 * Works out how many welds, or how much length, a percentage examination must cover, and how that
 * grows when rejects are found. Both groups of fields edit one record from useTool. The first
 * feeds SampleTiles, which computes the sample; the second lists the steps that foundIn derives
 * from the same entries.
 */
import { SAMPLING_SOURCE, sampleSize } from '#model/calc/examination/sampling.ts';
import { fx } from '#model/rounding.ts';
import { n } from '#model/typedNumber.ts';
import { Note } from '#ui/kit/states/Note.tsx';
import { StatTiles } from '#ui/kit/states/StatTiles.tsx';
import { useLanguage } from '#ui/text/language.ts';
import { useTexts } from '#ui/text/texts.ts';
import { HowTo } from '../tool/HowTo.tsx';
import { Tool, ToolEntries } from '../tool/Tool.tsx';
import { useTool } from '../tool/useTool.ts';
import { foundIn, isLength, NEW_SAMPLE, PERCENT_FIELDS, REJECT_FIELDS, type SampleEntries } from './sampleFields.ts';
import { TEXTS } from './texts.ts';

/**
 * For 37 welds at 10 % the exact 3.7 is rounded up to 4, and 2 rejects in a step call for 4
 * additional joints.
 */
const FORMULAS = [
  {
    tr: 'n = ⌈toplam · oran / 100⌉; ek kaynak = 2 · ret (her adımda)',
    en: 'n = ⌈total · percentage / 100⌉; additional joints = 2 · rejects (each step)',
  },
];

export function SamplingTool() {
  const text = useTexts(TEXTS).sampling;
  const language = useLanguage();
  const [entries, change] = useTool('vnl.tools.sampling', NEW_SAMPLE);
  // The steps, the total of extra joints and the outcome come from one call, so they can't
  // contradict each other. An outcome of 'full' turns the note to the waiting tone.
  const { steps, extraJoints, outcome } = foundIn(entries);
  return (
    <Tool
      entries={
        <ToolEntries title={text.title} record={entries} fields={PERCENT_FIELDS} onChange={change}>
          <SampleTiles entries={entries} />
          <p>{text.random}</p>
        </ToolEntries>
      }
    >
      <ToolEntries title={text.progressive} record={entries} fields={REJECT_FIELDS} onChange={change}>
        <ol>
          {steps.map((step) => (
            <li key={step.text.tr}>
              {step.text[language]}
              {step.rejects !== undefined && text.rejects({ count: step.rejects })}
            </li>
          ))}
        </ol>
        <StatTiles stats={[{ label: text.extra, value: String(extraJoints), unit: text.joints }]} />
        <Note tone={outcome === 'full' ? 'wait' : 'info'}>{text.outcome[outcome]}</Note>
        <HowTo formulas={FORMULAS} sources={[SAMPLING_SOURCE]} />
      </ToolEntries>
    </Tool>
  );
}

/**
 * Receives the entries instead of calling useTool itself, so it shows the same record that the
 * fields above it are editing.
 */
function SampleTiles({ entries }: { entries: SampleEntries }) {
  const text = useTexts(TEXTS).sampling;
  const language = useLanguage();
  // One flag sets the way of counting as well as the label and unit, so metres are never shown as
  // pieces.
  const byLength = isLength(entries);
  // Both the exact and the required amount are shown, as rounding up raises the share really
  // examined: 4 of 37 is 10.8 %, not 10 %.
  const sample = sampleSize(byLength ? 'length' : 'count', n(entries.total), n(entries.pct));
  // Without a sample there are no tiles to fill, so a note takes their place.
  if (!sample) return <Note tone="wait">{text.missing}</Note>;
  return (
    <StatTiles
      stats={[
        {
          label: byLength ? text.length : text.welds,
          value: fx(sample.required, 2, language),
          unit: byLength ? 'm' : text.pieces,
          sub: `${fx(sample.exact, 2, language)} → ${text.roundedUp}`,
          tone: 'main',
        },
        { label: text.actual, value: fx(sample.actualPercent, 1, language), unit: '%' },
      ]}
    />
  );
}
