// The tables of AWS D1.1 that decide about procedures, welders and preheat, each with a summary.
import { citationsOf } from '#model/citation.ts';

const C = citationsOf('AWS-D1.1');

/* Procedure tests. */
export const T6_1 = C(
  'Table 6.1',
  'Tablo 6.1 · Kaynak yöntemi şartnamesi (WPS) yeterliliği. Plaka testi yalnızca test edildiği pozisyonu kapsar: 1G ve 1F düz (F), 2G ve 2F düz ile yatay (F, H), 3G ve 3F düşey (V), 4G ve 4F tavan (OH).',
  'Table 6.1 · Welding procedure specification (WPS) qualification. A plate test qualifies only the position tested: 1G and 1F flat (F), 2G and 2F flat and horizontal (F, H), 3G and 3F vertical (V), 4G and 4F overhead (OH).',
);
export const T6_2 = C(
  'Table 6.2',
  'Tablo 6.2 · Tam nüfuziyetli (CJP) oluk kaynağıyla kaynak yöntemi şartnamesi (WPS) yeterliliği. Numuneler ve kapsanan kalınlık test plakasının kalınlığı T’ye bağlıdır: 1/8 in (3 mm) ile 2T arası, 1 in (25 mm) ve üzeri plakada üst sınır yok. Elektrocüruf/elektrogaz (ESW/EGW) satırı: 0,5T ile 1,1T arası.',
  'Table 6.2 · Welding procedure specification (WPS) qualification with complete joint penetration (CJP) groove welds. The specimens and the thickness qualified depend on the test plate thickness T: 1/8 in (3 mm) to 2T, no upper limit for plates of 1 in (25 mm) and over. Electroslag/electrogas (ESW/EGW) row: 0.5T to 1.1T.',
);
export const T6_3 = C(
  'Table 6.3',
  'Tablo 6.3 · Kısmi nüfuziyetli (PJP) oluk kaynağıyla kaynak yöntemi şartnamesi (WPS) yeterliliği. Testler arasında 3 makro numunesi vardır. Kapsanan en büyük oluk derinliği, test edilen oluk derinliği D’dir.',
  'Table 6.3 · Welding procedure specification (WPS) qualification with partial joint penetration (PJP) groove welds. The tests include 3 macroetch specimens. The maximum groove depth qualified is the test groove depth D.',
);
export const T6_4 = C(
  'Table 6.4',
  'Tablo 6.4 · Köşe kaynağıyla kaynak yöntemi şartnamesi (WPS) yeterliliği. Plaka T-testinde üç yüzde makro muayene, ayrıca sarf malzeme doğrulama testi. Kapsanan kalınlık 1/8 in (3 mm) ve üzeri, üst sınır yok.',
  'Table 6.4 · Welding procedure specification (WPS) qualification with fillet welds. Plate T-test with macroetch on three faces, and a consumables verification test. Thickness qualified 1/8 in (3 mm) and over, no upper limit.',
);
export const T6_6 = C(
  'Table 6.6',
  'Tablo 6.6 · Örtülü elektrot (SMAW), tozaltı (SAW), gazaltı (GMAW), özlü tel (FCAW) ve TIG (GTAW) kaynağında WPS yeniden yeterliliği gerektiren PQR değişiklikleri: dolgu metali; akım, gerilim, tel sürme hızı ve ilerleme hızı yüzdeleri; polarite; ön tav; pozisyon.',
  'Table 6.6 · PQR changes that require WPS requalification for SMAW, SAW, GMAW, FCAW and GTAW: filler metal; percentages of amperage, voltage, wire feed speed and travel speed; polarity; preheat; position.',
);
export const T6_8 = C(
  'Table 6.8',
  'Tablo 6.8 · Charpy darbe (CVN) testi istendiğinde ek temel değişkenler: grup numarası; en küçük kalınlık; pasolar arası sıcaklıkta 56 °C’den (100 °F) fazla artış; ısıl işlem; ısı girdisinde artış.',
  'Table 6.8 · Supplementary essential variables when Charpy V-notch (CVN) testing is required: group number; minimum thickness; an interpass temperature increase of more than 100 °F (56 °C); heat treatment; an increase in heat input.',
);

/* Tests in pipe and tube, of procedures and welders. */
export const CLAUSE_10 = C(
  '10',
  'Madde 10 · Boru ve profil yapıları. Boru testleri (5G, 6G, 6GR) kendi tablolarıyla yeterli kılar. Plaka testlerinin tabloları bu pozisyonları içermez.',
  'Clause 10 · Tubular structures. Tests in pipe (5G, 6G, 6GR) qualify by tables of their own. The tables of the plate tests do not list these positions.',
);

/* Welder tests. */
export const T6_11 = C(
  'Table 6.11',
  'Tablo 6.11 · Kaynakçı yeterliliği, plaka testleri. Oluk testi: 1G düz (F); 2G düz ve yatay (F, H); 3G düz, yatay ve düşey (F, H, V); 4G düz ve tavan (F, OH); 3G ile 4G birlikte tüm pozisyonlar. Köşe testi: 1F düz; 2F düz ve yatay; 3F düz, yatay ve düşey; 4F düz, yatay ve tavan; 3F ile 4F birlikte tüm pozisyonlar.',
  'Table 6.11 · Welder qualification, plate tests. Groove test: 1G flat (F); 2G flat and horizontal (F, H); 3G flat, horizontal and vertical (F, H, V); 4G flat and overhead (F, OH); 3G with 4G all positions. Fillet test: 1F flat; 2F flat and horizontal; 3F flat, horizontal and vertical; 4F flat, horizontal and overhead; 3F with 4F all positions.',
);
export const T6_12 = C(
  'Table 6.12',
  'Tablo 6.12 · Kaynakçı ve kaynak operatörü yeterliliği, plaka testleri. 3/8 in (10 mm) oluk testi 1/8 in (3 mm) ile 2T arasını, 1 in (25 mm) ve üzeri test sınırsız kalınlığı kapsar.',
  'Table 6.12 · Welder and welding operator qualification, plate tests. A 3/8 in (10 mm) groove test qualifies 1/8 in (3 mm) to 2T, a test of 1 in (25 mm) or over unlimited thickness.',
);

/* Prequalified procedures. */
export const T5_11 = C(
  'Table 5.11',
  'Tablo 5.11 · Ön onaylı en düşük ön tav ve pasolar arası sıcaklık. Çelik kategorisine (A–G) ve kaynak noktasındaki en kalın parçanın kalınlığına bağlıdır.',
  'Table 5.11 · Prequalified minimum preheat and interpass temperature. It depends on the steel category (A–G) and the thickness of the thickest part at the point of welding.',
);
