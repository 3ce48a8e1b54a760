// Covered electrodes of steel by their AWS classification: "E7018-1H4R", "E8018-B2", "E308L-16". Codes are in upper case,
// without blanks.

export interface SteelElectrode {
  /** In ksi. */
  strength: number;
  /** Position and covering: "18". */
  type: string;
  /** Military electrodes. */
  m: '' | 'M' | 'M1';
  /** "B2" in E8018-B2. */
  alloy: string | undefined;
}

// "-1" promises toughness, and "H4R" tells hydrogen and moisture: neither names an alloy.
const STEEL = /^E(\d{2,3})(\d\d)(M1?)?(?:-(?:1|(?!H\d)([A-Z]{1,2}\d{0,2}L?)))?(?:-?H\d{1,2}R?|R)?$/;

/** Carbon and low-alloy steel. */
export function readSteelElectrode(classification: string): SteelElectrode | null {
  const [, strength, type = '', m = '', alloy] = STEEL.exec(classification) ?? [];
  return strength === undefined ? null : { strength: Number(strength), type, m: m as SteelElectrode['m'], alloy };
}

export interface StainlessElectrode {
  covering: string;
  /** Austenitic or duplex. */
  austenitic: boolean;
}

const STAINLESS = /^E(\d{3,4}[A-Z]*|\d\d-\d{1,2}(?:-\d)?[A-Z]*|\dCR[A-Z]*)-(15|16|17|26)$/;
const AUSTENITIC_OR_DUPLEX = /-|^[23]\d\d(?!\d)|^2[2356]\d\d/;

export function readStainlessElectrode(classification: string): StainlessElectrode | null {
  const [, alloy = '', covering] = STAINLESS.exec(classification) ?? [];
  return covering === undefined ? null : { covering, austenitic: AUSTENITIC_OR_DUPLEX.test(alloy) };
}
