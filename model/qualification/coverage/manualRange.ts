// The range of a certificate whose standard has no rules here: what is written on the certificate.
import { inBoth } from '#model/language.ts';
import { toIso } from '#model/wps/processes.ts';
import { normPosCode } from '../codes/positionCodes.ts';
import { isoPosList } from '../codes/positionNames.ts';
import { dualProcess } from '../codes/processCodes.ts';
import { standardName } from '../standards.ts';
import { type RangeRule, rangeBy, rangeItem, rangeValue } from './qualifiedRange.ts';
import { splitPositions } from './requiredPositions.ts';

/**
 * The process is brought to its ISO number and covers only itself, since no table widens it.
 */
const process: RangeRule = (certificate) => {
  const number = toIso(certificate.process).trim();
  return { covers: { processes: [number] }, items: () => [rangeItem('process', dualProcess(number))] };
};

const thickness: RangeRule = ({ standard, weld, manualRange = {} }) => {
  const { thicknessMin: min, thicknessMax: max } = manualRange;
  // An upper limit that was emptied is null: there is none. For operators thickness is no variable at all.
  const isKnown = min !== undefined || max !== undefined || standard === 'ISO14732';
  // A maximum of 12 alone gives 0 to 12. A minimum of 3 with a null maximum gives 3 and over. With
  // neither entered the range is null, that is, unknown, except for ISO 14732, where it becomes 0
  // and over.
  const range = isKnown ? { min: min ?? 0, max: max ?? undefined } : null;
  const isFillet = weld === 'FW';
  return {
    covers: isFillet ? { filletThickness: range } : { grooveThickness: range },
    items: () => [
      rangeItem('weld', isFillet ? { tr: 'Köşe (FW)', en: 'Fillet (FW)' } : { tr: 'Alın (BW)', en: 'Butt (BW)' }),
      rangeItem('thickness', rangeValue(range)),
    ],
  };
};

/**
 * A diameter that was not entered is null and not 0, so it doesn't pass for a range that covers
 * every pipe. A pipe test shows the item even then, to make the gap visible; another product shows
 * it only if a limit was entered.
 */
const diameter: RangeRule = ({ product, manualRange }) => {
  const min = manualRange?.diameterMin;
  const range = min === undefined ? null : { min };
  return {
    covers: { pipeDiameter: range },
    items: () => (product === 'T' || range ? [rangeItem('diameter', rangeValue(range))] : []),
  };
};

const positions: RangeRule = ({ weld, position, manualRange }) => {
  // Entered positions replace the tested one and are not added to it. A blank entry counts as
  // none, which is why the fallback tests for an empty text and not just for a missing one.
  const covered = splitPositions(manualRange?.positions?.trim() || position).map(normPosCode);
  return {
    covers: weld === 'FW' ? { filletPositions: covered } : { groovePositions: covered },
    items: () => [
      rangeItem(
        'positions',
        inBoth((lang) => isoPosList(covered, lang)),
      ),
    ],
  };
};

/**
 * Covered in capitals, but shown as it was typed. No table is asked, so the group covers only
 * itself.
 */
const filler: RangeRule = ({ fillerGroup }) => {
  const group = fillerGroup?.trim();
  if (!group) return { items: () => [] };
  return { covers: { fillerGroups: [group.toUpperCase()] }, items: () => [rangeItem('filler', group)] };
};

/**
 * Adds neither covers nor items, just the notice that the range was entered and not calculated.
 */
const note: RangeRule = ({ standard }) => {
  const name = standardName(standard);
  return {
    items: () => [],
    notes: [
      {
        tr: `${name} kapsamı motor tarafından hesaplanmaz; sertifikadaki değerler kullanılır.`,
        en: `${name} ranges are not calculated by the engine; certificate values are used.`,
      },
    ],
  };
};

/**
 * There is no rule for product or backing, so none of these covers mentions either.
 */
export const manualRange = rangeBy('manual', process, thickness, diameter, positions, filler, note);
