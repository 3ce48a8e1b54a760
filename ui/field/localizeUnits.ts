import { isInch, type Units } from '#model/lengths.ts';
import { tempLabel } from '#model/temperatures.ts';
import { wpsUnitLabel } from '#model/wps/wpsRowTable.ts';

/** The labels of columns or fields with the units of a test. */
export function localizeUnits<Labels extends Readonly<Record<string, string>>>(labels: Labels, units: Units): Labels {
  if (!isInch(units)) return labels;
  const entries = Object.entries(labels).map(([key, label]) => [key, tempLabel(wpsUnitLabel(label, units), units)]);
  return Object.fromEntries(entries) as Labels;
}
