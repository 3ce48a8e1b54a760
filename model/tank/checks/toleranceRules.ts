// What each standard allows an erected shell and its foundation, and how that is measured. Lengths are millimetres.
import type { Bilingual } from '#model/language.ts';
import { roundTo } from '#model/rounding.ts';
import type { LayoutCourse } from '../plates/tankLayout.ts';
import type { ToleranceKind } from '../record/seamEntry.ts';
import type { TankDefinition } from '../record/tank.ts';

/**
 * The answer for one kind of measurement: the figure, where the standard states it, and how to
 * measure it in two languages. A reader must handle a missing limit, as it does not mean zero.
 */
export interface ToleranceLimit {
  /** Either way. Absent where the standard gives no figure. */
  limit?: number;
  clause: string;
  page: number;
  how: Bilingual;
}

/** The part of the shell that was measured. */
export interface MeasuredShell {
  tank: TankDefinition;
  /** Absent: the whole shell. */
  course: LayoutCourse | undefined;
  /** The height of the whole shell. */
  height: number;
}

/**
 * One such table exists for each standard. Because the limits are a full record over the kinds, a
 * new kind of tolerance must be given a function in each table before it compiles.
 */
export interface ToleranceRules {
  standard: string;
  limits: Readonly<Record<ToleranceKind, (measured: MeasuredShell) => ToleranceLimit>>;
  /** At which height above the bottom the radius is measured. */
  roundAt: number;
}

/**
 * An undefined limit leaves the property out altogether instead of storing undefined. The test is
 * against undefined, so a limit of 0 would be kept.
 */
const limited = (limit: number | undefined, clause: string, page: number, tr: string, en: string): ToleranceLimit => ({
  ...(limit !== undefined && { limit }),
  clause,
  page,
  how: { tr, en },
});

/** The limit on the radius, by the diameter in mm. */
export function api650RoundTol(diameter: number): number {
  // Each step excludes its upper bound, so exactly 12 m already gets 19. A 30,000 mm tank gets 19
  // as well.
  const metres = diameter / 1000;
  return metres < 12 ? 13 : metres < 45 ? 19 : metres < 75 ? 25 : 32;
}

/** The limit on the radius, by the diameter in mm. */
export function api620RoundTol(diameter: number): number {
  // The steps are in feet, so the diameter is converted first: 30,000 mm is about 98.4 ft and gets
  // 19.05 mm.
  const feet = diameter / 304.8;
  return feet < 40 ? 12.7 : feet < 150 ? 19.05 : feet < 250 ? 25.4 : 31.75;
}

/** The limit on the radius, by the radius in mm: between 5 and 20 m a millimetre for each metre. */
export function en14015RoundTol(radius: number): number {
  // Both ends meet the sloping part without a jump: 5 m gives 5 and 20 m gives 20. A radius of
  // 15,000 mm gives 15.
  const metres = radius / 1000;
  return metres <= 5 ? 5 : metres <= 20 ? roundTo(metres, 1) : 20;
}

/** Peaking and banding, by the plate thickness. */
export const en14015ShapeTol = (thickness: number): number => (thickness <= 12.5 ? 10 : thickness <= 25 ? 8 : 6);

/**
 * For example, 4800 mm of height allows 24 mm.
 */
const aTwoHundredth = (height: number): number => roundTo(height / 200, 1);

export const API_650: ToleranceRules = {
  standard: 'API 650 (2025)',
  roundAt: 300,
  limits: {
    // A single course has no figure in this table, only the reference to the plate standards. The
    // whole shell gets its height over 200.
    plumb: ({ course, height }) =>
      course
        ? limited(
            undefined,
            '7.5.2 a',
            177,
            'tek kuşak: ASTM A6/A20/A480 düzlük-dalgalılık (sayısal sınır API 650’de yok)',
            'single course: ASTM A6/A20/A480 flatness/waviness',
          )
        : limited(
            aTwoHundredth(height),
            '7.5.2 a',
            177,
            `toplam yükseklik / 200 (H ${height} mm)`,
            'total height / 200',
          ),
    round: ({ tank }) =>
      limited(
        api650RoundTol(tank.diameter),
        '7.5.3',
        177,
        'yarıçap, alt köşe kaynağının 0,3 m üstü',
        'radius 0.3 m above bottom corner weld',
      ),
    peak: () => limited(13, '7.5.4 a', 177, '900 mm yatay şablon (nominal yarıçap)', '900 mm horizontal sweep board'),
    band: () => limited(13, '7.5.4 b', 177, '900 mm düşey düz cetvel', '900 mm vertical sweep board'),
    // The figure is 3 mm either way. What the foundation changes is the length of arc it applies
    // to: 3 m without a ring wall, 9 m with one or on a slab.
    foundLocal: ({ tank }) =>
      tank.foundation === 'none'
        ? limited(3, '7.5.5.2', 178, 'her 3 m çevrede ±3 mm (ringwall yok)', '±3 mm in any 3 m')
        : limited(3, '7.5.5.2', 178, 'her 9 m çevrede ±3 mm (ringwall / radye dış 0,3 m)', '±3 mm in any 9 m'),
    // Here the foundation changes the figure itself, and the same number goes into the text so
    // that the two cannot disagree.
    foundTotal: ({ tank }) => {
      const limit = tank.foundation === 'none' ? 13 : 6;
      return limited(limit, '7.5.5.2', 178, `tüm çevrede ±${limit} mm (ortalama kota göre)`, `±${limit} mm total`);
    },
  },
};

/** Without a course the lowest one counts. */
const thicknessOf = ({ tank, course }: MeasuredShell): number => course?.thickness ?? tank.courses[0]?.thickness ?? 10;

/**
 * Peaking and banding share the limit and differ only in the tool named in the text.
 */
const shape = (measured: MeasuredShell, tool: Bilingual): ToleranceLimit => {
  // The thickness comes from the measured course, else from the lowest one, else 10 mm if the tank
  // has no courses. That last case gives a limit of 10 mm, since 10 is below the 12.5 step.
  const e = thicknessOf(measured);
  return limited(en14015ShapeTol(e), '16.7.5 Tablo 27', 91, `1 m ${tool.tr}, e ${e} mm`, `1 m ${tool.en}`);
};

export const EN_14015: ToleranceRules = {
  standard: 'EN 14015 (2004)',
  roundAt: 200,
  limits: {
    // Unlike the two API tables, this one has a figure for a single course: 2400 mm allows 12 mm.
    // For the whole shell the cap of 50 takes over above a height of 10,000 mm.
    plumb: ({ course, height }) =>
      course
        ? limited(
            aTwoHundredth(course.height),
            '16.7.3',
            90,
            `kuşak yüksekliği / 200 (${course.height} mm)`,
            'course height / 200',
          )
        : limited(Math.min(height / 200, 50), '16.7.3', 90, `min(H/200, 50 mm), H ${height} mm`, 'min(H/200, 50 mm)'),
    round: ({ tank }) =>
      limited(
        en14015RoundTol(tank.diameter / 2),
        '16.7.1 Tablo 24',
        89,
        'iç yarıçap, tabandan 200 mm',
        'inside radius, 200 mm above bottom',
      ),
    peak: (measured) => shape(measured, { tr: 'şablon (tasarım yarıçapı)', en: 'template' }),
    band: (measured) => shape(measured, { tr: 'düz cetvel', en: 'straightedge' }),
    // Neither foundation limit here depends on the type of foundation, so the measured shell is
    // not even taken as an argument.
    foundLocal: () =>
      limited(5, '16.2.2', 87, 'çevrede 5 m arayla iki nokta seviye farkı ≤ 5 mm', 'two points 5 m apart ≤ 5 mm'),
    foundTotal: () =>
      limited(
        24,
        '16.2.2',
        87,
        'çevrede herhangi iki nokta seviye farkı ≤ 24 mm',
        'any two points around the periphery ≤ 24 mm',
      ),
  },
};

/** Its limit where the foundation has a ring wall or is a slab. */
const level = ({ tank: { foundation } }: MeasuredShell, limit: number, tr: string, en: string): ToleranceLimit =>
  foundation === 'none'
    ? limited(
        12.7,
        '6.5.6.2',
        118,
        'ringwall yok: tasarım biçiminden ±1/2 in.',
        'no ringwall: ±1/2 in. of design shape',
      )
    : limited(limit, foundation === 'slab' ? '6.5.6.3' : '6.5.6.2', 118, tr, en);

/**
 * Limits quoted in inches are kept as exact millimetres, such as 12.7 for 1/2 in., while the
 * measuring height of 1 ft is rounded to 305.
 */
export const API_620: ToleranceRules = {
  standard: 'API 620 (2013 Ek 3 2021)',
  roundAt: 305,
  limits: {
    plumb: ({ course, height }) =>
      course
        ? limited(
            undefined,
            '6.5.2.2',
            117,
            'tek plaka: ASTM A6 / A20 / A480 düzlük-dalgalılık (sayısal sınır API 620’de yok)',
            'single plate: ASTM flatness/waviness',
          )
        : limited(
            aTwoHundredth(height),
            '6.5.2.1',
            117,
            `toplam yükseklik / 200 (H ${height} mm)`,
            'total height / 200',
          ),
    // The text restricts this limit to flat-bottom tanks, and the function itself does not test
    // for that.
    round: ({ tank }) =>
      limited(
        api620RoundTol(tank.diameter),
        '6.5.3.1 / Tablo 6-1',
        117,
        'düz tabanlı tank: yarıçap, alt köşe kaynağının 1 ft üstü',
        'flat-bottom tank: radius 1 ft above bottom corner weld',
      ),
    peak: () => limited(12.7, '6.5.4 a', 117, '36 in. yatay şablon', '36 in. sweep board'),
    band: () => limited(12.7, '6.5.4 b', 117, '36 in. düşey şablon', '36 in. sweep board'),
    // The 3.175 and the text passed here apply only with a ring wall or slab. Without a
    // foundation, level ignores them and answers 12.7 for the local and the total check alike.
    foundLocal: (measured) => level(measured, 3.175, 'her 30 ft çevrede ±1/8 in.', '±1/8 in. in any 30 ft'),
    foundTotal: (measured) => level(measured, 6.35, 'tüm çevrede ±1/4 in.', '±1/4 in. total'),
  },
};
