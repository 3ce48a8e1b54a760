/*
 * Lists the markings that SP-25 asks for and narrows them to the chosen kind of product. The
 * product id selected in the context is the single key: the applies conditions read it, either
 * through its prefix or by matching whole ids, and checks without a condition are shown for every
 * product. The per-product marks come from sp25Marks.ts and are placed between the manufacturer's
 * mark and the checks on how the marking is done. The entries written out here are made by byHand,
 * so the inspector decides each of them.
 */
import { byHand } from '../../check/byHand.ts';
import { generalChecks } from '../../check/generalChecks.ts';
import { sel, T } from '../../check/inputs.ts';
import type { CheckDef, StandardDef, Values } from '../../check/standardDef.ts';
import { cite, only, PRODUCT_MARKS } from './sp25Marks.ts';

/** The first letters tell flanged (fl), threaded (th) and welded (bw) products, and valves (v). */
const SP25_PRODUCTS = [
  [
    'fl.steel',
    'Çelik flanş / flanşlı fitting / flanşlı rakor (12.7)',
    'Steel flange / flanged fitting / flanged union (12.7)',
  ],
  ['fl.gray', 'Gri dökme demir flanş (12.1)', 'Gray iron flange (12.1)'],
  ['fl.grayfit', 'Gri dökme demir flanşlı fitting (12.2)', 'Gray iron flanged fitting (12.2)'],
  [
    'fl.mfronly',
    'Gri dökme demir flanşlı rakor 125/250, bronz flanş / rakor (12.3, 12.4)',
    'Gray iron flanged union 125/250, bronze flange / union (12.3, 12.4)',
  ],
  [
    'fl.nonfer',
    'Bronz / pirinç / demir dışı flanşlı fitting (12.5)',
    'Bronze / brass / non-ferrous flanged fitting (12.5)',
  ],
  ['fl.ductile', 'Sünek dökme demir flanş / flanşlı fitting (12.6)', 'Ductile iron flange / flanged fitting (12.6)'],
  ['th.steel', 'Çelik dişli fitting ve rakor (13.7)', 'Steel threaded fitting and union (13.7)'],
  ['th.gray', 'Gri dökme demir dişli fitting (13.1)', 'Gray iron threaded fitting (13.1)'],
  [
    'th.bronze',
    'Bronz / pirinç dişli fitting ve rakor somunu (13.2)',
    'Bronze / brass threaded fitting and union nut (13.2)',
  ],
  ['th.nonfer', 'Diğer demir dışı alaşım dişli fitting (13.3)', 'Other non-ferrous threaded fitting (13.3)'],
  [
    'th.ductile',
    'Sünek demir Class 300 dişli fitting / rakor (13.4)',
    'Ductile iron Class 300 threaded fitting / union (13.4)',
  ],
  ['th.mi', 'Temper (malleable) döküm dişli fitting / rakor (13.5)', 'Malleable iron threaded fitting / union (13.5)'],
  ['th.plug', 'Demir esaslı dişli tapa, burç, kontra somun (13.6)', 'Ferrous threaded plug, bushing, locknut (13.6)'],
  [
    'bw.steel',
    'Çelik alın kaynaklı / soket kaynaklı fitting, rakor somunu (14.1)',
    'Steel butt-welding / socket-welding fitting, union nut (14.1)',
  ],
  ['solder', 'Lehim birleşimli fitting (14.2)', 'Solder joint fitting (14.2)'],
  [
    'v.steel',
    'Çelik vana — gövde ve tanıtım plakası (18.1, 18.2)',
    'Steel valve — body and identification plate (18.1, 18.2)',
  ],
  ['v.nonfer', 'Pirinç / bronz / demir dışı gövdeli vana (15.1)', 'Brass / bronze / non-ferrous body valve (15.1)'],
  ['v.gray', 'Gri dökme demir vana (16.1)', 'Gray iron valve (16.1)'],
  ['v.ductile', 'Sünek dökme demir vana (17.1)', 'Ductile iron valve (17.1)'],
] as const;

/**
 * The prefix includes the dot, so only ids of the form 'v.something' match. The empty default
 * covers a product that has not been chosen: it matches no prefix, and the valve check stays
 * hidden instead of throwing on undefined.
 */
const isValve = ({ product = '' }: Values): boolean => product.startsWith('v.');
/**
 * Matches every flange, flanged fitting and flanged union id, whatever the material. Since the
 * prefix is the only link, a new flanged product needs an id beginning with 'fl.', or the omission
 * check would wrongly show up for it.
 */
const isFlanged = ({ product = '' }: Values): boolean => product.startsWith('fl.');

/**
 * The order here is the order of the list, with the manufacturer's mark first. For 'v.gray' both
 * the ban on welded marking and the flow direction apply, because one matches the whole id and the
 * other the prefix; 'v.steel' gets the flow direction only. The general checks close the list
 * without gen.marking, as the entries above already cover marking in detail.
 */
export const sp25Checks: readonly CheckDef[] = [
  byHand(
    'sp25.mfr',
    T('Üretici adı / ticari marka / sembolü', 'Manufacturer’s name, trademark or symbol'),
    cite('3, 11.1', 7),
    {
      help: T(
        'Tüm vana, fitting, flanş ve rakorlarda; boyut veya şekil izin vermiyorsa hariç. Atlama sırasında en son atlanan işarettir.',
        'On all valves, fittings, flanges and unions unless size or shape does not permit. It is the last marking to be omitted.',
      ),
    },
  ),
  ...PRODUCT_MARKS,
  byHand(
    'sp25.noweld',
    T(
      'Kaynakla işaretleme yapılmamış (gri ve sünek dökme demir vana)',
      'No marking by welding (gray and ductile iron valves)',
    ),
    cite('16.1, 17.1', 14),
    { applies: only('v.gray', 'v.ductile') },
  ),
  byHand(
    'sp25.flow',
    T('Tek yönlü vanada akış / basınç yönü işareti', 'Flow / pressure direction on unidirectional valves'),
    cite('2.7', 7),
    {
      applies: isValve,
      help: T(
        'Ok veya uygun uçta "INLET", "OUTLET", "HIGH PRESSURE SIDE". Tek yönlü değilse U/D işaretleyin.',
        'Arrow, or "INLET", "OUTLET", "HIGH PRESSURE SIDE" at the appropriate end. If not unidirectional, mark N/A.',
      ),
    },
  ),
  byHand('sp25.method', T('İşaretleme yöntemi ve yeri', 'Marking method and location'), cite('2.2, 2.3', 7), {
    help: T(
      'Döküm, dövme, damga, elektro / vibro / lazer dağlama veya kalıcı, ya da tanıtım plakası. Basınç taşıyan duvarda damga → düşük gerilmeli, yuvarlak tabanlı damga (flanş kenarı ve işaretleme pedinde gerekmez). Yer: vana / fitting gövdesi, rakor somunu veya plaka; çeyrek dönüş vanada gövde, plaka veya kol.',
      'Cast, forged, stamped, electro- / vibro- / laser-etched or otherwise integral, or ID plate. Stamping on pressure-containing walls → low-stress round-bottom stamps (not required on flange edges or raised marking pads). Location: body of valves / fittings, nut of unions or ID plate; quarter-turn valves body, plate or handle.',
    ),
  }),
  byHand(
    'sp25.origin',
    T(
      'Menşe ülke (kanunen gerekiyorsa): görünür, kullanımda gizlenmeyecek',
      'Country of origin (when required by law): conspicuous, not concealed in use',
    ),
    cite('2.6', 7),
  ),
  byHand(
    'sp25.omit',
    T('Yer yetmiyorsa atlama sırası doğru', 'Omission order correct when space is insufficient'),
    cite('11.2, 11.3', 11),
    {
      // The first condition is needed because a missing product is not flanged either, and the
      // negation alone would then show this check before anything is chosen. With both, 'th.plug'
      // and 'solder' get it, while 'fl.steel' and an empty product do not. This agrees with the
      // help text, which limits the omission order to threaded, welding and valve products.
      applies: (context) => Boolean(context.product) && !isFlanged(context),
      help: T(
        'İlk atlanan → son: boyut → diş tanıtımı → vana trim tanıtımı → döküm (melt) no → basınç → malzeme → üretici adı. Bölüm 13–18’e (dişli, kaynaklı, vana) uygulanır.',
        'First omitted → last: size → thread identification → valve trim identification → melt identification → rating → material → manufacturer’s name. Applies to Sections 13–18 (threaded, welding, valves).',
      ),
    },
  ),
  ...generalChecks().filter(({ id }) => id !== 'gen.marking'),
];

/**
 * The product is the only context value, and its key must stay 'product', because the conditions
 * above look it up by that name. It is preset to 'fl.steel', so a steel flange's marks are
 * selected until another product is chosen. The ids in the options serve as the values that the
 * conditions match, so renaming one there also means changing each condition that names it.
 */
export const MSS_SP25: StandardDef = {
  id: 'mss-sp25',
  code: 'MSS SP-25',
  title: T(
    'Vana, fitting, flanş ve rakorlar için standart işaretleme sistemi',
    'Standard marking system for valves, fittings, flanges and unions',
  ),
  edition: '2013 (ANSI/MSS SP-25-2013)',
  regime: 'ASME',
  families: ['valve', 'flange', 'fitting'],
  status: 'ready',
  pdf: 'MSS-SP-25.pdf',
  scope: T(
    'Ürün türüne göre zorunlu işaretleme maddeleri, atlama sırası, yöntem. Cıvata / saplama kapsam dışı.',
    'Required marking items per product type, omission order, method. Bolting not covered.',
  ),
  context: [sel('product', 'Ürün türü', 'Product type', SP25_PRODUCTS, 'fl.steel')],
  checks: sp25Checks,
};
