// Inspections by every standard in turn. Every second one is filled in to the end, as its inputs allow.
import type { CheckDef, InputDef, Values } from '#model/inspection/check/standardDef.ts';
import { defaultContext } from '#model/inspection/record/context.ts';
import { type CheckEntry, emptyRecord, type InspectionRecord } from '#model/inspection/record/inspection.ts';
import { STANDARDS } from '#model/inspection/registry.ts';

const typed = ({ kind, options = [], def }: InputDef, seed: number): string =>
  kind === 'select' ? (def ?? options[seed % options.length]?.id ?? '') : `${(seed % 40) + 1},${seed % 10}`;

const entered = (inputs: readonly InputDef[], seed: number): Values =>
  Object.fromEntries(inputs.map((input, place) => [input.id, typed(input, seed + place)]));

function checked({ id, inputs, multi }: CheckDef, seed: number): CheckEntry {
  const note = seed % 9 === 0 ? { note: 'Fotoğraf 12, sol üst kenar' } : {};
  const values = entered(inputs, seed);
  return { checkId: id, values, manual: 'ok', ...(multi && { items: [values, entered(inputs, seed + 7)] }), ...note };
}

export const generatedInspections = (count: number): InspectionRecord[] =>
  Array.from({ length: count }, (_, place) => {
    const standard = STANDARDS[place % STANDARDS.length];
    if (!standard) throw new Error('There is no standard.');
    const { id, families, context, checks } = standard;
    const isFilled = place % 2 === 0;
    return emptyRecord({
      id: `mi_${place}`,
      no: `MM-2025-${String(place + 1).padStart(4, '0')}`,
      date: '2025-03-15',
      mainProject: 'Aliağa Rafineri',
      family: families[0] ?? 'flange',
      standardId: id,
      context: isFilled ? { ...entered(context, place), ...defaultContext(standard) } : defaultContext(standard),
      item: {
        description: `WN RF flanş 6" Class 300 · ${place}`,
        tag: `FL-${place}`,
        material: 'ASTM A105N',
        heatNo: `H-${place % 700}`,
        mtcNo: `C-${place}`,
        mtcType: '3.1',
        supplier: 'Örnek Flanş A.Ş.',
        poNo: `PO-${place % 90}`,
        qty: '40',
      },
      inspector: 'Ayşe Yılmaz',
      checks: isFilled ? checks.map((check, at) => checked(check, place + at)) : [],
    });
  });
