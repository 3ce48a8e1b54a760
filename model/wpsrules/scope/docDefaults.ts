// What the calculator starts from: the test piece as the drawing's procedure describes it, in the texts of its form.
import type { DrawingDocument } from '#model/drawing/document.ts';
import { regimeFor } from '#model/drawing/regime.ts';
import { governingPipe } from '#model/joints/branch/governingPipe.ts';
import { textOf } from '#model/read.ts';
import { joinedTexts, testDiameterText, testThicknessText } from '#model/wps/pqrFromWps.ts';
import { qualificationLevel } from '#model/wps/wps.ts';
import { testPieceOf } from '../testPiece.ts';
import type { ScopeInputs } from './scopeLine.ts';

type Choice =
  'regime' | 'joint' | 'buttOf' | 'multiRun' | 'level' | 'impactRequired' | 'impactTested' | 'hardnessRequired';
type Typed = 't' | 's' | 'D' | 'a' | 'layers' | 'position' | 'process';
/**
 * The choices keep the types of ScopeInputs, while the typed values are texts even where
 * ScopeInputs has numbers, so lengths have to be parsed before a scope can use them.
 */
export interface ScopeDefaults extends Pick<ScopeInputs, Choice>, Record<Typed, string> {}

/**
 * Returns the match untrimmed, and an empty text when all of them are blank.
 */
const firstText = (texts: readonly string[]): string => texts.find((text) => text.trim() !== '') ?? '';

/**
 * For t, the stated thickness goes before the one derived from the procedure, and joinedTexts
 * splits both first: "6 / 20" gives "6".
 */
export function docDefaults(doc: Pick<DrawingDocument, 'objects' | 'settings' | 'wps'>): ScopeDefaults {
  const { wps } = doc;
  const { joint, materials, rows, size, qualification, pqrRef } = wps;
  // Once a thickness or a diameter is stated in pqrRef, D comes from there alone. With a thickness
  // of 6 and no diameter, D stays empty instead of picking up a pipe from the materials.
  const isStated = firstText([pqrRef?.thickness ?? '', pqrRef?.diameter ?? '']) !== '';
  const piece = testPieceOf(wps);
  const isFillet = piece === 'FW';
  // Only an explicit true counts, so missing qualification data requires nothing. impactTested
  // depends on this too: a tick left over from an earlier requirement has no effect.
  const impactRequired = qualification?.impactRequired === true;
  return {
    regime: regimeFor(doc),
    t: firstText([pqrRef?.thickness ?? '', testThicknessText(wps, governingPipe(doc))].flatMap(joinedTexts)),
    D: isStated
      ? (pqrRef?.diameter ?? '')
      : firstText([testDiameterText(wps), ...materials.map(({ diameter }) => diameter)]),
    a: isFillet ? size.a : '',
    s: '',
    layers: '',
    position: joint.position,
    process: firstText(rows.map(({ process }) => textOf(process))), // stored rows may lack it
    joint: isFillet ? 'FW' : 'BW',
    buttOf: isFillet ? 'BW' : piece,
    multiRun: joint.layers !== 'single',
    level: qualificationLevel(qualification).level,
    impactRequired,
    impactTested: impactRequired && qualification?.impactTested === true,
    hardnessRequired: qualification?.hardnessRequired === true,
  };
}
