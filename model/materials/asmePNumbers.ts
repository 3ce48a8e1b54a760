// ASME IX, Table QW/QB-422: the groups of parent materials (P-numbers), as the forms of the procedure record suggest
// them.
import { I, type OptionItem } from '#model/optionItem.ts';

export const ASME_PNUMBERS: readonly OptionItem[] = [
  // Steels
  I('P1 Gr1', 'Karbon çeliği (Rm ≤ ~450 MPa)', 'Carbon steel (≈65 ksi and below)'),
  I('P1 Gr2', 'Karbon çeliği (Rm ~485–515 MPa)', 'Carbon steel (≈70–75 ksi)'),
  I('P1 Gr3', 'Karbon çeliği (Rm ~550–585 MPa)', 'Carbon steel (≈80–85 ksi)'),
  I('P1 Gr4', 'Karbon çeliği (Rm ≥ ~620 MPa)', 'Carbon steel (≈90 ksi and above)'),
  I('P3', 'C-½Mo, ½Cr-½Mo, Mn-½Mo'),
  I('P4', '1Cr-½Mo, 1¼Cr-½Mo (Grade 12, 11)'),
  I('P5A', '2¼Cr-1Mo, 3Cr-1Mo (Grade 22, 21)'),
  I('P5B', '5Cr-½Mo, 9Cr-1Mo (Grade 5, 9)'),
  I('P5C', 'Yüksek mukavemetli Cr-Mo-(V)', 'High-strength Cr-Mo-(V)'),
  I('P6', 'Martenzitik paslanmaz (410, 415)', 'Martensitic stainless (410, 415)'),
  I('P7', 'Ferritik paslanmaz (405, 409, 430)', 'Ferritic stainless (405, 409, 430)'),
  I('P8 Gr1', 'Östenitik paslanmaz (304, 316, 321, 347)', 'Austenitic stainless (304, 316, 321, 347)'),
  I('P8 Gr2', 'Östenitik paslanmaz (309, 310)', 'Austenitic stainless (309, 310)'),
  I('P8 Gr3', 'Manganlı östenitik paslanmaz (201, 202)', 'Manganese austenitic stainless (201, 202)'),
  I('P8 Gr4', 'Süper östenitik paslanmaz (S31254)', 'Super-austenitic stainless (S31254)'),
  I('P9A', '%2½ Ni çeliği', '2½% Ni steel'),
  I('P9B', '%3½ Ni çeliği', '3½% Ni steel'),
  I('P10H', 'Dubleks / süper dubleks paslanmaz', 'Duplex / super duplex stainless'),
  I('P11A', '%8 ve %9 Ni çeliği', '8% and 9% Ni steel'),
  I('P11B', 'Su verilmiş ve temperlenmiş yüksek mukavemetli çelik', 'Quenched and tempered high-strength steel'),
  I('P15E', '9Cr-1Mo-V (Grade 91)'),
  // Aluminium
  I('P21', 'Saf alüminyum ve Al-Mn (1060, 1100, 3003)', 'Pure aluminum and Al-Mn (1060, 1100, 3003)'),
  I('P22', 'Al-Mg (5052, 5154, 5454)'),
  I('P23', 'Al-Mg-Si (6061, 6063)'),
  I('P25', 'Al-Mg (5083, 5086, 5456)'),
  I('P26', 'Al-Si döküm (356.0, 443.0)', 'Al-Si cast (356.0, 443.0)'),
  // Copper
  I('P31', 'Bakır', 'Copper'),
  I('P32', 'Bakır-çinko (pirinç)', 'Copper-zinc (brass)'),
  I('P33', 'Bakır-silisyum', 'Copper-silicon'),
  I('P34', 'Bakır-nikel (90/10, 70/30)', 'Copper-nickel (90/10, 70/30)'),
  I('P35', 'Bakır-alüminyum (alüminyum bronzu)', 'Copper-aluminum (aluminum bronze)'),
  // Nickel
  I('P41', 'Nikel (N02200, N02201)', 'Nickel (N02200, N02201)'),
  I('P42', 'Nikel-bakır (N04400)', 'Nickel-copper (N04400)'),
  I(
    'P43',
    'Nikel-krom-demir/-molibden (N06600, N06625, N10276)',
    'Nickel-chromium-iron/-molybdenum (N06600, N06625, N10276)',
  ),
  I('P44', 'Nikel-molibden (N10665, N10675)', 'Nickel-molybdenum (N10665, N10675)'),
  I('P45', 'Nikel-demir-krom (N08800, N08825)', 'Nickel-iron-chromium (N08800, N08825)'),
  I('P46', 'Nikel-krom-silisyum (N08330)', 'Nickel-chromium-silicon (N08330)'),
  I('P47', 'Nikel-krom-tungsten (N06230)', 'Nickel-chromium-tungsten (N06230)'),
  // Titanium and zirconium
  I('P51', 'Titanyum (Grade 1, 2, 7)', 'Titanium (Grade 1, 2, 7)'),
  I('P52', 'Titanyum (Grade 3, 12)', 'Titanium (Grade 3, 12)'),
  I('P53', 'Titanyum alaşımı (Grade 9)', 'Titanium alloy (Grade 9)'),
  I('P61', 'Zirkonyum (R60702)', 'Zirconium (R60702)'),
  I('P62', 'Zirkonyum-niyobyum (R60705)', 'Zirconium-niobium (R60705)'),
];
