// One ready-made joint is a record: what it is called, how it is drawn, and its welding procedure. Each build of it is a
// drawing of its own.
import { createDocument, type DrawingDocument, type DrawingView } from '#model/drawing/document.ts';
import { makeWeldSymbol, type PassSide } from '#model/drawing/objects.ts';
import { deepCopy } from '#model/edit/copies.ts';
import type { Vec } from '#model/geometry/geometry.ts';
import type { Bilingual } from '#model/language.ts';
import type { Units } from '#model/lengths.ts';
import type { SymbolStandard, WeldSide, WeldSymbol } from '#model/symbol/weldSymbol.ts';
import {
  emptyFiller,
  emptyGas,
  emptyPwht,
  emptyTechnique,
  emptyThermal,
  emptyTungsten,
} from '#model/wps/emptySections.ts';
import { type FormTemplateId, templateInfo } from '#model/wps/formTemplates.ts';
import { defaultWps, type WpsMaterial, type WpsRecord } from '#model/wps/wps.ts';
import type { DrawnJoint } from './drawnJoints.ts';
import { fitViews } from './fitViews.ts';
import { fillRows, type RowValues } from './passValues.ts';
import { addLoose, notes, passesOf } from './place.ts';
import { header, mat } from './procedure.ts';
import { markRoles } from './weldPasses.ts';

export type TemplateCategory = 'plate' | 'tee' | 'pipe' | 'structural' | 'tank';

type Sections = Pick<WpsRecord, 'gas' | 'filler' | 'tungsten' | 'technique' | 'thermal' | 'pwht'>;
/** What is not given of a section stays empty. */
type Given = { [Name in keyof Sections]?: Partial<Sections[Name]> };

export interface Procedure extends Given {
  number: string;
  form: FormTemplateId;
  joint: Partial<WpsRecord['joint']>;
  size: Partial<WpsRecord['size']>;
  /** A single one stands for both sides. */
  materials: readonly Partial<WpsMaterial>[];
  qualification: WpsRecord['qualification'];
  rowMode?: WpsRecord['rowMode'];
  /**
   * The values of each layer, root layer first; the last row holds for those that follow. Without a B, both sides are
   * alike.
   */
  rows: { A: readonly RowValues[]; B?: readonly RowValues[] };
}

export interface JointTemplate {
  id: string;
  category: TemplateCategory;
  /** The standard, in short. */
  badge: string;
  title: Bilingual;
  description: Bilingual;
  tags: readonly string[];
  standard: SymbolStandard;
  units: Units;
  /** How deep the 3D view shows the joint (mm), if not as deep as usual. */
  depth?: number;
  /** The least size of the views (mm). */
  view: DrawingView;
  /** Parts, dimensions and passes. */
  draw(doc: DrawingDocument): DrawnJoint;
  /** Both sides alike, or one of them. The tail gets the number of the procedure. */
  symbol: Partial<WeldSymbol> & { arrowSide: WeldSide; offset: Vec };
  notes: readonly string[];
  procedure: Procedure;
}

/** A new drawing without a title of its own. */
function baseDoc({ standard, units, tags, depth }: JointTemplate): DrawingDocument {
  const doc = createDocument(standard);
  doc.meta.tags = ['şablon', ...tags];
  Object.assign(doc.settings, { units, gridStep: units === 'mm' ? 2 : 1 / 8, ...(depth && { view3dDepth: depth }) });
  return doc;
}

export function buildTemplate(template: JointTemplate): DrawingDocument {
  const doc = baseDoc(template);
  const { arrow, notesAt } = template.draw(doc);
  const { procedure } = template;
  const passes = passesOf(doc);
  const isGouged = procedure.joint.rootGouging === 'yes';
  markRoles(passes, isGouged ? firstOf(passes, 'B') : undefined);

  const { offset, ...said } = template.symbol;
  const symbol = { otherSide: null, ...said, tail: { ...said.tail, wpsRef: procedure.number } };
  addLoose(doc, deepCopy(makeWeldSymbol({ anchor: arrow, offset, symbol })));
  notes(doc, notesAt, template.notes);
  fillProcedure(doc, procedure);
  fitViews(doc, template.view);
  return doc;
}

const firstOf = (passes: readonly { number: number; side?: PassSide }[], side: PassSide): number =>
  Math.min(...passes.filter((pass) => pass.side === side).map(({ number }) => number));

function fillProcedure(doc: DrawingDocument, given: Procedure): void {
  const { number, form, joint, size, materials, qualification, rowMode, rows } = given;
  const [first = {}, second = first] = materials;
  const empty = defaultWps();
  const standard = templateInfo(form)?.qualification;
  doc.wps = {
    ...empty,
    header: header(number, form),
    joint: { ...empty.joint, ...joint },
    size: { ...empty.size, ...size },
    materials: [mat(first), mat(second)],
    gas: emptyGas(given.gas),
    filler: emptyFiller(given.filler),
    ...(given.tungsten && { tungsten: emptyTungsten(given.tungsten) }),
    technique: emptyTechnique(given.technique),
    thermal: emptyThermal(given.thermal),
    pwht: emptyPwht({ required: 'no', ...given.pwht }),
    ...(standard && { qualificationStandard: standard }),
    ...(qualification && { qualification: { ...qualification } }),
    ...(rowMode && { rowMode }),
  };
  fillRows(doc, ({ layer, side }) => {
    const layers = (side === 'B' && rows.B) || rows.A;
    return layers[layer] ?? layers.at(-1) ?? {};
  });
}
