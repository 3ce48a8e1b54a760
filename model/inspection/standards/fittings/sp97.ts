/*
 * Declares MSS SP-97 as data: the checks for branch outlet fittings, the context that selects
 * among them, and the tables to show beside them. The outlet end and angle decide which checks
 * apply; the size and class then lead the rules to the table values. Measured dimensions are
 * judged by functions from the rules module or, for the simple limits, in place. What the standard
 * leaves to other documents or to the drawing is put to the user through byHand, often with a help
 * text that says where to look.
 */
import { byHand } from '../../check/byHand.ts';
import { citesBehind } from '../../check/cite.ts';
import { generalChecks } from '../../check/generalChecks.ts';
import { deg, mm, opt, sel, T } from '../../check/inputs.ts';
import { atMost } from '../../check/limits.ts';
import { atLeastWithInches } from '../../check/minimum.ts';
import type { CheckDef, StandardDef } from '../../check/standardDef.ts';
import { en, tr } from '../../check/told.ts';
import { a45, a90, endOf, is45, scope, socket90, TOO_SMALL, threadRootWall } from './sp97Rules.ts';
import { SP97_DN, SP97_T1, SP97_TABLES, sp97ATolText } from './sp97Tables.ts';
import { npsSpan } from './toldSizes.ts';

/**
 * Sets the number once for the citations that name a page of this standard. The gap check gives a
 * reference without a page and the proof test states its page outright, so neither of them goes
 * through this function.
 */
const cite = citesBehind(3);
/**
 * Marks fields whose absence should not hold up the check: the nominal A, which the table can
 * supply, C of the 90° socket, and the socket depth at 45°, which concerns socket ends alone.
 */
const optional = { optional: true };

/** Between a fitting for several run sizes and its pipe, in mm: 1/16 in. */
const LARGEST_GAP = 1.6;
/** In degrees. */
const SMALLEST_BEVEL = 35;

/** "½–6" */
function sizesOf(wanted: string): string {
  // Looks up the class by the same ids that the context offers, such as 'S160' and not "Sch 160".
  // The first matching row is taken, so the text is right only while a class has a single row in
  // Table 1.
  const row = SP97_T1.find(({ cls }) => cls === wanted);
  // An unknown class gives an empty text, so the help loses its sizes but loading the module does
  // not fail. The help calls this for STD and lets the result speak for XS too; if their ranges
  // ever differ, the sentence has to be split.
  return row ? npsSpan(row) : '';
}

/**
 * Three checks share the outlet dimensions, and their conditions divide the contexts among them
 * without overlap: 45° goes to sp97.a45 whatever the end, 90° with a socket to sp97.sw90, and the
 * rest of 90° to sp97.a90. The checks for bevel, socket and thread look at the end alone and so
 * hold at both angles. When an angle or an end is added, go through these conditions first, or a
 * fitting may get no dimension check or the wrong one.
 */
const checks: CheckDef[] = [
  {
    id: 'sp97.scope',
    label: T('Sınıf / bağlantı / boyut Tablo 1 kapsamında', 'Class / end / size within Table 1'),
    help: T(
      tr`STD ve XS alın kaynaklı NPS ${sizesOf('STD')}; Sch 160 alın kaynaklı NPS ${sizesOf('S160')}; 3000 dişli / soket NPS ${sizesOf('3000')} (XS et bazı); 6000 dişli / soket NPS ${sizesOf('6000')} (Sch 160 et bazı). ${TOO_SMALL}`,
      en`STD and XS butt-weld NPS ${sizesOf('STD')}; Sch 160 butt-weld NPS ${sizesOf('S160')}; 3000 threaded / socket NPS ${sizesOf('3000')} (XS wall basis); 6000 threaded / socket NPS ${sizesOf('6000')} (Sch 160 wall basis). ${TOO_SMALL}`,
    ),
    inputs: [],
    cite: cite('Table 1, 3.3', 4),
    verified: true,
    figures: ['sp97-table-1', 'sp97-fig-1'],
    evaluate: scope,
  },
  {
    id: 'sp97.a90',
    label: T('90° çıkış: A (fitting yüzü – ana boru teması)', '90° outlet: A (face of fitting to crotch)'),
    help: T(
      tr`Alın kaynaklı ${sp97ATolText('bw')}; dişli ${sp97ATolText('thd')}. Nominal boşsa Tablo A2 / A3’ten alınır.`,
      en`Butt-weld ${sp97ATolText('bw')}; threaded ${sp97ATolText('thd')}. If nominal is blank it comes from Table A2 / A3.`,
    ),
    inputs: [
      mm('measured', 'Ölçülen A', 'Measured A'),
      mm('nominal', 'Nominal A (boşsa tablo)', 'Nominal A (blank → table)', optional),
    ],
    cite: cite('Tables 2 / A2, 3 / A3', 13),
    verified: true,
    figures: ['sp97-table-a2', 'sp97-table-a3'],
    // Socket outlets are kept out because they are measured by B and C and not by A. Butt-weld and
    // threaded ends share this check but not its tolerance, which is why the help tells the two
    // separately.
    applies: (context) => !is45(context) && endOf(context) !== 'sw',
    evaluate: a90,
  },
  {
    id: 'sp97.sw90',
    label: T(
      '90° soket çıkış: soket derinliği B ve C (soket dibi – fitting tabanı)',
      '90° socket outlet: socket depth B and C (socket bottom to fitting base)',
    ),
    help: T('B en az (B16.11’e göre), C en çok (Tablo A4).', 'B minimum (per B16.11), C maximum (Table A4).'),
    inputs: [mm('b', 'Soket derinliği B', 'Socket depth B'), mm('cc', 'C', 'C', optional)],
    cite: cite('Tables 4 / A4', 15),
    verified: true,
    figures: ['sp97-table-a4'],
    // The counterpart of the condition of sp97.a90; change both together, or a 90° outlet is asked
    // for both sets of dimensions or for neither. For class 6000 at NPS 1, B has to reach 12.5 mm
    // and C may not exceed 29 mm, so a C of 29.1 fails the check although B is met.
    applies: (context) => !is45(context) && endOf(context) === 'sw',
    evaluate: socket90,
  },
  {
    id: 'sp97.a45',
    label: T(
      '45° çıkış: A (fitting üstü – ana boru) en az / en çok',
      '45° outlet: A (top of fitting to run pipe) min / max',
    ),
    help: T(
      'Alın kaynaklı STD/XS Tablo A5; dişli Tablo A6; soket Tablo A7 (soket derinliği B de değerlendirilir).',
      'Butt-weld STD/XS Table A5; threaded Table A6; socket Table A7 (socket depth B also assessed).',
    ),
    inputs: [mm('a', 'Ölçülen A', 'Measured A'), mm('b', 'Soket derinliği B (SW)', 'Socket depth B (SW)', optional)],
    cite: cite('Tables 5–7 / A5–A7', 16),
    verified: true,
    figures: ['sp97-table-a5', 'sp97-table-a6', 'sp97-table-a7'],
    applies: is45,
    evaluate: a45,
  },
  {
    id: 'sp97.contour',
    label: T(
      `Kontur kaynak ağzı (boyuna kesit) ≥ ${SMALLEST_BEVEL}°`,
      `Contour weld bevel (longitudinal section) ≥ ${SMALLEST_BEVEL}°`,
    ),
    help: T(
      'Enine kesit ağzı üretici şartnamesine göredir.',
      'The transverse bevel follows the manufacturer’s specification.',
    ),
    inputs: [deg('ang', 'Ağız açısı', 'Bevel angle')],
    cite: cite('6', 6),
    verified: true,
    // The unit passed is degrees, and the limit is then told without inches, as "≥ 35 °". An angle
    // of 34.9 fails. The check has no condition, as the contour bevel sits on the run pipe side
    // and does not depend on the outlet end.
    evaluate: ({ ang }) => atLeastWithInches(ang, SMALLEST_BEVEL, '°'),
  },
  {
    id: 'sp97.gap',
    label: T(
      tr`Ana hat boyut aralığı (konsolide) oturma boşluğu ≤ ${LARGEST_GAP} mm`,
      en`Run-size consolidation gap ≤ ${LARGEST_GAP} mm`,
    ),
    help: T(
      tr`Birden çok ana boru çapına uyan (konsolide) fittinglerde boru üzerinde boşluk ≤ 1/16 in (${LARGEST_GAP} mm) (3.3, Şekil 1). Konsolide değilse U/D işaretleyin.`,
      en`For fittings covering a consolidated run-size range, the gap on the run pipe ≤ 1/16 in (${LARGEST_GAP} mm) (3.3, Fig. 1). Mark "N/A" if not consolidated.`,
    ),
    inputs: [mm('gap', 'Boşluk', 'Gap')],
    cite: { ref: '3.3, Fig. 1' },
    verified: true,
    figures: ['sp97-fig-1'],
    // The context does not ask whether a fitting covers several run sizes, so the check is offered
    // for all of them and the help asks the user to mark it as not applicable. The limit is the
    // rounded metric value: 1/16 in is 1.5875 mm, so 1.59 still passes.
    evaluate: ({ gap }) => atMost(gap, LARGEST_GAP),
  },
  byHand(
    'sp97.bwend',
    T('Alın kaynak ucu ağzı ve kök yüzü B16.25’e uygun', 'Butt-weld end bevel and root face per B16.25'),
    cite('6', 6),
    {
      // Nothing is measured here because the standard gives no tolerance of its own for this end.
      // The help quotes the name of another entry and of a choice within it, so it has to follow
      // if either is renamed.
      applies: (context) => endOf(context) === 'bw',
      help: T(
        'SP-97 ayrı tolerans vermez; ölçüm için "ASME B16.9 / B16.11 / B16.25" kaydında "Diğer alın kaynak ucu (B16.25)" seçin.',
        'SP-97 gives no separate tolerance; to measure, use the "ASME B16.9 / B16.11 / B16.25" entry with "Other butt-welding end (B16.25)".',
      ),
    },
  ),
  byHand(
    'sp97.socket',
    T(
      'Soket: en az derinlik, en az soket eti ve soket çapı B16.11’e uygun',
      'Socket: minimum depth, minimum socket wall and socket bore per B16.11',
    ),
    cite('6', 6),
    {
      // Applies at both angles. The socket depth is also measured, in sp97.sw90 at 90° and in
      // sp97.a45 at 45°, while the socket wall and the bore are decided only here, by hand.
      applies: (context) => endOf(context) === 'sw',
      help: T(
        'Sınıfa göre B16.11 Tablo 4 (ölçüm için "ASME B16.9 / B16.11 / B16.25" kaydında B16.11 soket kaynaklı). SP-97 Ek C B16.11-2011’e atıf yapar; klasördeki B16.11 1996 baskısıdır.',
        'Per B16.11 Table 4 for the class (to measure, use the "ASME B16.9 / B16.11 / B16.25" entry, B16.11 socket-welding). SP-97 Annex C references B16.11-2011; the B16.11 in the folder is the 1996 edition.',
      ),
    },
  ),
  {
    id: 'sp97.thread',
    label: T(
      'Dişli: diş kökünde (el sıkı düzlemi) et ≥ Tablo 1 schedule nominal eti',
      'Threaded: wall at thread root (hand-tight plane) ≥ nominal wall of the Table 1 schedule',
    ),
    help: T(
      'NPT diş ASME B1.20.1. Tablo 1 et bazı: 3000 → XS, 6000 → Sch 160.',
      'NPT threads per ASME B1.20.1. Table 1 wall basis: 3000 → XS, 6000 → Sch 160.',
    ),
    inputs: [
      mm('w', 'Diş kökünde ölçülen et', 'Measured wall at thread root'),
      mm('nom', 'Schedule nominal eti', 'Schedule nominal wall'),
    ],
    cite: cite('6', 6),
    verified: true,
    // Both walls have to be entered: the nominal wall of the schedule is not optional, and a
    // measured wall alone is answered with 'incomplete' and a request for it. The class tells the
    // user which schedule to look up, XS for 3000 and Sch 160 for 6000.
    applies: (context) => endOf(context) === 'thd',
    evaluate: threadRootWall,
  },
  byHand('sp97.bore', T('Delik (bore) — SP-97’de tolerans yok', 'Bore — no tolerance in SP-97'), cite('6', 6), {
    help: T(
      'SP-97 delik toleransı vermez; toleranssız ölçüler yalnız referanstır. Sipariş / üretici çizimine göre elle karar verin.',
      'SP-97 gives no bore tolerance; untoleranced dimensions are for reference only. Decide manually per PO / manufacturer drawing.',
    ),
  }),
  byHand(
    'sp97.mat',
    T(
      'Malzeme: dövme / çubuk / dikişsiz (A234, A403, A420, A815 WP dikişsiz; A105, A182, A350; B16.34 Tablo 1)',
      'Material: forging / bar / seamless (A234, A403, A420, A815 WP seamless; A105, A182, A350; B16.34 Table 1)',
    ),
    cite('5', 5),
  ),
  byHand(
    'sp97.proof',
    T('Basınç dayanımı / proof test bilgisi', 'Pressure capability / proof test information'),
    { ref: '7, Annex B', page: 19 },
    {
      help: T(
        'Hidrotest gerekmez; fitting Tablo 1 schedule’ındaki dikişsiz borunun kod hidrotestine dayanmalı. İsteğe bağlı proof test (Ek B): P = 2·S·t / D (S ana borunun gerçek çekme dayanımı, t ana boru nominal eti, D ana boru OD); patlamadan ≥ P’ye ulaşmalı ya da %105 P’ye patlamadan dayanmalı. Test düzeneği: ana boru her yanda ≥ 2 × OD, branşman uzantısı ≥ 2 × çapı. Kapsam ½–2 × boyut, ½–3 × t/D.',
        'No hydrotest required; the fitting must withstand the code hydrotest of seamless pipe of the Table 1 schedule. Optional proof test (Annex B): P = 2·S·t / D (S actual tensile of the run pipe, t nominal run wall, D run OD); must reach ≥ P before rupture, or withstand 105 % P without rupture. Assembly: run pipe ≥ 2 × OD each side, branch extension ≥ 2 × its diameter. Qualifies ½–2 × size, ½–3 × t/D.',
      ),
    },
  ),
  byHand(
    'sp97.mark',
    T(
      'İşaretleme: üretici, malzeme, sınıf, ana hat × çıkış ölçüsü, "SP 97"',
      'Marking: manufacturer, material, class, run × outlet size, "SP 97"',
    ),
    cite('4', 5),
    {
      help: T(
        '(a) üretici adı / markası; (b) ASTM malzeme tanımı (heat tanımı dahil); (c) sınıf STD, XS, SCH 160, 3000 / 3M, 6000 / 6M; (d) ana hat (veya konsolide aralık) NPS (DN) × çıkış NPS (DN); (e) "SP 97". Kabartma ve / veya damga, elektro-dağlama, vibro-kalem. Yer yoksa ters sırayla atlanır.',
        '(a) manufacturer’s name / trademark; (b) ASTM material identification (including heat identification); (c) class STD, XS, SCH 160, 3000 / 3M, 6000 / 6M; (d) run (or consolidated range) NPS (DN) × outlet NPS (DN); (e) "SP 97". Raised lettering and / or stamping, electro-etching, vibro-tool. Omitted in reverse order if no room.',
      ),
    },
  ),
  byHand(
    'sp97.heat',
    T(
      'Heat (döküm) tanımı fitting üzerinde ve MTC ile eşleşiyor',
      'Heat identification marked on the fitting and matching the MTC',
    ),
    cite('4(b)', 5),
  ),
  ...generalChecks({ markingRef: 'Section 4', markingPage: 5, markingVerified: true }),
];

/**
 * Ties the checks to the context they are judged in. The sizes on offer are the keys of SP97_DN,
 * so a size missing there cannot be chosen. The class list is the same for all ends, which lets a
 * user pick a pair that does not exist, such as a socket with the default STD; sp97.scope answers
 * that with 'manual' and a reason. The defaults describe a common start: a 90° reducing butt-weld
 * outlet of NPS 2 in STD, for which the table nominal of A is 38.1 mm.
 */
export const MSS_SP97: StandardDef = {
  id: 'mss-sp97',
  code: 'MSS SP-97',
  title: T(
    'Entegre takviyeli dövme branşman çıkışları (alın kaynaklı, soket, dişli)',
    'Integrally reinforced forged branch outlet fittings (butt-weld, socket-weld, threaded)',
  ),
  edition: '2012',
  regime: 'ASME',
  families: ['fitting'],
  status: 'ready',
  pdf: 'MSS-SP-97.pdf',
  scope: T(
    'A ölçüsü toleransları / sınırları, soket derinliği, kontur ağzı, işaretleme. Toleranssız ölçüler yalnız referanstır; delik toleransı yoktur. SP-25 işaretlemesi ayrı standart kaydındadır.',
    'A dimension tolerances / limits, socket depth, contour bevel, marking. Untoleranced dimensions are for reference only; no bore tolerance. SP-25 marking is a separate standard entry.',
  ),
  context: [
    sel(
      'end',
      'Çıkış bağlantısı',
      'Outlet end',
      [
        ['bw', 'Alın kaynaklı (BW)', 'Butt-weld (BW)'],
        ['sw', 'Soket kaynaklı (SW)', 'Socket-weld (SW)'],
        ['thd', 'Dişli (THD)', 'Threaded (THD)'],
      ],
      'bw',
    ),
    sel(
      'angle',
      'Çıkış açısı',
      'Outlet angle',
      [
        { id: '90', label: '90°' },
        { id: '45', label: '45° (lateral)' },
      ],
      '90',
    ),
    sel('nps', 'Çıkış NPS', 'Outlet NPS', opt('NPS', [...SP97_DN.keys()]), '2'),
    sel(
      'cls',
      'Sınıf',
      'Class',
      [
        { id: 'STD', label: 'STD' },
        { id: 'XS', label: 'XS' },
        { id: 'S160', label: 'Sch 160' },
        ...opt('Class', ['3000', '6000']),
      ],
      'STD',
      {
        hint: T('BW: STD / XS / Sch 160; SW ve THD: 3000 / 6000.', 'BW: STD / XS / Sch 160; SW and THD: 3000 / 6000.'),
      },
    ),
    sel(
      'fit',
      'Ana hat / çıkış (90° BW)',
      'Run / outlet (90° BW)',
      [
        ['red', 'Redüksiyonlu', 'Reducing'],
        ['full', 'Eşit çaplı (size-on-size)', 'Size-on-size (full)'],
      ],
      'red',
    ),
  ],
  checks,
  tables: SP97_TABLES,
};
