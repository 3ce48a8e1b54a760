/*
 * Decides whether a received certificate is of at least the type that the order asks for, and
 * lists what else has to be confirmed by hand. One ordered list of document types drives
 * everything: its order is the ranking, its entries become the options of both selections, and its
 * rows fill the reference table. The required type comes from the context and the received one
 * from the inspector's input. If either is not in the list, the check stays incomplete.
 */
import { inBoth } from '#model/language.ts';
import { byHand } from '../../check/byHand.ts';
import { byId } from '../../check/cells.ts';
import { citesBehind } from '../../check/cite.ts';
import { sel, T } from '../../check/inputs.ts';
import { judged } from '../../check/limits.ts';
import type { CheckOutcome, InputOption, StandardDef, Values } from '../../check/standardDef.ts';

/** Table A.1: each type proves more than the one before it. */
const DOCUMENTS = [
  { id: '2.1', name: T('Uygunluk beyanı (sonuçsuz)', 'Declaration of compliance (no results)') },
  { id: '2.2', name: T('Test raporu (spesifik olmayan muayene)', 'Test report (non-specific inspection)') },
  { id: '3.1', name: T('Muayene belgesi (spesifik muayene)', 'Inspection certificate (specific inspection)') },
  {
    id: '3.2',
    name: T(
      'Muayene belgesi (alıcı / resmi muayeneci onaylı)',
      'Inspection certificate (purchaser / official inspector)',
    ),
  },
];

/**
 * Built from the list above so that the options cannot drift from the ranking. A label joins the
 * type and its name, for example "2.2 Test report (non-specific inspection)", while the id alone
 * is stored as the answer.
 */
const DOC_TYPES: readonly InputOption[] = DOCUMENTS.map(({ id, name }) => ({
  id,
  label: inBoth((lang) => `${id} ${name[lang]}`),
}));

/**
 * The rank is the position in DOCUMENTS, so '2.1' gives 0 and '3.1' gives 2, and an unknown or
 * missing type gives −1. Reordering the list or inserting a type in the wrong place would change
 * verdicts.
 */
const rank = (type: string | undefined): number => DOCUMENTS.findIndex(({ id }) => id === type);

/**
 * The two arguments hold different sides of the comparison: what was received is entered for the
 * check, and what is required is set once for the standard.
 */
function documentType({ received }: Values, { required }: Values): CheckOutcome {
  // The limit is the same in both languages, as it holds only a type number. An unset requirement
  // shows as "≥ ?" rather than leaving the limit out.
  const limit = inBoth(() => `≥ ${byId(DOCUMENTS, required)?.id ?? '?'}`);
  const [got, wanted] = [rank(received), rank(required)];
  // The test for negative ranks has to come first: with both types missing, −1 ≥ −1 would hold and
  // the check would pass with nothing entered. For '3.1' required, a '3.2' compares 3 ≥ 2 and
  // passes, while a '2.2' compares 1 ≥ 2 and fails.
  return { verdict: got < 0 || wanted < 0 ? 'incomplete' : judged(got >= wanted), limit };
}

const cite = citesBehind(4);

/**
 * The required type is preset to '3.1', so the comparison has a limit before the inspector touches
 * the context. The key under tables must equal the name listed in the figures of doc.type, since
 * the two are linked only by that string.
 */
export const EN_10204: StandardDef = {
  id: 'en10204',
  code: 'EN 10204',
  title: T('Metalik ürünler — muayene belgelerinin tipleri', 'Metallic products — types of inspection documents'),
  edition: '2004 (TS EN 10204:2007)',
  regime: 'EN',
  families: ['document'],
  status: 'ready',
  pdf: '0118_TS EN 10204/TS_EN_10204.pdf',
  scope: T(
    'Sertifika tipi siparişi karşılıyor mu, kim onaylamış, içerik ve izlenebilirlik',
    'Does the certificate type meet the PO, who validated it, contents and traceability',
  ),
  context: [sel('required', 'Siparişte istenen tip', 'Type required by PO', DOC_TYPES, '3.1')],
  checks: [
    {
      id: 'doc.type',
      label: T('Gelen belge tipi istenen tipi karşılıyor', 'Received document type meets the required type'),
      help: T(
        'Daha üst tip kabul edilir (2.1 < 2.2 < 3.1 < 3.2).',
        'A higher type is acceptable (2.1 < 2.2 < 3.1 < 3.2).',
      ),
      inputs: [sel('received', 'Gelen tip', 'Received type', DOC_TYPES)],
      cite: cite('3, 4, Table A.1', 7),
      verified: true,
      figures: ['en10204-table-a1'],
      evaluate: documentType,
    },
    byHand(
      'doc.validated',
      T(
        'Belge yetkili kişilerce onaylanmış (ad, unvan)',
        'Document validated by the responsible person(s) (name, position)',
      ),
      cite('4, 5', 6),
      {
        help: T(
          '2.1 / 2.2: üretici. 3.1: üreticinin imalattan bağımsız muayene temsilcisi. 3.2: buna ek olarak alıcının veya resmi düzenlemeyle atanmış muayeneci.',
          '2.1 / 2.2: manufacturer. 3.1: manufacturer’s inspection representative independent of manufacturing. 3.2: additionally the purchaser’s inspector or one designated by official regulations.',
        ),
      },
    ),
    byHand(
      'doc.results',
      T(
        'Test sonuçları var ve malzeme standardına uygun (kimyasal, mekanik, darbe …)',
        'Test results present and meet the material specification (chemical, mechanical, impact …)',
      ),
      cite('3.1–4.2', 5),
      {
        help: T(
          '2.1’de sonuç bulunmaz. 3.1 / 3.2’de sonuçlar teslim edilen ürüne (veya test birimine) aittir.',
          '2.1 contains no results. In 3.1 / 3.2 results belong to the delivered products (or test unit).',
        ),
      },
    ),
    byHand(
      'doc.trace',
      T(
        'İzlenebilirlik: heat / döküm no, ürün ve adet eşleşiyor',
        'Traceability: heat / cast no., product and quantity match',
      ),
      cite('6', 6),
      {
        help: T(
          'Ara satıcı belgeyi değiştirmeden asıl veya kopya olarak iletmeli; kopyada teslim edilen miktar belirtilebilir.',
          'A distributor passes the original or a copy without change; the copy may state the delivered quantity.',
        ),
      },
    ),
    byHand(
      'gen.po',
      T(
        'Belge sipariş kalemi ve malzeme standardıyla uyumlu (standart, sınıf, ölçü)',
        'Document consistent with the PO line and material standard (spec, grade, size)',
      ),
      { ref: 'PO' },
    ),
  ],
  tables: {
    'en10204-table-a1': {
      heads: [T('Tip', 'Type'), T('Belge', 'Document')],
      rows: DOCUMENTS.map(({ id, name }) => [id, name]),
    },
  },
};
