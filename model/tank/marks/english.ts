// What the system itself has written about a mark, in English. Marks bear it in Turkish alone, and tanks store it so.
import { inBoth, type Language } from '#model/language.ts';
import { phraseBook } from '#model/phraseBook.ts';
import { refText } from '#model/weldlog/code/codeCitations.ts';
import type { MarkSource } from '../record/ndtMark.ts';

/**
 * `{note}` stands for another of them, `{part}` for one of `PARTS` and `{clause}` for clauses. What stands under any other
 * name, as the code of a seam, stays as it is.
 */
// biome-ignore format: one line is one text
const NOTES: Readonly<Record<string, string>> = {
  // Added by hand
  'dikişin tamamı RT': 'RT of the whole seam',
  'segmentin tamamı RT': 'RT of the whole segment',
  'T-kesişim filmi — {clause} (s.{page}): {note}': 'T-junction film — {clause} (p.{page}): {note}',
  'film düşey kaynağın ≥ 75 mm’sini ve kesişimin iki yanında ≥ 50 mm yatay kaynağı göstermeli': 'the film has to show ≥ 75 mm of the vertical weld and ≥ 50 mm of the horizontal weld on each side of the junction',
  'kesişimin iki yanında 3 in.; yatayda ≥ 6 in., düşeyde ≥ 3 in.': '3 in. on each side of the junction; ≥ 6 in. horizontally, ≥ 3 in. vertically',
  '400 mm film, T filmlerinin %50’si yatay / %50’si düşey': '400 mm film, 50% of the T-joint films horizontal / 50% vertical',

  // Clauses from which users choose
  't ≤ 10 mm düşey dikiş — ilk 3 m’de 1, sonra her 30 m’de 1; en alt kuşakta her düşeyde 1': 'vertical joint t ≤ 10 mm — 1 in the first 3 m, then 1 per 30 m; in the lowest course 1 in each vertical joint',
  '10–25 mm düşey dikiş, her T-kesişim; en alt kuşakta 2 spot': 'vertical joint 10–25 mm, every T-junction; 2 spots in the lowest course',
  't > 25 mm düşey dikiş tam radyografi': 'vertical joint t > 25 mm: full radiography',
  'yatay dikiş — ilk 3 m’de 1, sonra her 60 m’de 1': 'horizontal joint — 1 in the first 3 m, then 1 per 60 m',
  'annular radyal dikiş, dış kenarda ≥ 150 mm film': 'annular radial joint, film ≥ 150 mm at the outer edge',
  'taban / annular dikişi vakum kutusu': 'bottom / annular joint by vacuum box',
  'gövde–taban iç ilk paso VT + MT': 'shell-to-bottom inside initial pass VT + MT',
  'gaz sızdırmaz çatı: hava + sabun / vakum kutusu': 'gas-tight roof: air + bubble solution / vacuum box',
  'V1 (ilk kuşak düşey) yüzdesi, 400 mm film': 'percentage for V1 (verticals of the first course), 400 mm film',
  'T-birleşimi, 400 mm film (%50 yatay / %50 düşey)': 'T-joint, 400 mm film (50% horizontal / 50% vertical)',
  'yatay dikiş yüzdesi, 400 mm film': 'percentage for horizontal joints, 400 mm film',
  'yarı otomatik > 20 mm: UT zorunlu': 'semi-automatic > 20 mm: UT mandatory',
  'annular radyal: 4’te 1 (≥ 355 ve > 10 mm: 2’de 1), 400 mm dış kenardan': 'annular radial: 1 in 4 (≥ 355 and > 10 mm: 1 in 2), 400 mm from the outer edge',
  'taban / annular: vakum kutusu %100 (pratik değilse PT / MT)': 'bottom / annular: vacuum box 100% (PT / MT where impracticable)',
  'taban–gövde: VT iki taraf + PT / MT / VB / sabun %100': 'bottom-to-shell: VT both sides + PT / MT / VB / bubble 100%',
  'çatı: PT / MT / VB %100 tek taraf': 'roof: PT / MT / VB 100% from one side',
  'nozul–gövde / takviye: VT + PT / MT %100': 'nozzle-to-shell / reinforcement: VT + PT / MT 100%',
  'boyuna birleşim: ilk 10 ft kaynakçı başına, sonra her 50 ft; ≥ %25 kesişimde': 'longitudinal joint: first 10 ft per welder, then every 50 ft; ≥ 25% at junctions',
  't > 1¼ in.: tam muayene': 't > 1¼ in.: complete examination',
  'çevresel birleşim: ilk 10 ft, sonra her ~100 ft': 'circumferential joint: first 10 ft, then every ~100 ft',
  'taban birleşimleri vakum kutusu ≥ 3 psi / iz gazı': 'bottom joints by vacuum box ≥ 3 psi / tracer gas',
  'açıklık / takviye kaynakları MT içten ve dıştan': 'opening / reinforcement welds MT inside and outside',
  'sıvı seviyesi üstü birleşimler: hava + köpük': 'joints above the liquid level: air + bubble solution',
  'yeni–mevcut düşey birleşim: her birleşimde 1 ek film': 'new-to-existing vertical joint: 1 additional film in each joint',
  'yeni–mevcut yatay: her 50 ft için 1 ek film': 'new-to-existing horizontal: 1 additional film per 50 ft',
  'onarılan alın kaynağı tam boy RT / UT': 'repaired butt weld RT / UT over its full length',
  'yenileme / kapı levhası kaynağı ve mevcut dikiş kesişimi': 'weld of a replacement plate / door sheet, and its junctions with existing seams',
  'kritik bölge yama kaynağı kök ve son paso MT / PT': 'patch weld in the critical zone: root and final pass MT / PT',
  'yeni gövde–taban kaynağı: dik açılı vakum kutusu / dizel': 'new shell-to-bottom weld: right-angle vacuum box / diesel',

  // API 650
  't > 25 mm düşey dikiş tam radyografi (Şekil 8.1 not 6, s.180)': 'vertical joint t > 25 mm: full radiography (Fig. 8.1 note 6, p.180)',
  'ilk 3 m — kaynakçı {codes} (t {t} mm)': 'first 3 m — welder {codes} (t {t} mm)',
  '{note}; iki kaynakçı tek spotla (8.1.2.5)': '{note}; one spot for two welders (8.1.2.5)',
  'ek 30 m spotu #{n} — {metres} m tamamlanmış düşey dikiş (t {t} mm), kaynakçıdan bağımsız': 'additional 30 m spot #{n} — {metres} m of completed vertical joints (t {t} mm), regardless of the welder',
  'en alt kuşak — tabana olabildiğince yakın spot (Şekil 8.1 not 5)': 'lowest course — spot as close to the bottom as possible (Fig. 8.1 note 5)',
  'en alt kuşak düşey dikişi — tabana olabildiğince yakın spot': 'vertical joint of the lowest course — spot as close to the bottom as possible',
  'en alt kuşak — her düşey dikişte rastgele spot (Şekil 8.1 not 3)': 'lowest course — random spot in each vertical joint (Fig. 8.1 note 3)',
  'düşey/yatay kesişim — film düşeyde ≥ 75 mm, yatayda iki yana ≥ 50 mm (Şekil 8.1 not 4)': 'vertical/horizontal junction — film ≥ 75 mm vertically, ≥ 50 mm horizontally to each side (Fig. 8.1 note 4)',
  'tank başına en az iki kesişim spotu': 'at least two junction spots per tank',
  'spotların ≥ %25’i düşey/yatay kesişimde': '≥ 25% of the spots at vertical/horizontal junctions',
  '{note} · kesişimde (≥ %25 kuralı)': '{note} · at a junction (≥ 25% rule)',
  'yatay dikiş ilk 3 m (t {t} mm, kaynakçıdan bağımsız; kesişim filmlerine ek)': 'horizontal joint, first 3 m (t {t} mm, regardless of the welder; in addition to the junction films)',
  '{note} — ilk kaynaklanan segment {code}': '{note} — first welded segment {code}',
  'ek 60 m spotu #{n} — {metres} m tamamlanmış yatay dikiş (t {t} mm)': 'additional 60 m spot #{n} — {metres} m of completed horizontal joints (t {t} mm)',
  '{part} ({count}); film ≥ 150 mm, gövde–annular dış ucunda': '{part} ({count}); film ≥ 150 mm, at the outer end under the shell',
  'taban / annular kaynağı VT + a) vakum kutusu (8.6, s.185)': 'bottom / annular weld VT + a) vacuum box (8.6, p.185)',
  'taban / annular kaynağı VT + b) iz gazı (8.6.11)': 'bottom / annular weld VT + b) tracer gas (8.6.11)',
  'iç ilk paso tüm çevrede VT + {part}': 'inside initial pass all around VT + {part}',
  'gaz sızdırmaz çatı — {part}': 'gas-tight roof — {part}',
  'alın kaynağı görsel muayene %100 (RT’ye ek)': 'butt weld visual examination 100% (in addition to RT)',
  'kaynak görsel muayene %100': 'weld visual examination 100%',

  // EN 14015
  '{note} — film {n}': '{note} — film {n}',
  '{note}; UT (not 4 / tablo)': '{note}; UT (note 4 / table)',
  '{group} %{share} (e {e} mm, {part}) — {metres} m aktif dikiş; 400 mm film (19.9.1)': '{group} {share}% (e {e} mm, {part}) — {metres} m of active seams; 400 mm film (19.9.1)',
  'T-birleşimi %{share} (e {e} mm) — {count}; 400 mm film {part} (filmlerin %50\'si yatay, %50\'si düşey)': 'T-joints {share}% (e {e} mm) — {count}; 400 mm film {part} (50% of the films horizontal, 50% vertical)',
  'kaynakçı {codes} için en az bir muayene': 'at least one examination for welder {codes}',
  'kaynak yöntemi {process}: ilk düşey / yatay birleşimde en az bir muayene': 'welding process {process}: at least one examination in the first vertical / horizontal joint',
  'paslanmaz gövde: penetrant %10 dikiş boyu (tüm kalınlıklar; yerleri müfettiş seçer, 19.4.4)': 'stainless shell: penetrant over 10% of the seam length (all thicknesses; the inspector chooses where, 19.4.4)',
  'annular radyal: {n} birleşimde 1 — 400 mm tam boy film dış kenardan (veya tam boy UT)': 'annular radial: 1 joint in {n} — full 400 mm film from the outer edge (or UT over the full length)',
  'görsel muayene %100 (diğer NDT’den önce, EN 970)': 'visual examination 100% (before other NDT, EN 970)',
  'taban kaynağı VT %100 + vakum kutusu %100 (pratik değilse PT / MT)': 'bottom weld VT 100% + vacuum box 100% (PT / MT where impracticable)',
  'annular radyal: PT / MT / vakum kutusu %100': 'annular radial: PT / MT / vacuum box 100%',
  'taban–gövde köşe: VT iki taraf + PT / MT / VB / sabun %100 (akma < 355 ve t ≤ 30: yalnız iç)': 'bottom-to-shell fillet: VT both sides + PT / MT / VB / bubble 100% (yield < 355 and t ≤ 30: inside only)',
  'taban–gövde köşe: VT iki taraf + PT / MT / VB / sabun %100 (iki taraf)': 'bottom-to-shell fillet: VT both sides + PT / MT / VB / bubble 100% (both sides)',
  'çatı / çatı–gövde: PT / MT / VB %100 tek taraf': 'roof / roof-to-shell: PT / MT / VB 100% from one side',
  'nozul–gövde: VT + PT / MT %100': 'nozzle-to-shell: VT + PT / MT 100%',
  'takviye plakası–gövde: VT + sabun köpüğü %100': 'reinforcing plate-to-shell: VT + bubble solution 100%',
  'nozul–takviye plakası: VT + PT / MT %100': 'nozzle-to-reinforcing plate: VT + PT / MT 100%',

  // API 620
  't {t} mm > 1¼ in. (31,75 mm); birleşime dik çekme gerilmesi > 0,1 × en düşük çekme dayanımı kabul edildi: tam boy RT / UT': 't {t} mm > 1¼ in. (31.75 mm); tensile stress across the joint assumed > 0.1 × minimum tensile strength: RT / UT over the full length',
  'tam radyografi birleşim verimi: ana boyuna birleşim tam boy RT / UT': 'joint efficiency for full radiography: main longitudinal joint RT / UT over its full length',
  'tam verim: çevresel birleşim, boyuna birleşim kesişiminin her iki yanında 3 in. muayene': 'full efficiency: circumferential joint examined for 3 in. on each side of its junction with a longitudinal joint',
  'kalıcı altlık şeritli birleşim: ilk iki paso sonrası ve bitmiş birleşim MT': 'joint with a permanent backing strip: MT after the first two passes and of the finished joint',
  'tabana oturan tank: taban birleşimleri vakum kutusu (≥ 3 psi) + köpük veya iz gazı': 'tank resting on its bottom: bottom joints by vacuum box (≥ 3 psi) + bubble solution, or tracer gas',
  'düzgün mesnetsiz taban: ana alın birleşimi spot': 'bottom without uniform support: main butt joint: spot examination',
  'takviye plakası–cidar arası 15 psi hava + köpük (telltale delik)': '15 psi air between reinforcing plate and wall + bubble solution (telltale hole)',
  'açıklık / takviye bağlantı kaynağı içten ve dıştan MT': 'attachment weld of opening / reinforcement MT inside and outside',
  'sıvı seviyesi üstü birleşimler: iç hava (2 psi veya Pg/2) + köpük (çatı birleşimleri spot RT’den muaf, Tablo 5-2)': 'joints above the liquid level: internal air (2 psi or Pg/2) + bubble solution (roof joints exempt from spot RT, Table 5-2)',
  'alın kaynağı görsel muayene (RT / UT’ye ek)': 'butt weld visual examination (in addition to RT / UT)',
  'köşe kaynağı görsel muayene': 'fillet weld visual examination',
  'ilk 10 ft (3048 mm) — kaynakçı {codes} (t {t} mm; karşı taraf kaynakçıları tek spot, 7.17.3.3)': 'first 10 ft (3048 mm) — welder {codes} (t {t} mm; one spot for welders on opposite sides, 7.17.3.3)',
  'ilk 10 ft (3048 mm) — kaynakçı {codes} (t {t} mm)': 'first 10 ft (3048 mm) — welder {codes} (t {t} mm)',
  'ek {feet} ft spotu #{n} — {metres} m tamamlanmış {part} birleşim (t {t} mm), kalan kesir dahil': 'additional {feet} ft spot #{n} — {metres} m of completed {part} joints (t {t} mm), the remaining fraction included',
  'kaynak prosedürü {wps}: en az bir spot': 'welding procedure {wps}: at least one spot',
  'spotların ≥ %25’i kesişimde, tank başına en az 2': '≥ 25% of the spots at junctions, at least 2 per tank',
  '{note} · kesişimde (≥ %25, tank başına ≥ 2; 3 in. her yana, 7.15.6.2)': '{note} · at a junction (≥ 25%, ≥ 2 per tank; 3 in. to each side, 7.15.6.2)',

  // Insert plates, and openings on seams
  'yeni kaynak tam boy görsel muayene': 'new weld visual examination over its full length',
  'alın kaynağı görsel muayene %100': 'butt weld visual examination 100%',
  '{tag}: açıklıklı insert / kalınlaştırılmış insert plaka–gövde alın kaynağı tam RT': '{tag}: insert with opening / thickened insert plate, butt weld to the shell full RT',
  '{tag}: kuşak yüksekliğinde insert — aynı kuşağın ana birleşimleri kadar (spot)': '{tag}: full-height insert — as the main joints of the same course (spot)',
  '{tag}: kuşaktan kısa insert plaka çevre alın kaynağı tam muayene': '{tag}: insert plate shorter than its course, periphery butt weld fully examined',
  '{tag}: kuşaktan kısa insert plaka çevresi tam RT': '{tag}: insert plate shorter than its course, periphery full RT',
  '{note} (açıklıksız insert: d kapsamı dışı — muhafazakâr uygulandı)': '{note} (insert without opening: not covered by d — applied conservatively)',
  '{tag}: kuşak yüksekliğinde insert — > 25 mm düşey tam RT (8.1.2.2 c)': '{tag}: full-height insert — vertical > 25 mm, full RT (8.1.2.2 c)',
  '{tag}: kuşak yüksekliğinde insert — düşey dikiş, komşu kuşak kuralı (8.1.2.2 {class})': '{tag}: full-height insert — vertical joint, rule of the adjacent course (8.1.2.2 {class})',
  '{tag}: insert düşey/yatay kesişimi (8.1.2.2 {class})': '{tag}: vertical/horizontal junction of the insert (8.1.2.2 {class})',
  '{tag}: pad altında kalan dikiş taşlanır ve %100 RT': '{tag}: seam under the pad ground flush and 100% RT',
  '{tag}: kesik bölgesindeki gövde dikişi %100 MT / PT': '{tag}: shell seam at the cut-out 100% MT / PT',
  '{tag}: dikiş üzerinde açıklık (Alıcı kabulü) — dikiş açıklık çapının 3 katı ({film} mm) boyunca tam RT': '{tag}: opening on a seam (Purchaser accepted) — seam fully radiographed over 3× opening diameter ({film} mm)',

  // API 653
  'alın kaynağı onarımı tam boy RT veya UT (12.2.1.x c ek filmleri bu durumda uygulanmaz)': 'repair of a butt weld RT or UT over its full length (the additional films of 12.2.1.x c do not apply then)',
  'yeni kaynak / oyuk tam boy görsel': 'new weld / gouge: full-length visual examination',
  'yeni plaka–mevcut plaka düşey birleşimi: her birleşimde 1 ek film (API 650 8.1.2.2’ye ek)': 'vertical joint of a new plate to an existing one: 1 additional film in each joint (in addition to API 650 8.1.2.2)',
  'yeni plaka–mevcut plaka: her düşey/yatay kesişim RT': 'new plate to existing plate: every vertical/horizontal junction RT',
  'yeni–mevcut yatay kaynak: her 50 ft (15,24 m) için 1 ek film — {n}': 'new-to-existing horizontal weld: 1 additional film per 50 ft (15.24 m) — {n}',
  't > 1 in.: oyulmuş kök ve son paso (her iki taraf) tam boy MT / PT': 't > 1 in.: back-gouged root and final pass (both sides) MT / PT over the full length',
  'yeni gövde–taban kaynağı: dik açılı vakum kutusu + köpük (veya hafif dizel) tam boy': 'new shell-to-bottom weld: right-angle vacuum box + bubble solution (or light diesel) over the full length',
  'ilk paso: karşı tarafa hafif dizel, ≥ 4 saat bekleme, kılcal sızma kontrolü': 'initial pass: light diesel on the opposite side, left for ≥ 4 hours, checked for wicking',
  'yeni–mevcut yatay segmentler ({where}): her 50 ft için 1 ek film — {n}': 'new-to-existing horizontal segments ({where}): 1 additional film per 50 ft — {n}',
  'onarılan yatay segmentler {codes}: tam boy RT / UT': 'repaired horizontal segments {codes}: RT / UT over their full length',
  'yeni–yeni yatay segmentler {codes}: API 650 8.1.2.3 kuralları (ilk 3 m spotu)': 'new-to-new horizontal segments {codes}: rules of API 650 8.1.2.3 (first 3 m spot)',
  'yeni / onarılan segment kaynakları tam boy görsel': 'welds of new / repaired segments: full-length visual examination',
  'yeniden kurulan tank: yeni kaynakların mevcut dikişlerle kesişimlerinin %25\'i ({count})': 'reconstructed tank: 25% of the junctions of new welds with existing seams ({count})',
  'kritik bölgede annular alın onarımı: kaynak öncesi VT, kök ve son paso MT / PT, son paso sonrası UT': 'repair of an annular butt weld in the critical zone: VT before welding, root and final pass MT / PT, UT after the final pass',
  'kök ve son paso MT / PT': 'root and final pass MT / PT',
  'yeniden kurulan tank: her annular alın birleşimi RT (API 650 8.1.2.9, dış kenarda ≥ 150 mm)': 'reconstructed tank: every annular butt joint RT (API 650 8.1.2.9, ≥ 150 mm at the outer edge)',
  'taban: yeni kaynakların tam boyu görsel (API 650 8.5)': 'bottom: full-length visual examination of new welds (API 650 8.5)',
  'yama kaynağı / onarım: API 650 7.3.3 yöntemlerinden biri (vakum kutusu / iz gazı)': 'patch weld / repair: one of the methods of API 650 7.3.3 (vacuum box / tracer gas)',
  'kaynakla onarılan taban alanı: MT veya PT + vakum kutusu / iz gazı': 'bottom area repaired by welding: MT or PT + vacuum box / tracer gas',
  'kritik bölgede (gövde iç kenarından 3 in.) yama kaynağı: kök ve son paso VT + MT / PT tam boy': 'patch weld in the critical zone (3 in. from the inside edge of the shell): root and final pass VT + MT / PT over the full length',
  '{tag}: daire yenileme plakası, t > 1 in. → tam RT': '{tag}: circular replacement plate, t > 1 in. → full RT',
  '{tag}: daire yenileme plakası — kalınlıktan bağımsız en az 1 film': '{tag}: circular replacement plate — at least 1 film regardless of thickness',
  '{part}: t > 1 in. → düşey birleşimler tam RT': '{part}: t > 1 in. → vertical joints full RT',
  '{part}: köşe filmi': '{part}: corner film',
  '{part}: en az bir düşey birleşim filmi': '{part}: at least one film in a vertical joint',
  '{part}: en az bir yatay birleşim filmi': '{part}: at least one film in a horizontal joint',
  '{tag}: düşey kesim mevcut yatay dikişi kesiyor — yeni kaynak kök (oyulmuş) ve son paso MT / PT; mevcut yatay dikiş kesişimin iki yanında 6 in. MT / PT': '{tag}: the vertical cut crosses an existing horizontal seam — new weld root (back-gouged) and final pass MT / PT; existing horizontal seam MT / PT for 6 in. on each side of the junction',
  '{tag}: onarım kaynağı ile mevcut gövde dikişi kesişimi RT': '{tag}: junction of the repair weld with an existing shell seam RT',
  '{tag}: kusur bulundu → onarılan kaynakta %100 RT': '{tag}: defect found → 100% RT of the repaired weld',

  // Beside a rejected film
  'reddedilen filmin {part} yanına bir ek film (veya 1 m UT)': 'one additional film on the {part} of the rejected one (or 1 m UT)',
  'red spot: aynı dikişte {part} yanda ek spot (yeri müfettiş seçer); red sürerse sınır bulunana kadar devam': 'rejected spot: additional spot in the same seam on the {part} (the inspector chooses where); if rejected again, continue until the limit is found',
  'reddedilen spotun {part} yanı — ek spot (filmde kusur ile kenar arası ≥ 75 mm sağlam kaynak varsa gerekmez: gerekçeyle kaldırın)': '{part} of the rejected spot — additional spot (not needed where the film shows ≥ 75 mm of sound weld between defect and edge: dismiss it with a reason)',
  '{clause} uygulaması — kesişim geometrisi için uygulama yorumu: kesişim filmi red → yatay dikişte kesişim kapsamının iki yanına ve düşey dikişte kesişimden uzağa birer ek film ({part})': '{clause} as applied to a junction: junction film rejected → one additional film on each side of the junction in the horizontal seam, and one away from it in the vertical seam ({part})',
};

// biome-ignore format: one line is one text
const PARTS: Readonly<Record<string, string>> = {
  'a) çift taraflı / altı görülen destek — radyal dikişlerin %10’u': 'a) double-welded / backing inspected from below — 10% of the radial joints',
  'b) kalıcı destek / altı görülmeyen — radyal dikişlerin %50’si': 'b) permanent backing / not inspected from below — 50% of the radial joints',
  'a) manyetik parçacık': 'a) magnetic particle',
  'b/c) sıvı penetrant (sızıntı)': 'b/c) liquid penetrant (leak)',
  'd) dizel / nüfuz eden yağ ≥ 4 saat': 'd) diesel / penetrating oil ≥ 4 hours',
  'e) dik açılı vakum kutusu': 'e) right-angle vacuum box',
  'a) iç hava basıncı + köpük': 'a) internal air pressure + bubble solution',
  'b) vakum kutusu (8.6)': 'b) vacuum box (8.6)',
  'c) belirtisiz PT (8.4.4)': 'c) PT without indications (8.4.4)',
  'akma ≥ 355': 'yield ≥ 355',
  'akma < 355': 'yield < 355',
  'paslanmaz': 'stainless',
  'YATAY': 'HORIZONTAL',
  'DÜŞEY': 'VERTICAL',
  'boyuna': 'longitudinal',
  'çevresel': 'circumferential',
  '{tag} kapı levhası': '{tag} door sheet',
  '{tag} yenileme plakası': '{tag} replacement plate',
  'alt/sol': 'lower/left side',
  'üst/sağ': 'upper/right side',
  'yatay {code} sol': 'horizontal {code} left',
  'yatay {code} sağ': 'horizontal {code} right',
  'düşey {code} aşağı': 'vertical {code} down',
  'düşey {code} yukarı': 'vertical {code} up',
};

/**
 * Has to stand before `noteOf`, whose table of handlers reads it at once while it is being built.
 * `noteOf` itself is not ready at that moment, which is why its own handler for `{note}` is
 * wrapped in a function and looked up at the time of the call. No handlers are given here, so a
 * tag or a seam code inside a part is carried over as it is: "yatay {code} sol" becomes
 * "horizontal {code} left" around the same code. Within a note, "gaz sızdırmaz çatı — b) vakum
 * kutusu (8.6)" needs both books: the frame comes from `NOTES`, the words behind the dash from
 * `PARTS`.
 */
const partOf = phraseBook(Object.entries(PARTS));

/** Undefined for a text that a user has written. */
const noteOf = phraseBook(Object.entries(NOTES), {
  '{note}': (note) => noteOf(note),
  '{part}': partOf,
  '{clause}': (clause) => inBoth((lang) => refText(clause, lang)),
});

/** The same source for a reader of that language. */
export function sourceIn(source: MarkSource, lang: Language): MarkSource {
  // The standard and the page are not taken out, because they read the same in both languages and
  // come along with the copy below.
  const { kind, edition, clause, note } = source;
  // Turkish is the language in which the texts are stored, so the source itself goes back, not a
  // copy. Marks from a request or an import are returned as they are for English readers too:
  // nothing in them is looked up in the tables.
  if (lang === 'tr' || kind === 'request' || kind === 'import') return source;
  // A copy, so that the tank keeps its Turkish text and the translation lives in what is shown
  // alone; storing the result would put English notes where the tables expect Turkish ones.
  // Edition, clause and note may each be missing, and are then not added as empty fields. A note
  // that the book does not know was written by a user and stays word for word. "dikişin tamamı RT"
  // comes out as "RT of the whole seam". A system text that is reworded without its entry in
  // `NOTES` would stay Turkish here without any error.
  return {
    ...source,
    ...(edition && { edition: refText(edition, lang) }),
    ...(clause && { clause: refText(clause, lang) }),
    ...(note && { note: noteOf(note)?.en ?? note }),
  };
}
