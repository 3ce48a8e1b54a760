/*
 * Shows three converters side by side: between the units of a quantity, from fractional inches to
 * mm, and between throat and leg of a fillet weld. All three edit one record from useTool, which
 * holds only text as typed. Each render parses that text, converts it and formats the results in
 * the current language.
 */
import { filletLegFromThroat, filletThroatFromLeg } from '#model/calc/convert/filletSize.ts';
import { mmToFraction, parseFraction } from '#model/calc/convert/inchFraction.ts';
import { convertUnit, unitGroup } from '#model/calc/convert/units.ts';
import { MM_PER_INCH } from '#model/lengths.ts';
import { formulaText, fx } from '#model/rounding.ts';
import { n } from '#model/typedNumber.ts';
import { useLanguage } from '#ui/text/language.ts';
import { useTexts } from '#ui/text/texts.ts';
import { HowTo } from '../tool/HowTo.tsx';
import { Tool, ToolEntries } from '../tool/Tool.tsx';
import { ToolTable } from '../tool/ToolTable.tsx';
import { useTool } from '../tool/useTool.ts';
import { TEXTS } from './texts.ts';
import styles from './UnitsTool.module.css';
import { FILLET_FIELDS, INCH_FIELDS, NEW_UNITS, UNIT_FIELDS, unitOf } from './unitFields.ts';

/**
 * For an entry of 5 this gives z = 5·√2 ≈ 7.07 and a = 5/√2 ≈ 3.54.
 */
const FILLET_RULE = {
  tr: 'Eşit bacaklı 90° köşe: z = a·√2, a = z/√2 (ISO 2553 a/z gösterimi)',
  en: 'Equal-leg 90° fillet: z = a·√2, a = z/√2 (ISO 2553 a/z notation)',
};

export function UnitsTool() {
  const text = useTexts(TEXTS);
  const language = useLanguage();
  const [entries, change] = useTool('vnl.tools.units', NEW_UNITS);
  // Spread into each ToolEntries, so the three groups share one stored record. They don't disturb
  // each other because their fields write different members.
  const record = { record: entries, onChange: change };
  const number = (value: number, digits: number) => fx(value, digits, language);

  const value = n(entries.value);
  // The same lookup feeds the unit choice, so the conversion and the marked row agree with what
  // the choice shows.
  const from = unitOf(entries);
  // Lists each unit of the group, the source unit included. From 12.7 mm the inch row comes to
  // 0.5. The results are already text here, so that the fraction can join them as one more row.
  const rows = unitGroup(entries.group).units.map((unit) => ({
    id: unit.id,
    label: formulaText(unit.label, language),
    shown: number(convertUnit(value, from, unit), 4),
  }));
  // Added only for a readable value in mm, since mmToFraction works from mm: 12.7 gives half an
  // inch. The push is harmless to the unit table because map has just made this array.
  if (from.id === 'mm' && !Number.isNaN(value))
    rows.push({ id: 'fraction', label: text.units.fraction, shown: mmToFraction(value) });

  // One number is read both ways, as a throat and as a leg, so there is no direction to choose.
  const size = n(entries.a);
  return (
    <Tool
      entries={
        <ToolEntries title={text.units.title} fields={UNIT_FIELDS} {...record}>
          <ToolTable
            label={text.units.title}
            rows={rows}
            rowKey={({ id }) => id}
            chosen={({ id }) => id === from.id}
            columns={[
              { label: '', names: true, cell: ({ label }) => label },
              { label: '', number: true, cell: ({ shown }) => shown },
            ]}
          />
        </ToolEntries>
      }
    >
      <ToolEntries
        title={text.inches}
        fields={INCH_FIELDS}
        {...record}
        beside={
          <output className={styles.line}>
            <b>{withUnit(number(parseFraction(entries.frac) * MM_PER_INCH, 2))}</b>
          </output>
        }
      />
      <ToolEntries
        title={text.fillet}
        fields={FILLET_FIELDS}
        {...record}
        beside={
          <output className={styles.line}>
            a = {number(size, 2)} → z = {number(filletLegFromThroat(size), 2)} mm · z = {number(size, 2)} → a ={' '}
            {number(filletThroatFromLeg(size), 2)} mm
          </output>
        }
      >
        <HowTo formulas={[FILLET_RULE]} />
      </ToolEntries>
    </Tool>
  );
}

/**
 * A lone dash stays without a unit, whereas 1 1/2 in reads 38.1 mm with its decimals. Being a
 * const below the component is no problem, as it is called only on render, after the module has
 * loaded.
 */
const withUnit = (shown: string) => (shown === '—' ? shown : `${shown} mm`);
