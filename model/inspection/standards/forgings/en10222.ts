/*
 * Describes EN 10222-1 for steel forgings as data: a list of checks, each with its inputs, its
 * citation and the function that judges it. The id of an input is the key under which its
 * evaluator reads the typed value, and the steel group comes from the context as a second
 * argument. The calculated checks take their evaluators from en10222Rules.ts, except the count of
 * re-heat-treatments, which is judged in place. Requirements that need a person's judgement are
 * built with byHand, and the shared general checks close the list.
 */
import type { Bilingual } from '#model/language.ts';
import { byHand } from '../../check/byHand.ts';
import { citesBehind } from '../../check/cite.ts';
import { generalChecks } from '../../check/generalChecks.ts';
import { mm, NO_YES, num, sel, T } from '../../check/inputs.ts';
import { atMost } from '../../check/limits.ts';
import type { CheckCite, CheckDef, StandardDef } from '../../check/standardDef.ts';
import { REPAIR_DONE } from '../../check/weldRepair.ts';
import {
  defectRemoval,
  documentType,
  hydrostaticStress,
  impact,
  orderedTest,
  testUnitMass,
  weldRepair,
} from './en10222Rules.ts';

/**
 * Binds the constant of this standard once. The citations below then give only the clause or table
 * and a number.
 */
const cite = citesBehind(2);
/**
 * num takes the unit first and returns a builder for inputs, hence the double call num('kg')('kg',
 * …) further down. Binding J here keeps the seven energy fields of the impact test in one unit.
 */
const joules = num('J');
/**
 * Both stresses of the hydrostatic check must carry the same unit, because the evaluator compares
 * one with 0.9 times the other and converts nothing.
 */
const megapascals = num('MPa');
/**
 * For fields that may stay empty without stopping the check: the second set of impact energies and
 * the two thicknesses. Their evaluators handle the gap themselves. An impact test with three
 * values is judged on those three, and a surface check with no thickness at all is left to the
 * user.
 */
const optional = { optional: true };

/**
 * The order matters, because the document check takes slice(2) as the types an order can require.
 * That leaves 3.1 and 3.2, while all four, and 'none' besides, can be received. An entry put in
 * before 3.1 would shift what can be required.
 */
const documents = ['2.1', '2.2', '3.1', '3.2'].map((id) => ({ id, label: id }));

/**
 * Builds the checks for MT, PT and UT, which differ only in id, label and clause. The standard
 * sets no acceptance class, so orderedTest never answers ok or nok: it gives na unless the test
 * was ordered, incomplete while the class is blank, and then manual with the typed class as the
 * limit. The class is an optional field because it matters only once 'ord' is yes, and the
 * evaluator asks for it at that point.
 */
const ndt = (id: string, label: Bilingual, clause: CheckCite): CheckDef => ({
  id,
  label,
  help: T(
    'EN 10222-1 kabul sınıfı VERMEZ: kabul kriteri sorgu / siparişte anlaşılır; miktar istatistiksel numune veya %100. Siparişteki sınıfı girin, sonucu raporla karşılaştırıp elle işaretleyin. Sipariş istemiyorsa U/D.',
    'EN 10222-1 gives NO acceptance class: criteria are agreed at enquiry / order; quantity statistical sample or 100 %. Enter the ordered class, compare the report and mark manually. If not ordered, N/A.',
  ),
  inputs: [
    sel('ord', 'Siparişte istendi mi', 'Ordered', NO_YES, 'no'),
    {
      id: 'cls',
      label: T('Anlaşılan kabul sınıfı / kriter', 'Agreed acceptance class / criteria'),
      kind: 'text',
      optional: true,
    },
  ],
  cite: clause,
  verified: true,
  evaluate: orderedTest,
});

/**
 * An input id here and the name its evaluator destructures must change together; otherwise the
 * evaluator reads undefined and treats the field as not filled in. The impact ids k1 to k6 also
 * carry meaning by number: 1 to 3 are the first set and required, 4 to 6 are the retest and
 * optional. The general checks come last without gen.marking and gen.mtc, since this list has its
 * own checks for marking and for the inspection document, fg.mark and fg.doc.
 */
export const en10222Checks: readonly CheckDef[] = [
  {
    id: 'fg.doc',
    label: T('Muayene belgesi tipi (EN 10204 3.1 veya 3.2)', 'Inspection document type (EN 10204 3.1 or 3.2)'),
    help: T(
      'Belge tipini alıcı belirler. 3.1: üreticinin kalite sistemi AB yetkili kuruluşunca malzemeye özgü değerlendirmeyle sertifikalı olmalı. 3.2: muayeneyi yapacak kişi / kuruluşu alıcı bildirir.',
      'The purchaser specifies the type. 3.1: manufacturer’s QA system certified by a competent EU body with a material-specific assessment. 3.2: the purchaser names the inspecting organisation / person.',
    ),
    inputs: [
      sel('req', 'Siparişte istenen', 'Required by PO', documents.slice(2), '3.1'),
      sel('got', 'Gelen belge', 'Received', [...documents, ['none', 'Yok', 'None']]),
    ],
    cite: cite('7.1.1', 13),
    verified: true,
    evaluate: documentType,
  },
  byHand('fg.content', T('Belge içeriği (EN 10168 kodları)', 'Document content (EN 10168 codes)'), cite('7.1.2', 13), {
    help: T(
      'A ticari bilgiler; B ürün tanımı (ısıl işlem; tamir yapıldıysa yeri ve kapsamı); C03 test sıcaklığı; C10–C29 çekme; C40–C43 darbe; C70; C71–C92 kimyasal; D01 işaretleme, ölçü, görsel (IGC); D02–D50 NDT; Z onay.',
      'A commercial; B product description (heat treatment; extent and location of any repairs); C03 test temperature; C10–C29 tensile; C40–C43 impact; C70; C71–C92 chemical; D01 marking, dimensional, visual (IGC); D02–D50 NDT; Z validation.',
    ),
  }),
  byHand(
    'fg.tests',
    T(
      'Zorunlu testler belgede: döküm analizi (1 / döküm), oda sıcaklığı çekme ve darbe (1 / test birimi)',
      'Mandatory tests on the certificate: cast analysis (1 / cast), room-temperature tensile and impact (1 / test unit)',
    ),
    cite('Table 1', 14),
    {
      help: T(
        'Darbe: 10222-5 östenitikte anlaşmayla isteğe bağlı. Ürün analizi, yüksek sıcaklık çekme (300 °C; dubleks 250 °C), MT / PT / UT, IGC, hidrostatik isteğe bağlıdır.',
        'Impact: optional for austenitic 10222-5 by agreement. Product analysis, elevated-temperature tensile (300 °C; duplex 250 °C), MT / PT / UT, IGC and hydrostatic are optional.',
      ),
    },
  ),
  {
    id: 'fg.unit',
    label: T('Test birimi kütlesi', 'Test unit mass'),
    help: T(
      'Alaşımsız 10222-2, tüm 10222-4 ve östenitik 10222-5: tekil ≤ 1000 kg, parti ≤ 6000 kg; diğer çelikler: 500 / 3000 kg.',
      'Non-alloy 10222-2, all 10222-4 and austenitic 10222-5: individual ≤ 1000 kg, batch ≤ 6000 kg; other steels: 500 / 3000 kg.',
    ),
    inputs: [
      sel(
        'kind',
        'Test birimi',
        'Test unit',
        [
          ['ind', 'Tekil parça', 'Individual forging'],
          ['batch', 'Parti', 'Batch'],
        ],
        'batch',
      ),
      num('kg')('kg', 'Kütle', 'Mass'),
    ],
    cite: cite('Table 2', 15),
    verified: true,
    evaluate: testUnitMass,
  },
  {
    id: 'fg.impact',
    label: T('Darbe deneyi (KV2, 3 numune)', 'Impact test (KV2, 3 test pieces)'),
    help: T(
      'EN ISO 148-1, 20 °C (aksi anlaşılmadıkça). 3 numune ortalaması ≥ belirtilen; bir değer altında olabilir ama ≥ %70. Sağlanmazsa aynı numuneden 3 ek: 6’nın ortalaması ≥ belirtilen, en çok 2 değer belirtilenin, en çok 1 değer %70’in altında. Yine olmazsa numune ürün reddedilir, kalan test biriminde yeniden test.',
      'EN ISO 148-1, 20 °C (unless agreed). Mean of 3 ≥ specified; one value may be lower but ≥ 70 %. Otherwise 3 more from the same sample: mean of 6 ≥ specified, max 2 below specified, max 1 below 70 %. If still not met the sample product is rejected and the rest of the test unit retested.',
    ),
    inputs: [
      joules('spec', 'Belirtilen en az (ortalama)', 'Specified minimum (mean)'),
      ...['1', '2', '3'].map((nr) => joules(`k${nr}`, `Değer ${nr}`, `Value ${nr}`)),
      ...['4', '5', '6'].map((nr) => joules(`k${nr}`, `Ek değer ${nr}`, `Retest value ${nr}`, optional)),
    ],
    cite: cite('9.5', 18),
    verified: true,
    evaluate: impact,
  },
  {
    id: 'fg.surface',
    label: T(
      'Yüzey kusuru giderme: kalan kalınlık ≥ en az tolerans, çukur alt kesme yapmıyor',
      'Surface defect removal: remaining thickness ≥ minimum tolerance, depression does not undercut',
    ),
    help: T(
      'Kusurlar sevkiyat / kabulden önce yontma ve / veya taşlamayla giderilir. Kalan kalınlık en az toleransın altına inecekse tamir yalnız alıcıyla anlaşmayla. Standart sayısal derinlik sınırı VERMEZ; en az kalınlık siparişteki ölçü toleransından.',
      'Defects are removed by chipping and / or grinding before despatch / acceptance. Repair below the minimum tolerance only by agreement with the purchaser. The standard gives NO numeric depth limit; the minimum thickness comes from the order tolerance.',
    ),
    inputs: [
      mm('rem', 'Kalan kalınlık', 'Remaining thickness', optional),
      mm('min', 'En az kalınlık (sipariş toleransı)', 'Minimum thickness (order tolerance)', optional),
      sel('undercut', 'Çukur çevre yüzeyin altına kesiyor mu', 'Depression undercuts the surface', NO_YES, 'no'),
      sel('agreed', 'Alıcı onayı (en az kalınlık altı)', 'Purchaser agreement (below minimum)', NO_YES, 'no'),
    ],
    cite: cite('6.7.2.2', 12),
    verified: true,
    evaluate: defectRemoval,
  },
  {
    id: 'fg.weld',
    label: T('Kaynakla yüzey tamiri yalnız alıcı onayıyla', 'Resurfacing by welding only with purchaser agreement'),
    help: T(
      'Önce yontma / taşlama, sonra kaynak ve düzleme. Kaynak EN ISO 9606-1, 15607, 15609-1, 15614-1’e göre olabilir (not). Tamirin yeri ve kapsamı sertifikada (B kodu) belirtilmeli.',
      'First chipping / grinding, then welding and levelling. Welding may follow EN ISO 9606-1, 15607, 15609-1, 15614-1 (note). Extent and location of repairs on the certificate (code B).',
    ),
    inputs: [REPAIR_DONE, sel('agreed', 'Alıcı onayı var mı', 'Purchaser agreement', NO_YES, 'no')],
    cite: cite('6.7.2.3, 7.1.2', 12),
    verified: true,
    evaluate: weldRepair,
  },
  ndt('fg.mt', T('NDT MT — EN 10228-1', 'NDT MT — EN 10228-1'), cite('9.6', 18)),
  ndt('fg.pt', T('NDT PT — EN 10228-2', 'NDT PT — EN 10228-2'), cite('9.7', 18)),
  ndt(
    'fg.ut',
    T(
      'NDT UT — EN 10228-3 (ferritik / martenzitik) / EN 10228-4 (östenitik, dubleks)',
      'NDT UT — EN 10228-3 (ferritic / martensitic) / EN 10228-4 (austenitic, duplex)',
    ),
    cite('9.8', 19),
  ),
  {
    id: 'fg.hydro',
    label: T('Hidrostatik test gerilmesi (oyuk kesitler)', 'Hydrostatic test stress (hollow sections)'),
    help: T(
      'Siparişte istenmişse her parça (aksi anlaşılmadıkça). Basınç ve süre anlaşmaya göre; nominal gerilme ≤ %90 en az ReH (veya Rp0,2). Test yoksa U/D.',
      'If ordered, every forging (unless agreed). Pressure and time by agreement; nominal stress ≤ 90 % of min ReH (or Rp0.2). If no test, N/A.',
    ),
    inputs: [
      megapascals('stress', 'Test gerilmesi', 'Test stress'),
      megapascals('reh', 'Belirtilen en az ReH / Rp0,2', 'Specified min ReH / Rp0.2'),
    ],
    cite: cite('9.10', 19),
    verified: true,
    evaluate: hydrostaticStress,
  },
  {
    id: 'fg.reheat',
    label: T('Tam yeniden ısıl işlem sayısı', 'Number of full re-heat-treatments'),
    inputs: [num()('nr', 'Sayı', 'Count')],
    cite: cite('10.2', 19),
    verified: true,
    // The limit itself is allowed, so a count of 2 passes and 3 fails with "≤ 2 ×" as the limit.
    // The rule needs no other input, which is why it has no function in en10222Rules.ts.
    evaluate: ({ nr }) => atMost(nr, 2, { unit: '×' }),
  },
  byHand(
    'fg.dim',
    T(
      'Ölçü kontrolü her parçada, siparişteki toleranslara göre',
      'Dimensional inspection on each product, to the order tolerances',
    ),
    cite('6.9, 9.11, Table 1', 13),
    {
      help: T(
        'EN 10222-1 tolerans tablosu VERMEZ; toleranslar siparişte / resimde. > 25 adet partilerde kapsam anlaşmaya göre.',
        'EN 10222-1 gives NO tolerance table; tolerances are in the order / drawing. Batches > 25 pcs: extent by agreement.',
      ),
    },
  ),
  byHand(
    'fg.visual',
    T('Görsel muayene her parçada, optik yardımcı olmadan', 'Visual testing on each product, without optical aids'),
    cite('6.7.1, 9.12, Table 1', 12),
    {
      help: T(
        'Parçalar sağlam ve kullanımı engelleyen kusurlardan arınmış olmalı; yüzey NDT ile uyumlu.',
        'Forgings sound and free from defects precluding intended use; surface compatible with NDT.',
      ),
    },
  ),
  byHand(
    'fg.mark',
    T(
      'İşaretleme: üretici, sertifikayla ilişkilendiren tanıtım no, gerekiyorsa muayene temsilcisi işareti',
      'Marking: manufacturer, identification no. relating to the certificate, inspector’s mark if required',
    ),
    cite('11', 19),
    {
      help: T(
        'Yer resimde belirtilen alanda (yoksa tedarikçi seçer). Damga uygun değilse çeliğe nötr kalıcı boya. Küçük kutulu parçalarda kutu veya etikette.',
        'Location per drawing (otherwise supplier’s choice). If stamping is not permitted, permanent paint neutral to the steel. Small boxed forgings: on box or attached tag.',
      ),
    },
  ),
  ...generalChecks().filter(({ id }) => id !== 'gen.marking' && id !== 'gen.mtc'),
];

/**
 * The steel group is asked once for the standard and reaches the evaluators as context; of those
 * in en10222Rules.ts only testUnitMass reads it. Its option ids are the keys of TEST_UNITS: 'a'
 * allows 1000 kg for an individual forging and 6000 kg for a batch, 'other' allows 500 and 3000
 * kg. A third group would need its own row there and a change to the lookup, which judges every id
 * except 'other' as 'a'. That fallback agrees with the default chosen here.
 */
export const EN_10222_1: StandardDef = {
  id: 'en10222',
  code: 'EN 10222-1',
  title: T(
    'Basınçlı ekipman için çelik dövmeler — genel şartlar (açık kalıp)',
    'Steel forgings for pressure purposes — general requirements (open die)',
  ),
  edition: '2017 (BS EN 10222-1:2017)',
  regime: 'EN',
  families: ['forging'],
  status: 'ready',
  pdf: 'EN 10222.pdf',
  scope: T(
    'Açık kalıp dövme, halka haddeleme, dövme çubuk. Kalite verileri 10222-2…-5’te. Standartta taşlama derinlik sınırı, ölçü tolerans tablosu ve NDT kabul sınıfı YOK (siparişe göre).',
    'Open die forgings, ring-rolled products, forged bars. Grade data in 10222-2…-5. No grinding depth limit, tolerance table or NDT acceptance class in the standard (per order).',
  ),
  context: [
    sel(
      'grp',
      'Çelik grubu (test birimi)',
      'Steel group (test unit)',
      [
        [
          'a',
          'Alaşımsız 10222-2, tüm 10222-4, östenitik 10222-5',
          'Non-alloy 10222-2, all 10222-4, austenitic 10222-5',
        ],
        ['other', 'Diğer çelikler', 'Other steels'],
      ],
      'a',
    ),
  ],
  checks: en10222Checks,
};
