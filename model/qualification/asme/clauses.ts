// The clauses of ASME IX that decide about procedures, welders and filler metals, each with a summary.
import { citationsOf, withDetail } from '#model/citation.ts';

const C = citationsOf('ASME-IX');

/* Procedure tests. */
export const QW451_1 = C(
  'QW-451.1',
  'Tablo QW-451.1 · Oluk kaynağıyla prosedür yeterliliği. Test parçası kalınlığı T, kapsanan esas metal kalınlığını ve en büyük yığılan metal kalınlığını belirler. Testler: 2 çekme numunesi ve eğme numuneleri.',
  'Table QW-451.1 · Procedure qualification with a groove weld. The test coupon thickness T gives the base metal thickness range and the largest deposited metal thickness. Tests: 2 tension specimens and bend specimens.',
);
export const QW451_3 = C(
  'QW-451.3',
  'Tablo QW-451.3 · Köşe kaynağı testi tüm köşe boyutlarını, esas metal kalınlıklarını ve çapları kapsar. Makro muayene: plakada 5 kesit (QW-462.4(a)); boruda 4 kesit (QW-462.4(d)).',
  'Table QW-451.3 · A fillet weld test qualifies all fillet sizes, base metal thicknesses and diameters. Macro examination: 5 sections on plate (QW-462.4(a)); 4 sections on pipe (QW-462.4(d)).',
);
export const QW403_6 = C(
  'QW-403.6',
  'QW-403.6 · Darbe şartı varsa kapsanan en küçük esas metal kalınlığı, T ve 5/8 in. (16 mm) değerlerinden küçük olanıdır. T ≤ 1/4 in. (6 mm) ise 1/2 T olur.',
  'QW-403.6 · With impact requirements the minimum base metal thickness qualified is T or 5/8 in. (16 mm), whichever is less. For T ≤ 1/4 in. (6 mm) it is 1/2 T.',
);

/* Welder tests. */
export const QW452_1B = C(
  'QW-452.1(b)',
  'Tablo QW-452.1(b) · Kaynakçının yığabileceği kaynak metali kalınlığı 2t. Test kaynağında t ≥ 1/2 in. (13 mm) ve en az 3 katman varsa sınırsız.',
  'Table QW-452.1(b) · The weld metal thickness that the welder may deposit is 2t. It is unlimited when t ≥ 1/2 in. (13 mm) with at least 3 layers in the test weld.',
);
export const QW452_3 = C(
  'QW-452.3',
  'Tablo QW-452.3 · Oluk kaynağında kaynakçının çap kapsamı, üst sınır yok. Test çapı 1 in. (25 mm) altında: kaynatılan çap ve üzeri; 1 – 2 7/8 in. (25 – 73 mm): 1 in. (25 mm) ve üzeri; 2 7/8 in. (73 mm) üstünde: 2 7/8 in. (73 mm) ve üzeri.',
  'Table QW-452.3 · Groove weld diameter ranges for welders, no upper limit. Test diameter under 1 in. (25 mm): size welded and over; 1 – 2 7/8 in. (25 – 73 mm): 1 in. (25 mm) and over; over 2 7/8 in. (73 mm): 2 7/8 in. (73 mm) and over.',
);
export const QW452_4 = C(
  'QW-452.4',
  'Tablo QW-452.4 · Küçük çaplı boruda köşe kaynağı testi. Test çapı 1 in. (25 mm) altında: kaynatılan çap ve üzeri; 1 in. (25 mm) ile 2 7/8 in. (73 mm) arasında: 1 in. (25 mm) ve üzeri. Tüm kalınlıklar kapsanır.',
  'Table QW-452.4 · Small-diameter fillet weld test. Test diameter under 1 in. (25 mm): size welded and over; 1 in. (25 mm) to under 2 7/8 in. (73 mm): 1 in. (25 mm) and over. All thicknesses are qualified.',
);
export const QW452_5 = C(
  'QW-452.5',
  'Tablo QW-452.5 · Kaynakçının köşe kaynağı testi. T ≥ 3/16 in. (5 mm): tüm esas metal kalınlıkları ve köşe boyutları, dış çap 2 7/8 in. (73 mm) ve üzeri. T < 3/16 in. (5 mm): esas metal kalınlığı T – 2T, en büyük köşe boyutu T.',
  'Table QW-452.5 · Fillet weld test for welders. T ≥ 3/16 in. (5 mm): all base metal thicknesses and fillet sizes, outside diameter 2 7/8 in. (73 mm) and over. T < 3/16 in. (5 mm): base metal thickness T – 2T, maximum fillet size T.',
);
export const QW452_6 = C(
  'QW-452.6',
  'Tablo QW-452.6 · Oluk kaynağı testi köşe kaynağını da kapsar: tüm esas metal kalınlıkları, köşe boyutları ve çaplar.',
  'Table QW-452.6 · A groove weld test also qualifies fillet welds: all base metal thicknesses, fillet sizes and diameters.',
);
export const QW461_9 = C(
  'QW-461.9',
  'Tablo QW-461.9 · Kaynakçı pozisyon ve çap kapsamı (F düz, H yatay, V düşey, O tavan). Plaka oluk testi: 1G → F; 2G → F, H; 3G → F, V; 4G → F, O; 3G+4G → F, V, O; 2G+3G+4G → tüm pozisyonlar. Boru oluk testi: 5G → F, V, O; 6G → tüm pozisyonlar; 2G+5G → tüm pozisyonlar. Not 3: boru için dış çap 2 7/8 in. (73 mm) ve üzeri.',
  'Table QW-461.9 · Welder position and diameter ranges (F flat, H horizontal, V vertical, O overhead). Plate groove test: 1G → F; 2G → F, H; 3G → F, V; 4G → F, O; 3G+4G → F, V, O; 2G+3G+4G → all positions. Pipe groove test: 5G → F, V, O; 6G → all positions; 2G+5G → all positions. Note 3: for pipe, outside diameter 2 7/8 in. (73 mm) and over.',
);
/** Why the table does not limit a procedure. */
export const QW461_9_WPS = withDetail(
  QW461_9,
  'Tablo QW-461.9 · Prosedür (WPS) için pozisyon temel değişken değildir (QW-405). Bu tablo yalnızca kaynakçının pozisyon kapsamını verir.',
  'Table QW-461.9 · Position is not an essential variable for the procedure (WPS) (QW-405). This table gives the welder position ranges only.',
);

/* Temperature and current. */
export const QW406_1 = C(
  'QW-406.1',
  'QW-406.1 · Ön ısıtmanın 100 °F (55 °C) değerinden fazla düşürülmesi yeniden yeterlilik gerektirir. En düşük ön ısıtma sıcaklığı WPS’te belirtilir.',
  'QW-406.1 · A decrease of more than 100 °F (55 °C) in the preheat temperature requires requalification. The minimum preheat temperature is specified in the WPS.',
);
export const QW406_3 = C(
  'QW-406.3',
  'QW-406.3 · Ek temel değişken: pasolar arası sıcaklığın PQR’deki en yüksek değerin 100 °F (55 °C) değerinden fazla üstüne çıkması. Üst dönüşüm sıcaklığının üstünde PWHT’den veya östenitik malzemenin çözündürme tavından sonra uygulanmaz.',
  'QW-406.3 · Supplementary essential variable: an increase of more than 100 °F (55 °C) in the maximum interpass temperature recorded on the PQR. It does not apply after PWHT above the upper transformation temperature or after solution annealing of austenitic material.',
);
export const QW407_1 = C(
  'QW-407.1',
  'QW-407.1 · Her PWHT koşulu ayrı yeterlilik gerektirir. P-No. 1–6 ve 9–15F: (1) PWHT yok; (2) alt dönüşüm sıcaklığının altında; (3) üst dönüşüm sıcaklığının üstünde; (4) üst dönüşümün üstünde, ardından alt dönüşümün altında; (5) iki dönüşüm sıcaklığı arasında. Diğer malzemeler: PWHT yok veya belirtilen sıcaklık aralığında PWHT.',
  'QW-407.1 · Each PWHT condition requires a separate qualification. P-No. 1–6 and 9–15F: (1) no PWHT; (2) below the lower transformation temperature; (3) above the upper transformation temperature; (4) above the upper, then below the lower transformation temperature; (5) between the transformation temperatures. Other materials: no PWHT, or PWHT within a specified temperature range.',
);
export const QW409_1 = C(
  'QW-409.1',
  'QW-409.1 · Ek temel değişken: ısı girdisinin artması. (a) Isı girdisi [J/mm] = gerilim × akım × 60 / ilerleme hızı [mm/dak]; ısıl verim çarpanı yoktur. (b) Birim uzunluğa yığılan kaynak metali hacmi. (c) Ölçülen ani enerji veya güç ile ısı girdisi.',
  'QW-409.1 · Supplementary essential variable: an increase in heat input. (a) Heat input [J/mm] = voltage × current × 60 / travel speed [mm/min]; there is no thermal efficiency factor. (b) Volume of weld metal deposited per unit length. (c) Heat input from the measured instantaneous energy or power.',
);
export const QW409_4 = C(
  'QW-409.4',
  'QW-409.4 · AC ile DC arasında geçiş, DC’de ise elektrot negatif (DCEN) ile elektrot pozitif (DCEP) arasında geçiş temel değişkendir.',
  'QW-409.4 · A change between AC and DC, and in DC between electrode negative (DCEN) and electrode positive (DCEP), is an essential variable.',
);
export const QW409_8 = C(
  'QW-409.8',
  'QW-409.8 · Akım aralığının değişmesi; SMAW, GTAW ve dalga biçimi kontrollü kaynak dışında gerilim aralığının değişmesi de. Akım yerine tel besleme hızı verilebilir.',
  'QW-409.8 · A change in the amperage range; also in the voltage range, except for SMAW, GTAW and waveform-controlled welding. Wire feed speed may be given instead of amperage.',
);

/* Filler metals. */
export const QW432 = C(
  'QW-432',
  'Tablo QW-432 · Dolgu metali grupları (F-No): çelik 1–6, alüminyum 21–26, bakır 31–37, nikel 41–46, titanyum 51–56, zirkonyum 61, sert dolgu 71–72.',
  'Table QW-432 · Filler metal groups (F-No.): steel 1–6, aluminum 21–26, copper 31–37, nickel 41–46, titanium 51–56, zirconium 61, hard-facing 71–72.',
);
export const QW433 = C(
  'QW-433',
  'Tablo QW-433 · Kaynakçı için diğer dolgu metali grupları. F1–F5: altlıklı ve altlıksız test ayrı ayrı; F6 → tüm F6; F21–F26 → tümü; F31–F33 ve F35–F37 → yalnız aynı F-No; F34 veya F41–F46 → F34 ve F41–F46; F51–F55 → tümü; F61 → F61; F71–F72 → yalnız aynı F-No.',
  'Table QW-433 · Alternate filler metal groups for welders. F1–F5: by test with and without backing; F6 → all F6; F21–F26 → all; F31–F33 and F35–F37 → same F-No. only; F34 or F41–F46 → F34 and F41–F46; F51–F55 → all; F61 → F61; F71–F72 → same F-No. only.',
);
export const QW442 = C(
  'QW-442',
  'Tablo QW-442 · Demir esaslı kaynak metalinin analiz grupları (A-No) 1–12: C, Cr, Mo, Ni, Mn ve Si sınırları. Tek değerler en büyük değerdir.',
  'Table QW-442 · Ferrous weld metal analysis groups (A-No.) 1 to 12: limits for C, Cr, Mo, Ni, Mn and Si. Single values are maximum values.',
);
export const QW404_4 = C(
  'QW-404.4',
  'QW-404.4 · Başka bir F-No’ya veya QW-432’de yer almayan bir dolgu metaline geçiş temel değişkendir.',
  'QW-404.4 · A change to another F-No., or to a filler metal not listed in QW-432, is an essential variable.',
);
export const QW404_5 = C(
  'QW-404.5',
  'QW-404.5 · Yalnız demir esaslı metaller: başka bir A-No’ya geçiş temel değişkendir. A-No 1 ile A-No 2 birbirini kapsar. Bileşim AWS sınıfıyla da belirtilebilir (“G” ekli sınıflar hariç).',
  'QW-404.5 · Ferrous metals only: a change to another A-No. is an essential variable. A-No. 1 and A-No. 2 qualify each other. The composition may also be designated by the AWS classification (not for classifications with a “G” suffix).',
);
