// The procedure record and the qualification record of a drawing that the program itself makes.
import { emptyPqrRef, type PqrRefSection } from '#model/wps/emptySections.ts';
import { type FormTemplateId, templateInfo } from '#model/wps/formTemplates.ts';
import {
  type BendRow,
  defaultPqr,
  type ImpactRow,
  newBend,
  newImpact,
  newTensile,
  type PqrRecord,
  type TensileRow,
} from '#model/wps/pqr.ts';
import { defaultWps, newWpsMaterial, type WpsRecord } from '#model/wps/wps.ts';

type Header = WpsRecord['header'];

/** The head of a procedure that nobody has signed yet. */
export const header = (number: string, form: FormTemplateId, given: Partial<Header> = {}): Header => ({
  ...defaultWps().header,
  number,
  revision: '0',
  template: templateInfo(form)?.label ?? '',
  ...given,
});

export const mat = newWpsMaterial;

/** What the procedure says of its qualification. */
export const pqrRef = (given: Partial<PqrRefSection>): PqrRefSection => emptyPqrRef(given);

/** The passed qualification with these values. */
export const pqrOf = (variables: PqrRefSection, given: Partial<PqrRecord>): PqrRecord =>
  defaultPqr({ variables: { ...variables }, result: 'pass', ...given });

/** A passed tensile test; width and thickness in mm, the load in kN. */
export function T(specimen: string, width: string, thickness: string, maxLoad: string, fracture: string): TensileRow {
  const rm = String(Math.round((Number(maxLoad) * 1000) / (Number(width) * Number(thickness))));
  return newTensile({ specimen, width, thickness, maxLoad, rm, fracture, result: 'pass' });
}

/** A passed bend test. */
export const B = (specimen: string, type: string, mandrel: string, note = 'Açık süreksizlik yok'): BendRow =>
  newBend({ specimen, type, mandrel, note, result: 'pass' });

/** A passed impact test; the energies in J. */
export function I(
  specimen: string,
  location: string,
  notch: string,
  temperature: string,
  energies: readonly [number, number, number],
): ImpactRow {
  const [e1, e2, e3] = energies.map(String);
  return newImpact({ specimen, location, notch, temperature, e1, e2, e3, result: 'pass' });
}
