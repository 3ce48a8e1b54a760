/*
 * Defines the checks for verifying alloy materials, of which the lot check is the one in its own
 * list that computes a verdict; the byHand entries leave the judgement to the inspector. The lot
 * check reads three counts as text, lets the number of rejects alone decide, and adds the tested
 * share of the lot as information. Because the standard sets no sampling rate, that share never
 * influences the verdict. The general checks are appended after the specific ones.
 */
import { inBoth } from '#model/language.ts';
import { byHand } from '../../check/byHand.ts';
import { citesBehind } from '../../check/cite.ts';
import { generalChecks } from '../../check/generalChecks.ts';
import { num, T } from '../../check/inputs.ts';
import { percent, size } from '../../check/numbers.ts';
import type { CheckOutcome, StandardDef, Values } from '../../check/standardDef.ts';

/** One reject makes the whole lot suspect. */
function sample({ lot, tested, rej }: Values): CheckOutcome {
  const limit = T('red = 0', 'rejects = 0');
  // size parses the entered text and gives NaN for an unusable count such as '-1', which the next
  // line relies on.
  const rejects = size(rej);
  // NaN is neither equal to 0 nor caught by a plain comparison, so without this test an unusable
  // count would fall through to the reject branch and condemn the lot.
  if (Number.isNaN(rejects)) return { verdict: 'incomplete', limit };
  // Computed before it is known whether the two optional counts are usable; the result is filtered
  // below. With 5 tested out of 20 it is 25.
  const share = (100 * size(tested)) / size(lot);
  const extent = inBoth((lang) => {
    // A missing count or a lot size of 0 makes the share NaN or infinite. It is then dropped in
    // silence, as it only informs, and the verdict still stands.
    if (!Number.isFinite(share)) return '';
    return lang === 'tr' ? ` · kapsam ${percent(share, lang, 0)}` : ` · extent ${percent(share, lang, 0)}`;
  });
  // The extent becomes the whole detail here and keeps its leading separator, as in " · extent 25
  // %". The tests expect exactly this text, so trimming it would break them.
  if (rejects === 0) return { verdict: 'ok', limit, detail: extent };
  // The extent carries its own separator or is empty, so it can be appended directly. One reject
  // with no other counts yields just "Lot suspect: extended inspection".
  const detail = T(`Parti şüpheli: kapsamlı muayene${extent.tr}`, `Lot suspect: extended inspection${extent.en}`);
  return { verdict: 'nok', limit, detail };
}

const cite = citesBehind(6);
/**
 * Called without a unit, since these inputs are plain counts.
 */
const count = num();
/**
 * Shared by the lot size and the number tested, which feed only the extent. The reject count goes
 * without it, because no verdict is possible until that is entered.
 */
const optional = { optional: true };

/**
 * The context is empty, so nothing about the product has to be chosen first, and the lot check
 * accordingly takes only the entered values. The scope text tells the inspector that extent and
 * acceptance come from the owner's program and the material specification.
 */
export const API_RP578: StandardDef = {
  id: 'api578',
  code: 'API RP 578',
  title: T(
    'Yeni ve mevcut alaşımlı boru sistemleri için malzeme doğrulama (PMI)',
    'Material verification program for new and existing alloy piping (PMI)',
  ),
  edition: '1st ed. (1999)',
  regime: 'ASME',
  families: ['pipe', 'fitting', 'flange', 'valve', 'bolting', 'plate', 'forging', 'casting'],
  status: 'ready',
  pdf: 'API/API 578-1999.PDF',
  scope: T(
    'Sayısal örnekleme oranı ve element toleransı vermez: kapsam sahip / kullanıcının yazılı programına, kabul malzeme standardının nominal bileşimine göre',
    'Gives no numeric sampling rate or element tolerance: extent per the owner/user written program, acceptance per the nominal composition of the material spec',
  ),
  context: [],
  checks: [
    byHand(
      'pmi.program',
      T(
        'Yazılı PMI programı ve kapsam (rastgele / %100) belirlenmiş',
        'Written PMI program and extent (random / 100 %) defined',
      ),
      cite('3.4–3.6, 4.1', 7),
      {
        help: T(
          'Yüksek riskli sistemlerde rastgele örnekleme yerine %100’e kadar. Muayene partisi tek döküm (heat) içerir.',
          'For higher-risk systems up to 100 % instead of random sampling. An inspection lot contains one heat only.',
        ),
      },
    ),
    byHand(
      'pmi.method',
      T('Yöntem uygun (XRF / OES / laboratuvar)', 'Method appropriate (XRF / OES / laboratory)'),
      cite('5.2–5.4', 11),
      {
        help: T(
          'Taşınabilir XRF kükürtten hafif elementleri (karbon dahil) ölçemez; karbon gerekiyorsa OES veya laboratuvar. Direnç / termoelektrik yöntem %5 Cr altı düşük alaşım ile östenitik ayrımında güvenilir değildir. Cihaz, sertifikalı numunelerle üretici talimatına göre doğrulanır.',
          'Portable XRF cannot detect elements lighter than sulphur (incl. carbon); use OES or a laboratory where carbon matters. Resistivity / thermoelectric methods are unreliable for < 5 % Cr low alloy vs austenitic. Verify the instrument with certified standards per the manufacturer.',
        ),
      },
    ),
    byHand(
      'pmi.result',
      T(
        'Sonuç malzeme standardının nominal bileşimine uygun',
        'Result consistent with the nominal composition of the material specification',
      ),
      cite('6.1–6.2', 12),
      {
        help: T(
          'Aralık dışı sonuç, hasar mekanizması uzmanı uygunluğu onaylarsa kabul edilebilir; taşınabilir yöntemle red, laboratuvar analiziyle yeniden kontrol edilebilir.',
          'An out-of-range result may be accepted if a damage-mechanism specialist confirms fitness; a portable-method reject may be re-checked by laboratory analysis.',
        ),
      },
    ),
    {
      id: 'pmi.lot',
      label: T('Parti: temsilî numunelerde red yok', 'Lot: no reject in the representative sample'),
      help: T(
        'Temsilî numunede tek bir red, tüm partiyi şüpheli yapar: daha kapsamlı muayene gerekir.',
        'A single reject in the representative sample makes the whole lot suspect: more extensive inspection is required.',
      ),
      inputs: [
        count('lot', 'Parti büyüklüğü', 'Lot size', optional),
        count('tested', 'Test edilen', 'Tested', optional),
        count('rej', 'Red', 'Rejected'),
      ],
      cite: cite('6.3', 12),
      verified: true,
      evaluate: sample,
    },
    byHand(
      'pmi.mark',
      T(
        'İşaretleme ve kayıt (cihaz, kişi, sonuç, konum)',
        'Marking and records (instrument, person, result, location)',
      ),
      cite('7.1–7.7', 12),
      {
        help: T(
          'Renk kodu (ör. PFI ES22) ASTM işaretinin yerine geçmez; geçici boya Al, Pb, Zn, S ve klorür içermemeli. Kayıt: prosedür, tarih, cihaz no, kişi / firma, sonuç, uygunsuzlukların çözümü. Malzeme sertifikası PMI yerine geçmez.',
          'Colour code (e.g. PFI ES22) does not replace ASTM marking; temporary paint free of Al, Pb, Zn, S and chlorides. Records: procedure, date, instrument ID, person / company, results, resolution of nonconformances. MTRs do not replace PMI.',
        ),
      },
    ),
    ...generalChecks(),
  ],
};
