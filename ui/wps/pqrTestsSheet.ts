import type { Language } from '#model/language.ts';
import type { SheetModel } from '#model/workbook.ts';
import type { PqrRecord, TestResult } from '#model/wps/pqr.ts';
import { formatNum, hardnessMax, impactAverage, tensileArea, tensileRm } from '#model/wps/pqrResults.ts';

const RESULT = {
  pass: { tr: 'Uygun', en: 'Acceptable' },
  fail: { tr: 'Uygun değil', en: 'Not acceptable' },
};

/** The results of a qualification test: three values each, told apart by the kind of the test. */
export function pqrTestsSheet(pqr: PqrRecord, lang: Language): SheetModel<Record<string, string>> {
  const { tensile, bend, impact, hardness, ndt, macro, fillet } = pqr;
  const line = (type: string, specimen: string, [a = '', b = '', c = '']: string[], result: TestResult) => ({
    type: type.trim(),
    specimen: specimen.trim(),
    a,
    b,
    c,
    result: result ? RESULT[result][lang] : '',
  });
  const rows = [
    ...tensile.map((row) => {
      const [area, rm] = [formatNum(tensileArea(row), 1), formatNum(tensileRm(row), 0)];
      return line('Tensile', row.specimen, [`A=${area} mm²`, `Rm=${rm} MPa`, row.fracture], row.result);
    }),
    ...bend.map(({ type, specimen, mandrel, angle, note, result }) =>
      line(`Bend ${type}`, specimen, [mandrel, `${angle}°`, note], result),
    ),
    ...impact.map((row) => {
      const { specimen, location, temperature, e1, e2, e3, result } = row;
      const average = `avg ${formatNum(impactAverage(row), 1)} J`;
      return line(
        'Impact',
        `${specimen} ${location}`,
        [`${temperature} °C`, [e1, e2, e3].join(' / '), average],
        result,
      );
    }),
    ...hardness.map(({ location, values, result }) =>
      line('Hardness HV', location, [values, `max ${formatNum(hardnessMax(values), 0)}`], result),
    ),
    ...ndt.map(({ method, report, result }) => line(`NDT ${method}`, report, [], result)),
  ];
  if (macro.result || macro.note) rows.push(line('Macro', '', [macro.note], macro.result));
  if (fillet.result || fillet.size || fillet.fracture)
    rows.push(line('Fillet weld', '', [fillet.size, fillet.fracture, fillet.macro], fillet.result));
  return {
    name: { tr: 'PQR test sonuçları', en: 'PQR test results' }[lang],
    columns: [
      { key: 'type', header: 'Test' },
      { key: 'specimen', header: { tr: 'Numune', en: 'Specimen' }[lang] },
      { key: 'a', header: { tr: 'Değer 1', en: 'Value 1' }[lang] },
      { key: 'b', header: { tr: 'Değer 2', en: 'Value 2' }[lang] },
      { key: 'c', header: { tr: 'Değer 3', en: 'Value 3' }[lang] },
      { key: 'result', header: { tr: 'Sonuç', en: 'Result' }[lang] },
    ],
    rows,
  };
}
