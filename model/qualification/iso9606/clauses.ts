// The clauses of ISO 9606-1 that say what a welder's test covers, each with a summary.
import { citationsOf } from '#model/citation.ts';

/**
 * Binds the standard once, so each constant below passes only its number, the Turkish summary and
 * the English one. All three are strings, so their order is what keeps the languages apart.
 */
const C = citationsOf('ISO9606-1');

/**
 * The groups named here stand as rows in PROCESS_GROUPS. 142 has no row of its own there:
 * processCoverage falls back to the tested number, which gives the "142 only" result.
 */
export const C_PROCESS = C(
  '5.2',
  'Madde 5.2 · Her test tek bir kaynak prosesini kapsar. İstisnalar: 135 ile 138 birbirini, 121 ile 125 birbirini kapsar; 141, 143 veya 145 ile test 141, 142, 143 ve 145’i kapsar; 142 ile test yalnızca 142’yi kapsar. Kısa devre geçişiyle yapılan test diğer metal geçiş türlerini de kapsar.',
  'Clause 5.2 · Each test qualifies one welding process. Exceptions: 135 and 138 qualify each other, and so do 121 and 125; a test with 141, 143 or 145 qualifies 141, 142, 143 and 145; a test with 142 qualifies 142 only. A test with dip (short-circuit) transfer also qualifies the other metal transfer modes.',
);
/**
 * productTypeCoverage holds these limits as numbers and repeats the letters a to c in its worked
 * citations. The 25 mm limit is strict: a 25 mm pipe doesn't cover plate, a 25.1 mm pipe does.
 */
export const C_PRODUCT = C(
  '5.3',
  'Madde 5.3 · Ürün türü kapsamı: a) D > 25 mm boru testi plakayı kapsar; b) plaka testi D ≥ 500 mm sabit boruyu kapsar; c) plaka testi PA, PB, PC ve PD pozisyonlarında D ≥ 75 mm döner boruyu kapsar.',
  'Clause 5.3 · Product type coverage: a) a pipe test with D > 25 mm qualifies plate; b) a plate test qualifies fixed pipe with D ≥ 500 mm; c) a plate test qualifies rotating pipe with D ≥ 75 mm in positions PA, PB, PC and PD.',
);
/**
 * Neither weld type stands in for the other, which matches the separate tables for butt and fillet
 * welds: T9 and T10 for positions, T6 and T8 for thickness.
 */
export const C_WELD_TYPE = C(
  '5.4',
  'Madde 5.4 · Kaynak türü kapsamı: alın kaynağı testi köşe kaynağını, köşe kaynağı testi alın kaynağını kapsamaz; boru alın testi α ≥ 60° dal bağlantılarını kapsar; ek köşe test parçasıyla alın ve köşe kaynağı birlikte yeterli kılınır.',
  'Clause 5.4 · Weld type coverage: a butt weld test does not qualify fillet welds and a fillet weld test does not qualify butt welds; a pipe butt test qualifies branch connections with α ≥ 60°; a supplementary fillet test piece qualifies butt and fillet welds together.',
);
/**
 * combinedPositions cites this clause for whatever positions it gets, but adds an inclined
 * position only for butt welds: PH and PC together bring in H-L045, while either alone does not.
 */
export const C_POSITIONS = C(
  '5.8',
  'Madde 5.8 · Kaynak pozisyonları ISO 6947’ye göredir. İki pozisyonda yapılan alın kaynağı testlerinde PH ile PC birlikte H-L045’i, PJ ile PC birlikte J-L045’i de kapsar.',
  'Clause 5.8 · Welding positions are those of ISO 6947. Of butt weld tests in two positions, PH with PC also qualifies H-L045, and PJ with PC also qualifies J-L045.',
);

/**
 * Coverage runs downwards only: FM4 takes in FM3, but FM3 does not take in FM4. FM5 and FM6 form a
 * separate family. A group without a row, such as FM7, gets null and so no citation.
 */
export const T3 = C(
  'Table 3',
  'Tablo 3 · Dolgu malzemesi grubu kapsamı: FM1 veya FM2 → FM1, FM2; FM3 → FM1, FM2, FM3; FM4 → FM1, FM2, FM3, FM4; FM5 → FM5; FM6 → FM5, FM6.',
  'Table 3 · Filler material group coverage: FM1 or FM2 → FM1, FM2; FM3 → FM1, FM2, FM3; FM4 → FM1, FM2, FM3, FM4; FM5 → FM5; FM6 → FM5, FM6.',
);
/**
 * B reaches all the rutile and acid types, but none of them reaches B, and C stands alone.
 * COVERINGS must hold the same rows, because the worked citation lists the codes from there and
 * not from this text.
 */
export const T4 = C(
  'Table 4',
  'Tablo 4 · Örtülü elektrotta (111) örtü türü kapsamı: A, RA, RB, RC, RR veya R → A, RA, RB, RC, RR, R; B → A, RA, RB, RC, RR, R, B; C → C.',
  'Table 4 · Covering type coverage of covered electrodes (111): A, RA, RB, RC, RR or R → A, RA, RB, RC, RR, R; B → A, RA, RB, RC, RR, R, B; C → C.',
);
/**
 * Some letters also occur in Table 4 with another coverage, so a wire must be looked up in WIRES:
 * B gives B, R, P, V, W, Y, Z here, but A, RA, RB, RC, RR, R, B for an electrode.
 */
export const T5 = C(
  'Table 5',
  'Tablo 5 · Tel türü kapsamı: dolu tel (S) veya metal özlü tel (M) → S, M; bazik özlü tel (B) → B, R, P, V, W, Y, Z; R, P, V, W, Y veya Z → R, P, V, W, Y, Z.',
  'Table 5 · Wire type coverage: solid wire (S) or metal-cored wire (M) → S, M; basic cored wire (B) → B, R, P, V, W, Y, Z; R, P, V, W, Y or Z → R, P, V, W, Y, Z.',
);
/**
 * depositRange works this out: s = 1 gives 1–3 mm because 3 exceeds 2s, s = 2 gives 2–4 mm, and s
 * = 8 gives 3–16 mm, or 3–12 mm with 311. From s = 12 on the process no longer matters and the
 * upper limit goes.
 */
export const T6 = C(
  'Table 6',
  'Tablo 6 · Alın kaynağında yığılan metal kalınlığı kapsamı: s < 3 mm → s ile 3 mm veya 2s (büyük olan) arası; 3 ≤ s < 12 mm → 3 mm – 2s; s ≥ 12 mm → 3 mm ve üzeri, test parçası en az 3 katman. Oksi-asetilen (311) için 12 mm altında üst sınır 1,5s.',
  'Table 6 · Deposited thickness range of butt welds: s < 3 mm → s to 3 mm or 2s, whichever is greater; 3 ≤ s < 12 mm → 3 mm – 2s; s ≥ 12 mm → 3 mm and over, with at least 3 layers in the test piece. For oxyacetylene welding (311) the upper limit below 12 mm is 1.5s.',
);
/**
 * The 25 mm floor counts for pipes up to 50 mm: D = 40 halves to 20 and is lifted to 25, while D =
 * 60.3 gives 30.15. D = 25 itself still belongs to the first row and gives 25–50 mm.
 */
export const T7 = C(
  'Table 7',
  'Tablo 7 · Boru dış çapı kapsamı: D ≤ 25 mm → D – 2D; D > 25 mm → 0,5D ve üzeri, en az 25 mm.',
  'Table 7 · Outside pipe diameter range: D ≤ 25 mm → D – 2D; D > 25 mm → 0.5D and over, at least 25 mm.',
);
/**
 * The upper limit goes as early as t = 3, whereas a butt weld with s = 3 in Table 6 still stops at
 * 6 mm. Below that, t = 2 gives 2–4 mm.
 */
export const T8 = C(
  'Table 8',
  'Tablo 8 · Köşe kaynağında malzeme kalınlığı kapsamı: t < 3 mm → t ile 3 mm veya 2t (büyük olan) arası; t ≥ 3 mm → 3 mm ve üzeri.',
  'Table 8 · Material thickness range of fillet welds: t < 3 mm → t to 3 mm or 2t, whichever is greater; t ≥ 3 mm → 3 mm and over.',
);
/**
 * The rows of PH, PJ, H-L045 and J-L045 don't name the tested position; positionsQualified appends
 * it, so PH yields PA, PE, PF, PH. PB and PD have no row, so a butt test in either yields null.
 */
export const T9 = C(
  'Table 9',
  'Tablo 9 · Alın kaynağında pozisyon kapsamı (PA yatay oluk, PC korniş, PE tavan, PF düşey yukarı, PG düşey aşağı, PH/PJ boru yukarı/aşağı): PA → PA; PC → PA, PC; PE → PA, PC, PE; PF → PA, PF; PH → PA, PE, PF; PG → PG; PJ → PA, PE, PG; H-L045 → PA, PC, PE, PF; J-L045 → PA, PC, PE, PG.',
  'Table 9 · Position coverage for butt welds (PA flat, PC horizontal, PE overhead, PF vertical up, PG vertical down, PH/PJ pipe up/down): PA → PA; PC → PA, PC; PE → PA, PC, PE; PF → PA, PF; PH → PA, PE, PF; PG → PG; PJ → PA, PE, PG; H-L045 → PA, PC, PE, PF; J-L045 → PA, PC, PE, PG.',
);
/**
 * positionsQualified comes here for every weld other than "BW". The inclined positions have no
 * row, so H-L045 yields null for a fillet weld though it has a row in Table 9. PH covers PC, but
 * PJ does not.
 */
export const T10 = C(
  'Table 10',
  'Tablo 10 · Köşe kaynağında pozisyon kapsamı (PA yatay oluk, PB yatay köşe, PC korniş, PD tavan köşe, PE tavan, PF düşey yukarı, PG düşey aşağı): PA → PA; PB → PA, PB; PC → PA, PB, PC; PD veya PE → PA, PB, PC, PD, PE; PF → PA, PB, PF; PH → PA, PB, PC, PD, PE, PF; PG → PG; PJ → PA, PB, PD, PE, PG.',
  'Table 10 · Position coverage for fillet welds (PA flat, PB horizontal-vertical, PC horizontal, PD horizontal-overhead, PE overhead, PF vertical up, PG vertical down): PA → PA; PB → PA, PB; PC → PA, PB, PC; PD or PE → PA, PB, PC, PD, PE; PF → PA, PB, PF; PH → PA, PB, PC, PD, PE, PF; PG → PG; PJ → PA, PB, PD, PE, PG.',
);
/**
 * The codes are written as the keys of BACKING, in lower case with one space; backingCoverage
 * brings "SS_NB" into that form first. Coverage is not mutual: ss nb takes in ss gb, but ss gb
 * does not take in ss nb.
 */
export const T11 = C(
  'Table 11',
  'Tablo 11 · Altlık koşulu kapsamı (ss tek taraf, bs çift taraflı, nb altlıksız, mb malzeme altlığı, gb gaz altlığı, fb dekapan altlığı, ci tüketilen ek parça): ss nb → ss nb, ss mb, bs, ss gb, ss fb; ss mb veya bs → ss mb, bs; ss gb, ci veya ss fb → ss mb, bs ve kendisi.',
  'Table 11 · Backing coverage (ss single side, bs both sides, nb no backing, mb material backing, gb gas backing, fb flux backing, ci consumable insert): ss nb → ss nb, ss mb, bs, ss gb, ss fb; ss mb or bs → ss mb, bs; ss gb, ci or ss fb → ss mb, bs and itself.',
);
/**
 * This table has no map in tables.ts: layerTechnique decides it with one comparison. Exactly "ml"
 * gives both techniques, and any other string takes the single-layer row.
 */
export const T12 = C(
  'Table 12',
  'Tablo 12 · Köşe kaynağında katman tekniği kapsamı: tek katman (sl) → sl; çok katman (ml) → sl, ml.',
  'Table 12 · Layer technique coverage of fillet welds: single layer (sl) → sl; multi-layer (ml) → sl, ml.',
);
