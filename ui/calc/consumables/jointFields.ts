// What is entered for a weld's material and section.
import { type ConsumablesToolState, typedText } from '#model/calc/consumables/estimate.ts';
import { MATERIALS, PROCESSES, STEEL_DENSITY } from '#model/calc/consumables/fillerProcesses.ts';
import { hasBevelAngle, JOINT_TYPES, type JointType, jointType } from '#model/calc/consumables/jointTypes.ts';
import { WORDS } from '#model/calc/consumables/words.ts';
import { I } from '#model/optionItem.ts';
import type { RecordField } from '#ui/records/fields/recordField.ts';

export type EntryField = RecordField<ConsumablesToolState>;
type Shown = (state: ConsumablesToolState) => boolean;

/**
 * A function rather than a fixed text, so the unit beside a field follows the state when it
 * switches between mm and inches.
 */
export const lengthUnit = ({ u }: ConsumablesToolState): string => u;
const optionOf = ({ id, name }: { id: string; name: { tr: string; en: string } }) => I(id, name.tr, name.en);

/** With another process its own values hold again. */
const changeProcess = (proc = '') => ({ proc, eff: '', rate: '', of: '', gas: '', pack: '' });
/**
 * Choosing a material overwrites the density, even one typed by hand. An id that is not in the
 * table gets the density of steel. The value is stored as text with two decimals, like a typed
 * entry.
 */
const changeMaterial = (mat = '') => ({
  mat,
  density: typedText(MATERIALS.find(({ id }) => id === mat)?.density ?? STEEL_DENSITY, 2),
});

/** An angle that only another joint type would have makes room for the usual one. */
function changeJoint(joint = '', { angle }: ConsumablesToolState): Partial<ConsumablesToolState> {
  const type = jointType(joint);
  // These types get their own angle on every change, since a number left from a groove angle would
  // mean something else here.
  const isOwn = joint === 'Y' || (type && hasBevelAngle(type));
  // Compared as text with the exact entries '45' and '10'. Going to a type that is not its own
  // case, '70' is kept, while '45' is replaced, even if the user typed it.
  const isForeign = angle === '45' || angle === '10';
  // A type without an angle, or with 0, falls back to 60. When neither test holds, angle is left
  // out of the update altogether and the entered one survives.
  return {
    joint,
    ...((isOwn || isForeign) && { angle: String(type?.angle || 60) }),
    ...(joint === 'Y' && { rf: '4' }),
  };
}

// biome-ignore format: a table is read by columns
export const INPUT_FIELDS: readonly EntryField[] = [
  { kind: 'choice',   member: 'proc',    label: WORDS.process, span: 'full', options: PROCESSES.map(optionOf), change: changeProcess },
  { kind: 'choice',   member: 'mat',     label: { tr: 'Malzeme', en: 'Material' }, span: 'wide', options: MATERIALS.map(optionOf), change: changeMaterial },
  { kind: 'measured', member: 'density', label: { tr: 'Yoğunluk', en: 'Density' }, unit: 'g/cm³' },
];

/**
 * This and the next two conditions divide the states among them: exactly one holds at a time.
 */
const isDrawn: Shown = ({ areaSrc }) => areaSrc === 'drawing';
/**
 * The joint stays 'fillet' in the state while a drawn section is used, so the source has to be
 * tested first. Without that, the leg fields would show and the cap fields would vanish for a
 * drawn groove.
 */
const isFillet: Shown = (state) => !isDrawn(state) && state.joint === 'fillet';
const isGroove: Shown = (state) => !isDrawn(state) && state.joint !== 'fillet';
/** A groove whose type is like that. */
const groove =
  (is: (type: JointType) => boolean): Shown =>
  (state) => {
    // An unknown joint has no type, and a field that depends on one is then hidden instead of
    // failing.
    const type = jointType(state.joint);
    return isGroove(state) && type !== undefined && is(type);
  };
/**
 * Governs root face and angle, which have no meaning without a bevel.
 */
const isBevelled = groove(({ bevels }) => bevels > 0);
/**
 * Shows the second angle and the depth split, and hides the root reinforcement.
 */
const isDouble = groove(({ doubleSided }) => doubleSided);

/**
 * Leg and throat share the member leg; filletBy tells which of the two the number is, and the
 * label follows it. Code that reads leg as a size has to look at filletBy too.
 */
const LEG = { tr: 'Bacak z', en: 'Leg z' };
const THROAT = { tr: 'Boğaz a', en: 'Throat a' };

// biome-ignore format: a table is read by columns
export const JOINT_FIELDS: readonly EntryField[] = [
  { kind: 'measured', member: 'drawGroove', label: WORDS.drawnArea, span: 'wide', unit: ({ u }) => `${u}²`, shown: isDrawn },
  { kind: 'measured', member: 'drawTop',    label: { tr: 'w', en: 'w' }, unit: lengthUnit, shown: isDrawn,
    tip: { tr: 'Ağız üst genişliği', en: 'Groove top width' } },

  { kind: 'choice',   member: 'joint',      label: WORDS.jointType, span: 'wide', options: JOINT_TYPES.map(optionOf),
    // Hidden for a drawn section, yet the choice is kept in the state and is there again after
    // going back.
    shown: (state) => !isDrawn(state), change: changeJoint },
  { kind: 'measured', member: 't',          label: WORDS.thickness, unit: lengthUnit, shown: isGroove },

  { kind: 'choice',   member: 'filletBy',   label: { tr: 'Köşe ölçüsü', en: 'Fillet size' }, span: 'full', joined: true, shown: isFillet,
    options: [I('leg', LEG.tr, LEG.en), I('throat', THROAT.tr, THROAT.en)] },
  { kind: 'measured', member: 'leg',        label: ({ filletBy }) => (filletBy === 'throat' ? THROAT : LEG), unit: lengthUnit, shown: isFillet },
  { kind: 'measured', member: 'convexity',  label: { tr: 'Dışbükeylik', en: 'Convexity' }, unit: lengthUnit, shown: isFillet },
  { kind: 'flag',     member: 'bothSides',  label: { tr: 'Çift taraflı köşe', en: 'Double fillet' }, span: 'full', shown: isFillet,
    change: (on = false) => ({ bothSides: on }) },

  { kind: 'measured', member: 'gap',        label: WORDS.gap, unit: lengthUnit, shown: isGroove },
  { kind: 'measured', member: 'rf',         label: WORDS.rootFace, unit: lengthUnit, shown: isBevelled },
  { kind: 'measured', member: 'angle',      unit: '°', shown: isBevelled,
    // The same member holds a bevel angle for some types and a groove angle for others, so the
    // label is looked up from the current joint. Changing the joint goes through changeJoint,
    // which resets the number where its meaning would shift.
    label: ({ joint }) => { const type = jointType(joint); return type && hasBevelAngle(type) ? WORDS.bevelAngle : WORDS.grooveAngle; } },
  { kind: 'measured', member: 'angle2',     label: { tr: '2. taraf açısı', en: '2nd side angle' }, unit: '°', shown: isDouble, placeholder: ({ angle }) => angle },
  { kind: 'measured', member: 'split',      label: { tr: '1. taraf derinliği', en: '1st side depth' }, unit: '%', shown: isDouble,
    tip: { tr: 'h₁ / (t − c)', en: 'h₁ / (t − c)' } },
  { kind: 'measured', member: 'radius',     label: { tr: 'Kök yarıçapı R', en: 'Root radius R' }, unit: lengthUnit, shown: groove(({ round }) => round) },

  { kind: 'measured', member: 'cap',        label: WORDS.cap, unit: lengthUnit, shown: (state) => !isFillet(state) },
  { kind: 'measured', member: 'overlap',    label: { tr: 'Kapak taşması (her yan)', en: 'Cap overlap (each side)' }, unit: lengthUnit, shown: (state) => !isFillet(state) },
  { kind: 'measured', member: 'rootReinf',  label: { tr: 'Kök takviyesi', en: 'Root reinforcement' }, unit: lengthUnit, shown: (state) => isGroove(state) && !isDouble(state) },
];
