// ASME IX, Table QW-432: the filler metal groups (F-numbers) with the classifications that each one holds.
import type { Bilingual } from '#model/language.ts';

type FillerMaterial = 'steel' | 'aluminum' | 'copper' | 'nickel' | 'titanium' | 'zirconium' | 'hardfacing';
export interface FNumberGroup extends Bilingual {
  f: number;
  material: FillerMaterial;
}

/** A group's names and its classifications, which read alike in both languages unless a Turkish list is given. */
function group(f: number, material: FillerMaterial, tr: string, en: string, list: string, trList = list): FNumberGroup {
  return { f, material, tr: `${tr}: ${trList}`, en: `${en}: ${list}` };
}

// biome-ignore format: one line is one group
const GROUPS: readonly FNumberGroup[] = [
  group(1, 'steel', 'Çelik örtülü elektrot', 'Steel covered electrodes',
    'EXX20/22/24/27/28 (SFA-5.1), EXX20-X/27-X (SFA-5.5), stainless EXXX(X)-26 (SFA-5.4)',
    'EXX20/22/24/27/28 (SFA-5.1), EXX20-X/27-X (SFA-5.5), paslanmaz EXXX(X)-26 (SFA-5.4)'),
  group(2, 'steel', 'Çelik örtülü elektrot, rutil', 'Steel covered electrodes, rutile', 'EXX12/13/14/19 (SFA-5.1), E(X)XX13-X (SFA-5.5)'),
  group(3, 'steel', 'Çelik örtülü elektrot, selülozik', 'Steel covered electrodes, cellulosic', 'EXX10/11 (SFA-5.1), E(X)XX10-X/11-X (SFA-5.5)'),
  group(4, 'steel', 'Çelik örtülü elektrot, bazik/düşük hidrojen', 'Steel covered electrodes, basic/low-hydrogen',
    'EXX15/16/18/18M/48 (SFA-5.1), E(X)XX15/16/18-X, 18M, 18M1, 45 (SFA-5.5), non-austenitic/duplex stainless EXXX(X)-15/16/17 (SFA-5.4)',
    'EXX15/16/18/18M/48 (SFA-5.1), E(X)XX15/16/18-X, 18M, 18M1, 45 (SFA-5.5), östenitik/dubleks dışı paslanmaz EXXX(X)-15/16/17 (SFA-5.4)'),
  { f: 5, material: 'steel',
    tr: 'Östenitik ve dubleks paslanmaz örtülü elektrot EXXX(X)-15/16/17 (SFA-5.4)',
    en: 'Austenitic and duplex stainless covered electrodes EXXX(X)-15/16/17 (SFA-5.4)' },
  group(6, 'steel', 'Çelik çıplak tel, çubuk ve özlü teller', 'Steel bare wires, rods and cored wires',
    'SFA-5.2, 5.9, 5.17, 5.18, 5.20, 5.22, 5.23, 5.25, 5.26, 5.28, 5.29, 5.39 (all); SFA-5.30 INMs-X, IN5XX, IN3XX(X)',
    'SFA-5.2, 5.9, 5.17, 5.18, 5.20, 5.22, 5.23, 5.25, 5.26, 5.28, 5.29, 5.39 (tümü); SFA-5.30 INMs-X, IN5XX, IN3XX(X)'),
  group(21, 'aluminum', 'Alüminyum 1xxx/3xxx', 'Aluminum 1xxx/3xxx', 'E1100, E3003 (SFA-5.3), ER/R1070, 1080A, 1100, 1188, 1200, 1450, 3103 (SFA-5.10)'),
  group(22, 'aluminum', 'Alüminyum-magnezyum 5xxx', 'Aluminum-magnesium 5xxx', 'ER/R5087, 5183, 5187, 5249, 5356, 5554, 5556, 5654, 5754 (SFA-5.10)'),
  group(23, 'aluminum', 'Alüminyum-silisyum 4xxx', 'Aluminum-silicon 4xxx', 'E4043 (SFA-5.3), ER/R4010, 4018, 4043, 4046, 4047, 4643, 4943, R4011, R-A356.0, R357.0, R-A357.0 (SFA-5.10)'),
  group(25, 'aluminum', 'Alüminyum-bakır', 'Aluminum-copper', 'ER/R2319, R206.0 (SFA-5.10)'),
  group(26, 'aluminum', 'Alüminyum-silisyum-bakır', 'Aluminum-silicon-copper', 'ER/R4009, 4145, R-C355.0 (SFA-5.10)'),
  group(31, 'copper', 'Bakır', 'Copper', 'ECu (SFA-5.6), ERCu (SFA-5.7)'),
  group(32, 'copper', 'Bakır-silisyum', 'Copper-silicon', 'ECuSi (SFA-5.6), ERCuSi-A (SFA-5.7)'),
  group(33, 'copper', 'Bakır-kalay', 'Copper-tin', 'ECuSn-A/-C (SFA-5.6), ERCuSn-A/-C (SFA-5.7)'),
  group(34, 'copper', 'Bakır-nikel', 'Copper-nickel', 'ECuNi (SFA-5.6), ERCuNi (SFA-5.7), IN67 (SFA-5.30)'),
  group(35, 'copper', 'Bakır-çinko', 'Copper-zinc', 'RBCuZn-A/-B/-C/-D (SFA-5.8)'),
  group(36, 'copper', 'Bakır-alüminyum', 'Copper-aluminum', 'ECuAl-A2/-B (SFA-5.6), ERCuAl-A1/-A2/-A3 (SFA-5.7)'),
  group(37, 'copper', 'Bakır-nikel-alüminyum', 'Copper-nickel-aluminum', 'ECuMnNiAl, ECuNiAl (SFA-5.6), ERCuMnNiAl, ERCuNiAl (SFA-5.7)'),
  group(41, 'nickel', 'Nikel', 'Nickel', 'ENi-1 (SFA-5.11), ERNi-1 (SFA-5.14), IN61 (SFA-5.30)'),
  group(42, 'nickel', 'Nikel-bakır', 'Nickel-copper', 'ENiCu-7 (SFA-5.11), ERNiCu-7/-8 (SFA-5.14), IN60 (SFA-5.30)'),
  group(43, 'nickel', 'Nikel-krom(-demir/-molibden)', 'Nickel-chromium(-iron/-molybdenum)',
    'ENiCr-, ENiCrFe-, ENiCrMo-2/3/4/5/6/7/10/12–14/17–19 (SFA-5.11), ERNiCr-, ERNiCrFe-, ERNiCrMo-2/3/4/7/10/13/14/16–22 (SFA-5.14), IN52/62/6A/82 (SFA-5.30), SFA-5.34 all',
    'ENiCr-, ENiCrFe-, ENiCrMo-2/3/4/5/6/7/10/12–14/17–19 (SFA-5.11), ERNiCr-, ERNiCrFe-, ERNiCrMo-2/3/4/7/10/13/14/16–22 (SFA-5.14), IN52/62/6A/82 (SFA-5.30), SFA-5.34 tümü'),
  group(44, 'nickel', 'Nikel-molibden', 'Nickel-molybdenum', 'ENiMo- (SFA-5.11), ERNiMo-, ERNiMoCr-1 (SFA-5.14)'),
  group(45, 'nickel', 'Nikel-krom-molibden (demirli)', 'Nickel-chromium-molybdenum (iron-bearing)', 'ENiCrMo-1/9/11 (SFA-5.11), ERNiCrMo-1/8/9/11, ERNiFeCr-1/3 (SFA-5.14)'),
  group(46, 'nickel', 'Nikel-krom-silisyum', 'Nickel-chromium-silicon', 'ENiCrFeSi-1 (SFA-5.11), ERNiCrFeSi-1, ERNiCoCrSi-1 (SFA-5.14)'),
  group(51, 'titanium', 'Titanyum (ticari saf ve düşük alaşımlı)', 'Titanium (CP and low-alloy)', 'ERTi-1, -2, -3, -7, -11, -13, -14, -15A, -16, -17, -26, -27, -30, -31, -33, -34 (SFA-5.16)'),
  group(52, 'titanium', 'Titanyum', 'Titanium', 'ERTi-4 (SFA-5.16)'),
  group(53, 'titanium', 'Titanyum alaşımı', 'Titanium alloy', 'ERTi-9, -9ELI, -18, -28 (SFA-5.16)'),
  group(54, 'titanium', 'Titanyum alaşımı', 'Titanium alloy', 'ERTi-12 (SFA-5.16)'),
  group(55, 'titanium', 'Titanyum alaşımı', 'Titanium alloy', 'ERTi-5, -23, -24, -25, -29, -38 (SFA-5.16)'),
  group(56, 'titanium', 'Titanyum alaşımı', 'Titanium alloy', 'ERTi-32 (SFA-5.16)'),
  group(61, 'zirconium', 'Zirkonyum', 'Zirconium', 'ERZr2, ERZr3, ERZr4 (SFA-5.24)'),
  group(71, 'hardfacing', 'Sert dolgu (kaplama) örtülü elektrotlar', 'Hard-facing overlay covered electrodes', 'ECoCr-, ECu…, EFe…, EFeCr-, EFeMn-, ENiCr-C, EWCX- (SFA-5.13)'),
  group(72, 'hardfacing', 'Sert dolgu (kaplama) çıplak/özlü teller ve çubuklar', 'Hard-facing overlay bare/cored wires and rods', 'ER(C)CoCr-, ER(C)Cu…, ER(C)Fe…, ER(C)NiCr-, (E)RWCX- (SFA-5.21)'),
];

/** The groups by their F-number. */
export const FNO_GROUPS: Readonly<Record<number, FNumberGroup>> = Object.fromEntries(
  GROUPS.map((entry) => [entry.f, entry]),
);
