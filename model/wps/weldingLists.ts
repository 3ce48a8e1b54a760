// What the forms of the procedure record suggest. A value outside a list is accepted all the same.
import { A_NUMBERS } from '#model/materials/aNumbers.ts';
import { ASME_PNUMBERS } from '#model/materials/asmePNumbers.ts';
import { FNO_GROUPS } from '#model/materials/fNumbers.ts';
import { ISO15608_GROUPS } from '#model/materials/iso15608Groups.ts';
import { I, type OptionItem } from '#model/optionItem.ts';
import type { Regime } from './wps.ts';

export const PROCESS_SUGGESTIONS = ['111', '114', '121', '131', '135', '136', '138', '141', '15', '311'];

const ISO6947_POSITIONS = ['PA', 'PB', 'PC', 'PD', 'PE', 'PF', 'PG', 'PH', 'PJ', 'PK', 'H-L045', 'J-L045'];
const TEST_POSITIONS = ['1G', '2G', '3G', '4G', '5G', '6G', '6GR', '1F', '2F', '2FR', '3F', '4F', '5F'];
export const positionsFor = (regime: Regime): readonly string[] =>
  regime === 'ISO' ? ISO6947_POSITIONS : TEST_POSITIONS;

const ISO_POLARITIES = ['DC+', 'DC−', 'AC', 'DC+ (pulsed)', 'DC− (pulsed)', 'AC (pulsed)'];
const AWS_POLARITIES = ['DCEP', 'DCEN', 'AC', 'DCEP (pulsed)', 'DCEN (pulsed)', 'AC (pulsed)'];
export const polaritiesFor = (regime: Regime): readonly string[] =>
  regime === 'ISO' ? ISO_POLARITIES : AWS_POLARITIES;

export const CURRENT_TYPES: readonly string[] = ['DC', 'AC', 'DC (pulsed)', 'AC (pulsed)'];

export const materialGroupsFor = (regime: Regime): readonly OptionItem[] =>
  regime === 'ISO' ? ISO15608_GROUPS : ASME_PNUMBERS;

export const fNumberItems = (): OptionItem[] => Object.values(FNO_GROUPS).map(({ f, tr, en }) => I(String(f), tr, en));

export const aNumberItems = (): OptionItem[] => A_NUMBERS.map(({ a, tr, name }) => I(String(a), tr, name));

/** Shielding gases */
export const ISO14175_GASES: readonly OptionItem[] = [
  I('I1', 'Argon (Ar)'),
  I('I2', 'Helyum (He)', 'Helium (He)'),
  I('I3', 'Ar + He'),
  I('M12', 'Ar + %0,5–5 CO2', 'Ar + 0.5–5% CO2'),
  I('M13', 'Ar + %0,5–3 O2', 'Ar + 0.5–3% O2'),
  I('M14', 'Ar + CO2 + O2 (düşük)', 'Ar + CO2 + O2 (low)'),
  I('M20', 'Ar + %5–15 CO2', 'Ar + 5–15% CO2'),
  I('M21', 'Ar + %15–25 CO2', 'Ar + 15–25% CO2'),
  I('M22', 'Ar + %3–10 O2', 'Ar + 3–10% O2'),
  I('M23', 'Ar + CO2 + O2'),
  I('M24', 'Ar + %5–15 CO2 + %0,5–3 O2', 'Ar + 5–15% CO2 + 0.5–3% O2'),
  I('M26', 'Ar + %15–25 CO2 + %3–10 O2', 'Ar + 15–25% CO2 + 3–10% O2'),
  I('M31', 'Ar + %25–50 CO2', 'Ar + 25–50% CO2'),
  I('M32', 'Ar + %10–15 O2', 'Ar + 10–15% O2'),
  I('C1', 'CO2'),
  I('C2', 'CO2 + %0,5–30 O2', 'CO2 + 0.5–30% O2'),
  I('R1', 'Ar + %0,5–15 H2', 'Ar + 0.5–15% H2'),
  I('R2', 'Ar + %15–50 H2', 'Ar + 15–50% H2'),
  I('N1', 'Azot (N2)', 'Nitrogen (N2)'),
  I('N2', 'Ar + %0,5–5 N2', 'Ar + 0.5–5% N2'),
  I('N4', 'Ar + N2 + H2'),
  I('N5', 'N2 + H2 (forming gaz)', 'N2 + H2 (forming gas)'),
  I('Z', 'Diğer karışım', 'Other mixture'),
];

/** Tungsten electrodes */
export const ISO6848_TUNGSTEN: readonly OptionItem[] = [
  I('WP', 'Saf tungsten (yeşil) · EWP', 'Pure tungsten (green) · EWP'),
  I('WC20', '%2 seryum (gri) · EWCe-2', '2% ceriated (grey) · EWCe-2'),
  I('WL10', '%1 lantan (siyah) · EWLa-1', '1% lanthanated (black) · EWLa-1'),
  I('WL15', '%1,5 lantan (altın) · EWLa-1.5', '1.5% lanthanated (gold) · EWLa-1.5'),
  I('WL20', '%2 lantan (mavi) · EWLa-2', '2% lanthanated (blue) · EWLa-2'),
  I('WT10', '%1 toryum (sarı) · EWTh-1', '1% thoriated (yellow) · EWTh-1'),
  I('WT20', '%2 toryum (kırmızı) · EWTh-2', '2% thoriated (red) · EWTh-2'),
  I('WZ3', '%0,3 zirkonyum (kahverengi)', '0.3% zirconiated (brown)'),
  I('WZ8', '%0,8 zirkonyum (beyaz) · EWZr-1', '0.8% zirconiated (white) · EWZr-1'),
  I('WY20', '%2 itriyum (lacivert)', '2% yttriated (dark blue)'),
];

/** Fluxes of submerged-arc welding */
export const ISO14174_FLUX: readonly OptionItem[] = [
  I('SA FB 1', 'Fluorür-bazik', 'Fluoride-basic'),
  I('SA AB 1', 'Alüminat-bazik', 'Aluminate-basic'),
  I('SA AR 1', 'Alüminat-rutil', 'Aluminate-rutile'),
  I('SA AS 1', 'Alüminat-silikat', 'Aluminate-silicate'),
  I('SA CS 1', 'Kalsiyum-silikat', 'Calcium-silicate'),
  I('SA MS 1', 'Mangan-silikat', 'Manganese-silicate'),
  I('SA ZS 1', 'Zirkonyum-silikat', 'Zirconium-silicate'),
  I('SA AF 2', 'Alüminat-fluorür (paslanmaz/nikel)', 'Aluminate-fluoride (stainless/nickel)'),
  I('SA Z', 'Diğer', 'Other'),
];
