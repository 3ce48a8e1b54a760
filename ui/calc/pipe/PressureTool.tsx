/*
 * Calculates the least test pressure that a code asks for at a given design pressure. The chosen
 * code steers the whole tool: it sets the label of the pressure, whether the allowable stresses
 * are asked for, and the formula and source that are quoted. The typed texts become numbers only
 * on the way into testPressure, and its result is shown with the notes that come with it.
 */
import { PRESSURE_CODES, pressureCode, testPressure } from '#model/calc/testPressure.ts';
import { I } from '#model/optionItem.ts';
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
 * The two stresses start empty, which stands for a ratio of 1. Both are in MPa whatever unit is
 * chosen for the pressure, as only their ratio counts.
 */
const NEW_TEST = {
  id: 'pressure',
  code: 'B31.3-hydro',
  /** The design pressure. */
  p: '10',
  unit: 'bar',
  /** The allowable stresses at test and at design temperature, in MPa. */
  st: '',
  sd: '',
};
type TestEntries = typeof NEW_TEST;

/**
 * Codes marked stressless have no use for the two stresses, so their fields are hidden.
 */
const hasStresses = ({ code }: TestEntries) => !pressureCode(code).stressless;
/**
 * Goes by the id of the code that was found and not by the stored text, as the choice does, so the
 * label fits the code that is calculated with.
 */
const pressureLabel = ({ code }: TestEntries) =>
  pressureCode(code).id.startsWith('VIII')
    ? { tr: 'MAWP', en: 'MAWP' }
    : { tr: 'Tasarım basıncı', en: 'Design pressure' };

// biome-ignore format: a table is read by columns
const FIELDS: readonly RecordField<TestEntries>[] = [
  { kind: 'choice',   member: 'code', label: { tr: 'Kod / test', en: 'Code / test' }, span: 'full',
    options: PRESSURE_CODES.map(({ id, label }) => I(id, label.tr, label.en)), value: ({ code }) => pressureCode(code).id },
  { kind: 'measured', member: 'p',    label: pressureLabel, unit: ({ unit }) => unit, span: 'wide' },
  { kind: 'choice',   member: 'unit', label: { tr: 'Birim', en: 'Unit' }, options: ['bar', 'MPa', 'psi', 'kPa'] },
  { kind: 'measured', member: 'st',   label: { tr: 'İzin v. gerilme, test sıc.', en: 'Allowable stress, test temp.' }, unit: 'MPa', span: 'wide', shown: hasStresses },
  { kind: 'measured', member: 'sd',   label: { tr: 'İzin v. gerilme, tasarım sıc.', en: 'Allowable stress, design temp.' }, unit: 'MPa', span: 'wide', shown: hasStresses },
];

/**
 * The unit is only a label: testPressure isn't told of it, and the result carries the unit of the
 * entry. Changing bar to psi therefore leaves the figures as they are and converts nothing.
 */
export function PressureTool() {
  const text = useTexts(TEXTS).pressure;
  const language = useLanguage();
  const [entries, change] = useTool('vnl.tools.pressure', NEW_TEST);
  const code = pressureCode(entries.code);
  // The stress at test temperature goes before the one at design temperature; exchanging them
  // would change the ratio.
  const result = testPressure(code, n(entries.p), n(entries.st), n(entries.sd));
  const number = (value: number, digits: number) => fx(value, digits, language);
  return (
    <Tool
      entries={
        <ToolEntries title={text.title} record={entries} fields={FIELDS} onChange={change}>
          <p>{text.stresses}</p>
        </ToolEntries>
      }
    >
      <ToolResult>
        {result ? (
          <>
            <StatTiles
              stats={[
                {
                  label: text.test,
                  value: number(result.test, 2),
                  unit: entries.unit,
                  sub: code.formula,
                  tone: 'main',
                },
                { label: text.factor, value: number(result.factor, 2) },
                { label: text.ratio, value: number(result.ratio, 3) },
              ]}
            />
            {result.notes.map((note) => (
              <Note key={note.tr}>{note[language]}</Note>
            ))}
            <HowTo formulas={[code.formula]} sources={[code.source]} />
          </>
        ) : (
          <Note tone="wait">{text.missing}</Note>
        )}
      </ToolResult>
    </Tool>
  );
}
