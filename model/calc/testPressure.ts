// The lowest pressure at which piping and vessels are tested.
import type { Bilingual } from '#model/language.ts';
import type { CalcSource } from './calcSource.ts';

/**
 * Built by the pressure function of a code and passed on unchanged by testPressure.
 */
export interface TestPressure {
  /** In the unit of the design pressure. */
  test: number;
  /**
   * The factor of the term that set the pressure. EN 13445 has two, so 1.25 or 1.43 also tells
   * which of them governed.
   */
  factor: number;
  /** The ratio of the allowable stresses, as it was applied. */
  ratio: number;
  /**
   * Filled only where a lower bound took over from the stress ratio; otherwise empty.
   */
  notes: readonly Bilingual[];
}

/**
 * One selectable code. pressureCode finds it by id, and testPressure calls its pressure function
 * with a design pressure above 0 and a ratio that is 1 when a stress is missing.
 */
interface PressureCode {
  id: string;
  label: Bilingual;
  /**
   * Text only. The calculation is written separately in pressure, so a change to one has to be
   * made in the other too.
   */
  formula: string;
  source: CalcSource;
  /** The stresses play no part. */
  stressless?: boolean;
  /** P is the design pressure, or the highest allowable working pressure. */
  pressure(P: number, ratio: number): TestPressure;
}

/**
 * Makes the pressure function of a code that simply multiplies. It sets no lower bound on the
 * ratio: 1.3 · 10 · 0.5 = 6.5, less than the design pressure. A code with a bound has to apply it
 * before or after the call.
 */
const times = (factor: number) => (P: number, ratio: number) => ({
  test: factor * P * ratio,
  factor,
  ratio,
  notes: [],
});

/**
 * The type demands at least one entry, so that pressureCode can fall back on the first without a
 * check. Order matters for the same reason: whatever stands first is used for an unknown id.
 */
export const PRESSURE_CODES: readonly [PressureCode, ...PressureCode[]] = [
  {
    id: 'B31.3-hydro',
    label: {
      tr: 'ASME B31.3 — hidrostatik (proses borulama)',
      en: 'ASME B31.3 — hydrostatic (process piping)',
    },
    formula: 'PT = 1.5 · P · ST/S',
    // The ratio can raise the pressure but not lower it. Stresses of 138 and 120 give 1.15 and so
    // 17.25 for a design pressure of 10; 100 and 200 give 0.5, which is lifted to 1, and the
    // result is 15.
    pressure(P, ratio) {
      const raised = {
        tr: 'ST/S < 1: en az 1,5·P uygulanır (345.4.2(a)).',
        en: 'ST/S < 1: minimum 1.5·P applies (345.4.2(a)).',
      };
      // The returned ratio is the lifted one, while the note depends on the original. The notes
      // must come after the spread, or the empty list from times would replace them.
      return { ...times(1.5)(P, Math.max(1, ratio)), notes: ratio < 1 ? [raised] : [] };
    },
    source: {
      title: 'ASME B31.3-2024',
      ref: '345.4.2, eq. (24) (p. 97)',
      note: {
        tr: 'PT = 1,5·P·ST/S, en az 1,5·P. Birden çok malzemede en küçük ST/S oranı geçerlidir (345.4.2(c)). Akma dayanımını ya da bileşenin test sıcaklığındaki basınç değerinin 1,5 katını aşacak test basıncı, ikisini de aşmayan en yüksek basınca düşürülebilir (345.2.1(a), s. 95).',
        en: 'PT = 1.5·P·ST/S, not less than 1.5·P. With several materials the smallest ST/S ratio applies (345.4.2(c)). A test pressure that would exceed yield, or 1.5 times the component rating at test temperature, may be reduced to the highest pressure that exceeds neither (345.2.1(a), p. 95).',
      },
    },
  },
  {
    id: 'B31.3-pneu',
    label: { tr: 'ASME B31.3 — pnömatik', en: 'ASME B31.3 — pneumatic' },
    formula: 'PT = 1.1 · P',
    stressless: true,
    // Passes 1 instead of the ratio it is given, because testPressure hands over a ratio whether
    // or not stressless is set. Stresses of 138 and 120 thus still give 11 for 10, with a reported
    // ratio of 1.
    pressure: (P) => times(1.1)(P, 1),
    source: {
      title: 'ASME B31.3-2024',
      ref: '345.5.4 (p. 97)',
      note: {
        tr: "PT en az 1,1·P; en çok 1,33·P ile 345.2.1(a) basıncının %90'ından küçük olanı. 345.5.5'e göre basınç kademeli yükseltilir; ilk kademe 0,5·PT ile 170 kPa'dan küçük olanıdır.",
        en: 'PT is at least 1.1·P and at most the lesser of 1.33·P and 90 % of the 345.2.1(a) pressure. Under 345.5.5 the pressure is raised gradually, first to the lesser of 0.5·PT and 170 kPa.',
      },
    },
  },
  {
    id: 'VIII-hydro',
    label: {
      tr: 'ASME VIII Div.1 — hidrostatik (basınçlı kap)',
      en: 'ASME VIII Div.1 — hydrostatic (pressure vessel)',
    },
    formula: 'PT = 1.3 · MAWP · LSR',
    pressure: times(1.3),
    source: {
      title: 'ASME BPVC VIII Div.1 (2025)',
      ref: 'UG-99(b) (p. 81)',
      note: {
        tr: 'PT = 1,3·MAWP·LSR. LSR: kabın malzemeleri arasında (cıvatalar hariç), test sıcaklığındaki izin verilen gerilmenin tasarım sıcaklığındakine oranının en küçüğü.',
        en: "PT = 1.3·MAWP·LSR. LSR is the lowest ratio, among the vessel's materials and excluding bolting, of the allowable stress at test temperature to that at design temperature.",
      },
    },
  },
  {
    id: 'VIII-pneu',
    label: { tr: 'ASME VIII Div.1 — pnömatik', en: 'ASME VIII Div.1 — pneumatic' },
    formula: 'PT = 1.1 · MAWP · LSR',
    pressure: times(1.1),
    source: {
      title: 'ASME BPVC VIII Div.1 (2025)',
      ref: 'UG-100(b) (p. 84)',
      note: {
        tr: 'PT = 1,1·MAWP·LSR (emaye kaplı kaplar hariç); basınç kademeli yükseltilir.',
        en: 'PT = 1.1·MAWP·LSR, except for enamelled vessels; the pressure is raised in steps.',
      },
    },
  },
  {
    id: 'EN13445-hydro',
    label: {
      tr: 'EN 13445-5 — hidrostatik (basınçlı kap)',
      en: 'EN 13445-5 — hydrostatic (pressure vessel)',
    },
    formula: 'PT = max(1.25 · Pd · fa/fTd, 1.43 · PS)',
    // Takes the larger of two terms, of which only the first depends on the stresses. They meet at
    // a ratio of 1.43 ÷ 1.25 = 1.144. For a pressure of 10, the ratio 1 gives 12.5 against 14.3,
    // so 1.43 governs; the ratio 1.2 gives 15, so 1.25 does.
    pressure(P, ratio) {
      const [byStress, byPressure] = [1.25 * P * ratio, 1.43 * P];
      // When both terms are equal, the 1.43 term is reported, with its note.
      if (byPressure < byStress) return { test: byStress, factor: 1.25, ratio, notes: [] };
      const governs = { tr: '1,43·Pd koşulu belirleyici.', en: '1.43·Pd governs.' };
      return { test: byPressure, factor: 1.43, ratio, notes: [governs] };
    },
    source: {
      title: 'EN 13445-5:2021',
      ref: '10.2.3.3.1 a), eq. (10.2.3.3.1-1/-2) (p. 39)',
      note: {
        tr: "PT = max(1,25·Pd·fa/fTd ; 1,43·PS). fa: test sıcaklığındaki, fTd: tasarım sıcaklığındaki nominal tasarım gerilmesi. PS (izin verilen en yüksek basınç) burada Pd'ye eşit alınır; PS, Pd'den büyükse 1,43·PS ayrıca kontrol edilmelidir. Test grubu 1–3 için, sünme aralığının altında geçerlidir.",
        en: 'PT = max(1.25·Pd·fa/fTd ; 1.43·PS). fa is the nominal design stress at test temperature and fTd that at design temperature. PS, the maximum allowable pressure, is taken as Pd here; where PS exceeds Pd, check 1.43·PS. For testing groups 1 to 3, below the creep range.',
      },
    },
  },
];

/** The code with this id, or the first one when the id is unknown. */
export const pressureCode = (id: string): PressureCode =>
  PRESSURE_CODES.find((code) => code.id === id) ?? PRESSURE_CODES[0];

/** None without a design pressure. The stresses share a unit; unless both are given, their ratio is 1. */
export function testPressure(
  code: PressureCode,
  design: number,
  stressTest = Number.NaN,
  stressDesign = Number.NaN,
): TestPressure | undefined {
  // Written as a negation so that NaN is turned away together with 0 and negative pressures.
  if (!(design > 0)) return undefined;
  // Test stress over design stress, so swapped arguments would invert the ratio. Requiring both
  // above 0 rules out NaN and a division by zero; a single stress is ignored.
  return code.pressure(design, stressTest > 0 && stressDesign > 0 ? stressTest / stressDesign : 1);
}
