// One drawing of the example is a record: what it is called, how it is drawn, its procedure and its qualification.
import { createDocument, type DrawingDocument, type DrawingView } from '#model/drawing/document.ts';
import { makeWeldSymbol } from '#model/drawing/objects.ts';
import { deepCopy } from '#model/edit/copies.ts';
import type { Vec } from '#model/geometry/geometry.ts';
import type { Units } from '#model/lengths.ts';
import type { SymbolStandard, WeldSide, WeldSymbol } from '#model/symbol/weldSymbol.ts';
import { fitViews } from '#model/templates/builtin/fitViews.ts';
import type { Procedure } from '#model/templates/builtin/jointTemplate.ts';
import { fillRows, type PassPlace, type RowValues } from '#model/templates/builtin/passValues.ts';
import { addLoose, type edgeAnchor } from '#model/templates/builtin/place.ts';
import { header, pqrOf, pqrRef } from '#model/templates/builtin/procedure.ts';
import type { PqrRefSection } from '#model/wps/emptySections.ts';
import { templateInfo } from '#model/wps/formTemplates.ts';
import type { PqrRecord } from '#model/wps/pqr.ts';
import { normalizeWps } from '#model/wps/wps.ts';
import { dayRel, demoId, stampOf } from '../calendar.ts';
import type { DemoDrawing } from '../dataset.ts';
import { DEMO_BODY, DEMO_LAB, DEMO_MAIN_PROJECT, DEMO_PERSON } from '../firm.ts';
import { DEMO_DRAWING_KEYS, DEMO_WPS, type DemoDrawingKey, fileOf } from '../procedures.ts';

/** All days count from the day of the example. */
export interface DemoJoint extends Pick<DemoDrawing, 'grouping' | 'groupingB' | 'shared'> {
  key: DemoDrawingKey;
  name: string;
  standard: SymbolStandard;
  units: Units;
  tags: readonly string[];
  created: number;
  changed: number;
  /** How deep the 3D view shows the joint (mm), if not as deep as usual. */
  depth?: number;
  /** The least size of the views (mm). */
  view: DrawingView;
  /** Parts, dimensions, passes, symbols and texts. */
  draw(doc: DrawingDocument, joint: DemoJoint): void;
  procedure: Omit<Procedure, 'number' | 'rows'> & { date: number; revision?: string };
  rowOf(place: PassPlace): RowValues;
  qualification?: Qualification;
}

interface Qualification {
  date: number;
  /** The procedure names them too. */
  variables: Partial<PqrRefSection>;
  /** The polarity of each process, where there are two. Only the qualification record tells it. */
  polarity?: string;
  record: Partial<PqrRecord>;
}

export function demoDrawing(joint: DemoJoint, now: Date): DemoDrawing {
  const { key, name, units, depth, grouping, groupingB, shared } = joint;
  const title = `${name} — ${DEMO_WPS[key].wps}`;
  const doc = createDocument(joint.standard, title);
  doc.id = demoId('doc', key);
  doc.meta.tags = ['demo', ...joint.tags];
  doc.meta.createdAt = stampOf(dayRel(now, joint.created), 9, 30);
  doc.meta.updatedAt = stampOf(dayRel(now, joint.changed), 16, 10);
  Object.assign(doc.settings, { units, gridStep: units === 'mm' ? 2 : 1 / 8, ...(depth && { view3dDepth: depth }) });
  joint.draw(doc, joint);
  writeProcedure(doc, joint, now);
  if (joint.qualification) writeQualification(doc, joint.key, joint.qualification, now);
  fitViews(doc, joint.view);
  const file = fileOf(DEMO_DRAWING_KEYS.indexOf(key) + 1, name, key);
  return { key, file, title, doc, grouping, ...(groupingB && { groupingB }), shared };
}

function writeProcedure(doc: DrawingDocument, { key, procedure, rowOf }: DemoJoint, now: Date): void {
  const { form, date, revision = '0', materials, pwht, ...sections } = procedure;
  const [first, second = first] = materials;
  doc.wps = normalizeWps({
    ...sections,
    header: header(DEMO_WPS[key].wps, form, {
      revision,
      project: DEMO_MAIN_PROJECT,
      date: dayRel(now, date),
      author: DEMO_PERSON,
    }),
    materials: [first, second],
    pwht: { required: 'no', ...pwht },
    qualificationStandard: templateInfo(form)?.qualification,
  });
  fillRows(doc, rowOf);
}

function writeQualification(doc: DrawingDocument, key: DemoDrawingKey, given: Qualification, now: Date): void {
  const { wps, pqr: number = '' } = DEMO_WPS[key];
  const variables = pqrRef({ number, currentType: 'DC', pwht: 'none', ...given.variables });
  doc.wps.pqrRef = variables;
  doc.pqr = pqrOf(
    { ...variables, polarity: given.polarity ?? variables.polarity },
    {
      number,
      date: dayRel(now, given.date),
      wpsRef: `p${wps}`, // the preliminary procedure
      laboratory: DEMO_LAB,
      witness: DEMO_PERSON,
      body: DEMO_BODY,
      ...given.record,
    },
  );
}

interface SymbolPlace {
  anchor: ReturnType<typeof edgeAnchor>;
  offset: Vec;
}

/** Without another side, unless one is given. The tail names the procedure. */
export function addSymbol(
  doc: DrawingDocument,
  { key }: DemoJoint,
  { anchor, offset }: SymbolPlace,
  { tail, ...said }: Partial<WeldSymbol> & { arrowSide: WeldSide },
): void {
  const symbol = { otherSide: null, ...said, tail: { ...tail, wpsRef: DEMO_WPS[key].wps } };
  // Both sides may be the same record.
  addLoose(doc, deepCopy(makeWeldSymbol({ anchor, offset, symbol })));
}
