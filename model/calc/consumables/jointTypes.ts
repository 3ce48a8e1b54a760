// Joint preparations as ISO 9692-1 names them, and what their cross-section consists of.
import type { Bilingual } from '#model/language.ts';

export interface JointType {
  id: string;
  name: Bilingual;
  /** Welded from both faces: a second cap takes the place of the root reinforcement. */
  doubleSided: boolean;
  /** How many of the two edges are bevelled. */
  bevels: 0 | 1 | 2;
  /** The bevel begins with a radius at the root; the angle is then that of one flank. */
  round: boolean;
  /** In degrees: the groove angle of two straight bevels, else the bevel angle. */
  angle: number;
  formula: string;
}

// biome-ignore format: a table is read by columns
export const JOINT_TYPES: readonly JointType[] = [
  { id: 'I',      doubleSided: false, bevels: 0, round: false, angle: 0,  name: { tr: 'I — Küt alın', en: 'I — Square butt' },
    formula: 'A = g·t' },
  { id: 'V',      doubleSided: false, bevels: 2, round: false, angle: 60, name: { tr: 'V — Tek V', en: 'V — Single V' },
    formula: 'A = g·t + (t−c)²·tan(α/2)' },
  { id: 'Y',      doubleSided: false, bevels: 2, round: false, angle: 60, name: { tr: 'Y — Geniş kök yüzlü V', en: 'Y — V with broad root face' },
    formula: 'A = g·t + (t−c)²·tan(α/2)' },
  { id: 'HV',     doubleSided: false, bevels: 1, round: false, angle: 45, name: { tr: '½V — Tek kenar pahlı', en: 'HV — Single bevel' },
    formula: 'A = g·t + (t−c)²·tan β / 2' },
  { id: 'X',      doubleSided: true,  bevels: 2, round: false, angle: 60, name: { tr: 'X — Çift V', en: 'X — Double V' },
    formula: 'A = g·t + h₁²·tan(α₁/2) + h₂²·tan(α₂/2)' },
  { id: 'K',      doubleSided: true,  bevels: 1, round: false, angle: 45, name: { tr: 'K — Çift ½V', en: 'K — Double bevel' },
    formula: 'A = g·t + (h₁²·tan β₁ + h₂²·tan β₂)/2' },
  { id: 'U',      doubleSided: false, bevels: 2, round: true,  angle: 10, name: { tr: 'U — Tek U', en: 'U — Single U' },
    formula: 'A = g·t + πR²/2 + 2R(d−R) + (d−R)²·tan β' },
  { id: 'J',      doubleSided: false, bevels: 1, round: true,  angle: 10, name: { tr: 'J — Tek J', en: 'J — Single J' },
    formula: 'A = g·t + πR²/4 + R(d−R) + (d−R)²·tan β / 2' },
  { id: 'fillet', doubleSided: false, bevels: 0, round: false, angle: 0,  name: { tr: 'Köşe kaynağı', en: 'Fillet weld' },
    formula: 'A = z²/2' },
];

export const jointType = (id: string): JointType | undefined => JOINT_TYPES.find((type) => type.id === id);

/** Whether its angle is that of one bevel, and not of the whole groove. */
export const hasBevelAngle = ({ bevels, round }: JointType): boolean => round || bevels === 1;
