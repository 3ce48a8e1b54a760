// The tables and clauses of ISO 15614-1 that the rules cite, and the temperature limits among them.
import { citationsOf } from '#model/citation.ts';

/**
 * Binds the name of the standard once, so that the entries below give just the place in it, then
 * the Turkish text, then the English one. The two texts carry the same figures, and a changed
 * limit has to be edited in both.
 */
const C = citationsOf('ISO15614-1');

/**
 * The counts are repeated as plain text: ranges.test.ts expects the same 100 %, 2 tensile and 4
 * bend specimens from requiredTests('BW', 1), so the two must agree.
 */
export const T1 = C(
  'Table 1',
  'Tablo 1 · Seviye 1 testleri. Alın kaynağı: gözle muayene (VT) %100; 2 enine çekme numunesi; 4 enine eğme numunesi. Köşe kaynağı: gözle muayene (VT) %100; 2 makro numunesi.',
  'Table 1 · Level 1 tests. Butt weld: visual testing (VT) 100 %; 2 transverse tensile specimens; 4 transverse bend specimens. Fillet weld: visual testing (VT) 100 %; 2 macro specimens.',
);
/**
 * Butt welds name RT before UT, T-joints and branches UT before RT. The tests keep 'RT/UT' and
 * 'UT/RT' apart as two different entries.
 */
export const T2 = C(
  'Table 2',
  'Tablo 2 · Seviye 2 testleri. Alın kaynağı: gözle muayene (VT); radyografik veya ultrasonik muayene (RT/UT); yüzey çatlak muayenesi; 2 enine çekme; 4 enine eğme; 2 set darbe (Charpy); sertlik; 1 makro. T birleştirme ve dal bağlantısı: gözle muayene (VT); yüzey çatlak muayenesi; ultrasonik veya radyografik muayene (UT/RT); sertlik; 2 makro. Köşe kaynağı: gözle muayene (VT); yüzey çatlak muayenesi; sertlik; 2 makro.',
  'Table 2 · Level 2 tests. Butt weld: visual testing (VT); radiographic or ultrasonic testing (RT/UT); surface crack detection; 2 transverse tensile; 4 transverse bend; 2 impact (Charpy) sets; hardness; 1 macro. T-joint and branch connection: visual testing (VT); surface crack detection; ultrasonic or radiographic testing (UT/RT); hardness; 2 macro. Fillet weld: visual testing (VT); surface crack detection; hardness; 2 macro.',
);
/**
 * Cited for pairs of steels, and also when a typed group can't be read, because no table has been
 * chosen by then.
 */
export const T5 = C(
  'Table 5',
  'Tablo 5 · Çelik grupları için malzeme grubu kapsamı. Alt gruplar dipnot a, b ve c ile düzenlenir.',
  'Table 5 · Material group coverage for steel groups. Sub-groups are governed by footnotes a, b and c.',
);
/**
 * Cited as soon as the higher group of the test is 41 or more, whether the other one is nickel or
 * steel.
 */
export const T6 = C(
  'Table 6',
  'Tablo 6 · Nikel alaşımı ve nikel alaşımı/çelik birleşimleri için malzeme grubu kapsamı.',
  'Table 6 · Material group coverage for nickel alloys and nickel alloy/steel combinations.',
);
/**
 * One citation for two limits: with t = 30 mm and s = 25 mm the tests expect at most 60 mm
 * deposited, with s = 10 mm 20 mm.
 */
export const T7 = C(
  'Table 7',
  'Tablo 7 · Alın kaynaklarında esas malzeme ve yığılan kaynak metali kalınlığı kapsamı. t test parçasının kalınlığı, s yığılan kalınlıktır.',
  'Table 7 · Range of parent material thickness and deposited weld metal thickness of butt welds. t is the test piece thickness, s the deposited thickness.',
);
/**
 * The rows meet at 3 and 30 mm: 3 mm still belongs to the first, 30 mm already to the last. So 2
 * mm covers 1.4 to 4 mm, 10 mm covers 3 to 20 mm, and 30 mm covers 5 mm and over.
 */
export const T8 = C(
  'Table 8',
  'Tablo 8 · Seviye 2 köşe kaynağı kapsamı. Esas malzeme: t ≤ 3 mm için 0,7t – 2t; 30 mm altında 3 mm – 2t; 30 mm ve üzerinde 5 mm ve üzeri. Boğaz kalınlığı: tek pasoda 0,75a – 1,5a, çok pasoda sınırsız.',
  'Table 8 · Level 2 fillet weld range. Parent material: 0.7t – 2t for t ≤ 3 mm; 3 mm – 2t below 30 mm; 5 mm and over from 30 mm. Throat thickness: 0.75a – 1.5a for single run, unrestricted for multi-run.',
);
/**
 * A tested pipe of 60.3 mm covers 30.15 mm and over.
 */
export const T9 = C(
  'Table 9',
  'Tablo 9 · Seviye 2 boru ve dal bağlantısı çap kapsamı: 0,5D ve üzeri, üst sınır yok.',
  'Table 9 · Level 2 diameter range for pipes and branch connections: 0.5D and over, no upper limit.',
);
/**
 * The figures stay in T7 and T8. This clause adds that the deposited limit of a process binds
 * production too, with fillet weld throats as the exception.
 */
export const C_THICKNESS = C(
  '8.3.2',
  "Madde 8.3.2 · Kalınlık kapsamları Tablo 7 ve Tablo 8'e göredir. Her proses için yığılan kalınlık sınırı üretimde de geçerlidir, köşe kaynağı boğaz kalınlığı hariç.",
  'Clause 8.3.2 · Thickness ranges follow Tables 7 and 8. The deposited thickness limit for each process holds in production, except for fillet weld throats.',
);
/**
 * Both plate limits are strict: a plate test does not cover a pipe of exactly 500 mm by the first
 * rule, and one of 300 mm needs PC, PF rotated or PA rotated.
 */
export const C_DIAMETER = C(
  '8.3.3',
  "Madde 8.3.3 · Seviye 1'de çap temel değişken değildir. Seviye 2'de çap kapsamı Tablo 9'a göredir. Boru testi plaka kaynaklarını kapsar. Plaka testi boruyu D > 500 mm ise ya da D > 150 mm ve pozisyon PC (korniş), PF döner boru veya PA döner boru ise kapsar.",
  'Clause 8.3.3 · At Level 1 the diameter is not an essential variable. At Level 2 the diameter range follows Table 9. A pipe test covers plate welds. A plate test covers pipe if D > 500 mm, or if D > 150 mm in position PC (horizontal), PF rotated pipe or PA rotated pipe.',
);
/**
 * Names the same three codes as DOWNHILL_POSITIONS in conditions.ts. A change to that list has to
 * be made in these texts as well.
 */
export const C_POSITIONS = C(
  '8.4.2',
  'Madde 8.4.2 · Darbe ve sertlik şartı yoksa herhangi bir pozisyondaki test tüm pozisyonları kapsar. Düşey aşağı pozisyonlar PG, PJ ve J-L045 ayrı test parçası ister. Darbe veya sertlik şartı varsa darbe numuneleri en yüksek ısı girdili, sertlik numuneleri en düşük ısı girdili pozisyondan alınır.',
  'Clause 8.4.2 · Without impact and hardness requirements a test in any position qualifies all positions. The vertical-down positions PG, PJ and J-L045 need a separate test piece. With impact or hardness requirements, impact specimens are taken from the highest and hardness specimens from the lowest heat input position.',
);
/**
 * Coverage runs one way: a butt weld test covers fillet welds, but a fillet weld test does not
 * cover butt welds.
 */
export const C_JOINT_TYPE = C(
  '8.4.3',
  'Madde 8.4.3 · Birleştirme türü kapsamı: tam nüfuziyetli alın kaynağı kısmi nüfuziyetli alın ve köşe kaynağını kapsar; köşe kaynağı yalnızca köşe kaynağını kapsar; altlıksız tek taraflı kaynak çift taraflı ve altlıklı kaynağı kapsar; darbe veya sertlik şartı varsa tek pasodan çok pasoya ya da tersine geçilemez.',
  'Clause 8.4.3 · Joint type coverage: a full-penetration butt weld covers partial-penetration butt and fillet welds; a fillet weld covers fillet welds only; a weld from one side without backing covers welds from both sides and with backing; with impact or hardness requirements no change from single run to multi-run or vice versa is permitted.',
);
/**
 * The exception runs from AC to DC. A test on DC+ covers neither AC nor DC−. currentTypeCovered
 * applies this rule.
 */
export const C_CURRENT = C(
  '8.4.6',
  "Madde 8.4.6 · Akım türü (AC, DC, darbeli) ve polarite testtekiyle aynı olmalıdır. İstisna: örtülü elektrot kaynağında (111) AC ile yapılan test, darbe şartı yoksa DC'nin her iki polaritesini de kapsar.",
  'Clause 8.4.6 · Current type (AC, DC, pulsed) and polarity shall be as tested. Exception: for covered electrode welding (111) a test with AC also covers both DC polarities unless impact testing is required.',
);
/**
 * heatInputLimits turns these limits into the factors 1, 1.25 and 0.75. Hardness at level 1 sets
 * no lower limit.
 */
export const C_HEAT = C(
  '8.4.7',
  "Madde 8.4.7 · Isı girdisi ISO/TR 18491'e göre hesaplanır, termal verim k ISO/TR 17671-1'den alınır. Sınırlar: Seviye 1'de darbe şartı varsa üst sınır test değeridir; Seviye 2'de darbe şartı varsa üst sınır test değeri +%25; Seviye 2'de sertlik şartı varsa alt sınır test değeri −%25.",
  'Clause 8.4.7 · Heat input is calculated per ISO/TR 18491 with the thermal efficiency k from ISO/TR 17671-1. Limits: at Level 1 with impact requirements the upper limit is the tested value; at Level 2 with impact requirements the upper limit is the tested value +25 %; at Level 2 with hardness requirements the lower limit is the tested value −25 %.',
);
/**
 * "More than" leaves the limit itself allowed: with 150 °C recorded, 100 °C still passes.
 */
export const C_PREHEAT = C(
  '8.4.8',
  "Madde 8.4.8 · Kayıtlı değerin 50 °C'den fazla altındaki ön tav yeniden yeterlilik gerektirir.",
  'Clause 8.4.8 · A preheat more than 50 °C below the recorded value requires requalification.',
);
/**
 * With a tested maximum of 250 °C the general limit is 300 °C, but for group 8 at level 2 it stays
 * at 250 °C.
 */
export const C_INTERPASS = C(
  '8.4.9',
  "Madde 8.4.9 · Testteki en yüksek değerin 50 °C'den fazla üstündeki pasolar arası sıcaklık yeniden yeterlilik gerektirir. Seviye 1'de darbe şartı yoksa bu sınır aranmaz. Seviye 2'de grup 8, 10 ve 41–48 için sınır test değeridir.",
  'Clause 8.4.9 · An interpass temperature more than 50 °C above the maximum of the test requires requalification. This does not apply at Level 1 without impact requirements. At Level 2 the tested value is the limit for groups 8, 10 and 41 to 48.',
);
/**
 * The four conditions don't cover one another, whatever the temperatures. The tolerance applies
 * within one condition: 600 °C tested allows 580 to 620 °C at level 2.
 */
export const C_PWHT = C(
  '8.4.11',
  "Madde 8.4.11 · Kaynak sonrası ısıl işlem (PWHT) eklemek veya kaldırmak yeni yeterlilik gerektirir. Her ısıl işlem koşulu ayrı yeterlilik ister: alt dönüşüm sıcaklığının altında; üst dönüşüm sıcaklığının üstünde; önce üstünde, sonra altında; iki dönüşüm sıcaklığı arasında. Seviye 2'de tutma sıcaklığı toleransı ±20 °C.",
  'Clause 8.4.11 · Adding or deleting post-weld heat treatment (PWHT) requires a new qualification. Each heat treatment condition needs separate qualification: below the lower transformation temperature; above the upper transformation temperature; above, then below; between the two transformation temperatures. At Level 2 the holding temperature tolerance is ±20 °C.',
);

// In °C, as differences to the tested value.
export const PREHEAT_DECREASE_MAX = 50;
/**
 * Not valid in every case: by C_INTERPASS the allowed increase is 0 for groups 8, 10 and 41 to 48
 * at level 2, and there is no limit at level 1 without impact requirements. Whoever uses it has to
 * sort out these cases first.
 */
export const INTERPASS_INCREASE_MAX = 50;
/** How far the holding temperature may be off, at level 2. */
export const PWHT_TOLERANCE = 20;
