// The marks that MSS SP-25 asks of each product, by its Sections 12 to 18.
import type { Bilingual } from '#model/language.ts';
import { byHand } from '../../check/byHand.ts';
import { citesBehind } from '../../check/cite.ts';
import { T } from '../../check/inputs.ts';
import type { CheckCite, CheckDef, Values } from '../../check/standardDef.ts';

/**
 * Binds 6 once, so that each row of PRODUCT_MARKS passes only a clause and a number, such as
 * cite('12.7 b)', 12). Changing the 6 therefore changes the citation of every mark in the table
 * together, while a wrong number in one row is mended in that row alone. It is called while the
 * module loads, as the table is being built, so it has to stay above the table: a const that is
 * read before its own line throws. It is exported, so other modules may build their citations on
 * the same value.
 */
export const cite = citesBehind(6);

/** Only for some of the products. */
export const only =
  (...products: readonly string[]) =>
  ({ product = '' }: Values): boolean =>
    products.includes(product);

/**
 * Gives byHand one row of the table and ties it to its products through only(). The match is on
 * the whole string: a row for 'fl.gray' does not hold for 'fl.grayfit' unless both are listed.
 * With no product entered, only() compares an empty string, which no row lists, so none of these
 * marks applies. The products are plain strings, so a misspelt one compiles and its row is just
 * never asked for. Without a help text the spread adds nothing, and the options carry no help key
 * at all instead of one that is undefined.
 */
const mark = (
  id: string,
  products: readonly string[],
  label: Bilingual,
  clause: CheckCite,
  help?: Bilingual,
): CheckDef => byHand(id, label, clause, { applies: only(...products), ...(help && { help }) });

/**
 * Shared by 'fl7.rating' and 'th7.rating', so a change of wording shows for steel flanges and for
 * steel threaded fittings alike. It tells the inspector how to read a rating that is not a plain
 * class number: with "M" as 1000, 3M is 3000, and "2000 AT 100F 725 AT 925F" is two pairs of
 * pressure and temperature, 2000 at 100 °F and 725 at 925 °F. T takes the Turkish text first and
 * the English second, and both have to carry the same examples, since a reader sees the rule in
 * one language.
 */
const RATING_HELP = T(
  'Tam uyumlu üründe yalnız sınıf numarası (ör. 150); "M" = 1000 (3M). Standart dışı: "2000 AT 100F 725 AT 925F" veya "2000 CWP". Metrik: BAR / KPA ve C; sınıflar metriğe çevrilmez.',
  'Class number alone for fully conforming products (e.g. 150); "M" = 1000 (3M). Non-standard: "2000 AT 100F 725 AT 925F" or "2000 CWP". Metric: BAR / KPA and C; classes are not converted to metric.',
);

/**
 * Shared by 'th7.melt' and 'bw1.melt', the two rows that ask for the melt identification alone.
 * The conditions in it are joined: the part must be large enough and the product or material
 * specification must ask for the mark, so a missing melt number is not by itself a failure. No
 * code tests this; the text is what the inspector decides by. 'fl7.mat' and 'v18.body' ask for a
 * melt number as well, but together with other marks, and carry help texts of their own.
 */
const MELT_HELP = T(
  'Karbon, alaşımlı ve paslanmaz çelik döküm ve dövmelerde, parça boyutu izin veriyorsa ve ürün / malzeme şartnamesi istiyorsa (Bölüm 6).',
  'On carbon, alloy and stainless steel castings and forgings when part size permits and when required by the product / material specification (Section 6).',
);

/**
 * One row for each mark or group of marks to be looked for; the product in the context picks the
 * rows that hold. For 'fl.steel' these are the six 'fl7.' rows, while 'fl.gray' and 'fl.grayfit'
 * share the two 'fl1.' rows, whose citations name both 12.1 and 12.2. The digits in an id follow
 * the clause: 'fl7' is 12.7, 'th4' is 13.4, 'v18' is Section 18. An id must stay unique, because a
 * search by id, like the one in the test fixture, stops at the first match and would hide a second
 * row.
 */
export const PRODUCT_MARKS: readonly CheckDef[] = [
  mark(
    'fl7.mat',
    ['fl.steel'],
    T(
      'Malzeme: döküm → ASTM grade sembolü + döküm (melt) no; dövme / imal → ASTM şartname no + grade',
      'Material: cast → ASTM grade symbol + melt no.; forged / fabricated → ASTM spec no. + grade',
    ),
    cite('12.7 b)', 12),
    T(
      'Dökümde "STEEL" de yazılabilir. Birden fazla malzeme / grade varsa her biri işaretlenir. Dövme flanşta heat no SP-25 değil ürün standardı (ör. ASME B16.5) gereğidir.',
      'Cast may also show "STEEL". If more than one material / grade, each is identified. For forged flanges the heat no. comes from the product standard (e.g. ASME B16.5), not SP-25.',
    ),
  ),
  mark(
    'fl7.rating',
    ['fl.steel'],
    T('Basınç sınıfı (rating class)', 'Rating designation (pressure class)'),
    cite('12.7 c), 4', 12),
    RATING_HELP,
  ),
  mark(
    'fl7.temp',
    ['fl.steel'],
    T(
      'Sıcaklık: zorunlu değil; işaretlenmişse ilgili sınır basınçla birlikte',
      'Temperature: not required; if marked, with the corresponding limiting pressure',
    ),
    cite('12.7 d)', 12),
  ),
  mark(
    'fl7.size',
    ['fl.steel'],
    T('NPS (redüksiyonlu flanş / fittingde atlanabilir)', 'NPS (may be omitted on reducing flanges / fittings)'),
    cite('12.7 e), 8', 12),
  ),
  mark(
    'fl7.rj',
    ['fl.steel'],
    T('RTJ halka no (varsa): "R" + kanal no', 'Ring-joint ring number (when applicable): "R" + groove no.'),
    cite('12.7 f), 10.1', 12),
  ),
  mark(
    'fl7.b16',
    ['fl.steel'],
    T('ASME B16 uygunluk işareti (uygulanıyorsa)', 'Indication of conformance to ASME B16 (if applicable)'),
    cite('12.7 g)', 12),
  ),
  mark(
    'fl1.rating',
    ['fl.gray', 'fl.grayfit'],
    T('Basınç sınıfı (flanşlı fittingde Tablo 5’e göre)', 'Rating designation (flanged fittings per Table 5)'),
    cite('12.1 b), 12.2 b)', 11),
  ),
  mark(
    'fl1.cls',
    ['fl.gray', 'fl.grayfit'],
    T(
      'Class A veya B kullanılabiliyorsa ek malzeme işareti',
      'Supplemental material designation when Classes A or B can be used',
    ),
    cite('12.1 c), 12.2 c)', 11),
  ),
  mark(
    'fl5.mat',
    ['fl.nonfer'],
    T(
      'Malzeme (yalnız ticari ad varsa açık yazılır)',
      'Material designation (trade name spelled out if it is the only identification)',
    ),
    cite('12.5 b)', 11),
  ),
  mark(
    'fl5.rating',
    ['fl.nonfer'],
    T('Basınç: ASTM tanımı; B148 flanşta ayrıca "952"', 'Rating: ASTM designation; for B148 flanges also "952"'),
    cite('12.5 c)', 11),
  ),
  mark(
    'fl5.b1624',
    ['fl.nonfer'],
    T('ASME B16.24 uygunluk (uygulanıyorsa)', 'Conformance to ASME B16.24 (if applicable)'),
    cite('12.5 d)', 11),
  ),
  mark('fl5.size', ['fl.nonfer'], T('Boyut', 'Size'), cite('12.5 e)', 11)),
  mark(
    'fl6.cls',
    ['fl.ductile'],
    T('Basınç sınıfı (ör. 150, 300)', 'Rating class (e.g. 150, 300)'),
    cite('12.6 b)', 11),
  ),
  mark(
    'fl6.mat',
    ['fl.ductile'],
    T('Malzeme: "DUCTILE" (yer yoksa "DI")', 'Material: "DUCTILE" ("DI" where space is limited)'),
    cite('12.6 c)', 11),
  ),
  mark(
    'fl6.size',
    ['fl.ductile'],
    T('Boyut (redüksiyonluda atlanabilir)', 'Size (may be omitted on reducing items)'),
    cite('12.6 d)', 11),
  ),
  mark(
    'th7.mat',
    ['th.steel'],
    T(
      'Malzeme: "STEEL" veya AISI/SAE, ASTM, MSS grade sembolü (östenitik paslanmazda yalnız grade)',
      'Material: "STEEL" or AISI/SAE, ASTM, MSS grade symbol (austenitic stainless: grade symbol only)',
    ),
    cite('13.7 b)', 13),
  ),
  mark(
    'th7.std',
    ['th.steel'],
    T(
      'Standart uygunluğu (ör. MSS SP-83 → "SP83", B16.11 → "B16")',
      'Conformance to standard (e.g. MSS SP-83 → "SP83", B16.11 → "B16")',
    ),
    cite('13.7 c)', 13),
  ),
  mark(
    'th7.rating',
    ['th.steel'],
    T(
      'Basınç: sınıf veya CWP; dövme / çubuktan → ASME B16.11 sınıfı',
      'Rating: class or CWP; forged / barstock → ASME B16.11 class',
    ),
    cite('13.7 d)', 13),
    RATING_HELP,
  ),
  mark('th7.melt', ['th.steel'], T('Döküm (melt) tanıtımı', 'Melt identification'), cite('13.7 e), 6', 13), MELT_HELP),
  mark('th7.size', ['th.steel'], T('Boyut', 'Size'), cite('13.7 f)', 13)),
  mark(
    'th1.rating',
    ['th.gray'],
    T(
      'Basınç (Class 125 gri döküm ve drenaj fittinginde gerekmez); alaşımlı dökümde malzeme işareti',
      'Rating (not required on Class 125 gray iron or drainage fittings); material mark on alloy cast fittings',
    ),
    cite('13.1 b), c)', 12),
  ),
  mark(
    'th2.rating',
    ['th.bronze'],
    T(
      'Basınç: Class 125’te gerekmez; Class 250 → "250"; yer varsa boyut',
      'Rating: not required on Class 125; Class 250 → "250"; size when space permits',
    ),
    cite('13.2 b), c)', 12),
  ),
  mark('th3.rm', ['th.nonfer'], T('Basınç ve malzeme', 'Rating and material designation'), cite('13.3 b), c)', 12)),
  mark(
    'th4.mat',
    ['th.ductile'],
    T(
      '"DUCTILE" (yer yoksa "DI"); basınç "300" (farklı ise CWP)',
      '"DUCTILE" ("DI" if space limited); rating "300" (otherwise CWP)',
    ),
    cite('13.4 b), c)', 12),
  ),
  mark(
    'th5.mat',
    ['th.mi'],
    T(
      'Class 300 fittingde "MI"; rakorlar 150/250/300 ve Class 300 fitting için sınıf rakamı; Class 150 fittingde boyut gerekmez',
      '"MI" on Class 300 fittings; class numerals on 150/250/300 unions and Class 300 fittings; size not required on Class 150 fittings',
    ),
    cite('13.5', 12),
  ),
  mark(
    'bw1.mat',
    ['bw.steel'],
    T(
      'Malzeme: alın kaynaklı A234 / A403 / A420 / B361 / B363 / B366 → "WP" + grade (WPB, WP304, WPL6, WP6061); kaynaklı yapımda "W" eki',
      'Material: BW to A234 / A403 / A420 / B361 / B363 / B366 → "WP" + grade (WPB, WP304, WPL6, WP6061); suffix "W" if welded construction',
    ),
    cite('14.1 b)', 13),
    T(
      'MSS SP-75: WPHY-xx (ör. WPHY-52). MSS SP-43 5S / 10S: "CR" öneki (CR304). Soket kaynaklı dövme: ASTM / MSS / AISI-SAE grade; östenitikte grade sembolü yeterli.',
      'MSS SP-75: WPHY-xx (e.g. WPHY-52). MSS SP-43 5S / 10S: "CR" prefix (CR304). Socket-welding forged: ASTM / MSS / AISI-SAE grade; austenitic may show grade symbol only.',
    ),
  ),
  mark(
    'bw1.rating',
    ['bw.steel'],
    T(
      'Basınç: soket kaynaklı → B16.11 sınıfı; alın kaynaklı → boru schedule veya nominal et kalınlığı',
      'Rating: socket-welding → B16.11 class; butt-welding → pipe schedule or nominal wall designation',
    ),
    cite('14.1 c)', 14),
  ),
  mark('bw1.size', ['bw.steel'], T('Boyut', 'Size'), cite('14.1 d)', 14)),
  mark(
    'bw1.melt',
    ['bw.steel'],
    T('Döküm (melt) tanıtımı (belirtilmişse)', 'Melt identification (when specified)'),
    cite('14.1 e)', 14),
    MELT_HELP,
  ),
  mark(
    'sj.dwv',
    ['solder'],
    T(
      'Drenaj ürünlerinde "DWV", yalnız havalandırmada "VENT ONLY" (malzeme / basınç işareti gerekmez)',
      'Drainage products "DWV", dry vents only "VENT ONLY" (material / rating marks not required)',
    ),
    cite('14.2', 14),
  ),
  mark(
    'v18.body',
    ['v.steel'],
    T(
      'Gövde: malzeme, basınç sınıfı, döküm (melt) no, NPS, gerekiyorsa diş tanıtımı, varsa RTJ halka no',
      'Body: material, rating, melt identification, NPS, thread identification when required, ring-joint number when applicable',
    ),
    cite('18.1', 15),
    T(
      'Döküm, damga, dövme veya gravür ya da kalıcı plaka. İmalatta silinen işaretler kaynak dolgusu, damga, gravür veya plakayla yenilenebilir.',
      'Cast, stamped, forged or engraved, or on a permanently attached plate. Markings obliterated in manufacture may be replaced by weld deposit, stamping, engraving or plate.',
    ),
  ),
  mark(
    'v18.plate',
    ['v.steel'],
    T(
      'Tanıtım plakası: gövde malzemesi, basınç sınıfı, 100 °F’ta servis sınırı (özel sınırlar dahil), trim tanıtımı, ASME B16.34 uygunluk (uygulanıyorsa)',
      'ID plate: body material, pressure class, service limitation at 100 °F (incl. special limits), trim identification, ASME B16.34 conformance (if applicable)',
    ),
    cite('18.2', 15),
    T(
      'Gövdede olan işaret plakada tekrarlanmayabilir. Özel sınırlar: salmastra / yuva kaynaklı en yüksek basınç, basınç farkı, sıcaklık. Trim sırası (Bölüm 7): sürgü / glob / açılı STEM-DISC-SEAT; çek DISC-SEAT; çeyrek dönüş mil, kapama elemanı (+SEAT); hepsi aynı ise "TRIM" + sembol; API: "API 600 TRIM n".',
      'Markings on the body need not be repeated on the plate. Special limits: max pressure, differential pressure, temperature due to packing / seats. Trim order (Section 7): gate / globe / angle STEM-DISC-SEAT; check DISC-SEAT; quarter-turn stem, closure (+SEAT); all same "TRIM" + symbol; API: "API 600 TRIM n".',
    ),
  ),
  mark(
    'v15.marks',
    ['v.nonfer'],
    T('Gövdede: basınç, gerekiyorsa malzeme (5.3), boyut', 'On body: rating, material when required (5.3), size'),
    cite('15.1', 14),
  ),
  mark(
    'v16.marks',
    ['v.gray'],
    T(
      'Basınç (NPS ≤ 12 sınıf 125 / 250; NPS ≥ 14 doymuş buhar basıncı; yalnız ortam sıcaklığı → CWP), malzeme (A126 B / C genelde işaretlenmez; temper döküm "MI"), boyut',
      'Rating (NPS ≤ 12 class 125 / 250; NPS ≥ 14 max saturated steam rating; ambient only → CWP), material (A126 B / C usually not marked; malleable "MI"), size',
    ),
    cite('16.1', 14),
  ),
  mark(
    'v17.marks',
    ['v.ductile'],
    T(
      'Gövdede "DUCTILE" veya "DI"; basınç (plakada özel sınırlar), boyut, uygunsa plakada trim tanıtımı',
      '"DUCTILE" or "DI" on body; rating (special limits on plate), size, trim identification on nameplate when appropriate',
    ),
    cite('17.1', 14),
  ),
];
