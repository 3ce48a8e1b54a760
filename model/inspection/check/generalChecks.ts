/*
 * Builds the list of checks for arriving goods, a new one on each call, by handing ids, bilingual
 * texts and citations to `byHand`. Only the marking check depends on the argument, which sets its
 * citation and its verified flag; without an argument the defaults apply.
 */
import { byHand } from './byHand.ts';
import type { CheckDef } from './standardDef.ts';

interface Marking {
  /**
   * When left out, the citation reads "Marking". An empty string would stay, as `??` replaces only
   * null and undefined.
   */
  markingRef?: string;
  /**
   * Goes into the citation only when given, so that `citeText` writes the reference alone
   * otherwise. The test is against undefined, hence a page 0 would be kept.
   */
  markingPage?: number;
  /**
   * Counts as false unless the caller says that the clause was compared with the standard.
   */
  markingVerified?: boolean;
}

/**
 * Shared by the order, visual and protection checks. It has no page, so `citeText` adds none.
 */
const ORDER = { ref: { tr: 'PO / şartname', en: 'PO / specification' } };

/** What is looked at whenever goods arrive. The standard's own clause on marking is given. */
export const generalChecks = ({ markingRef, markingPage, markingVerified }: Marking = {}): CheckDef[] => [
  byHand(
    'gen.po',
    {
      tr: 'Sipariş ile uygunluk (tip, ölçü, sınıf, adet)',
      en: 'Conformity to purchase order (type, size, class, quantity)',
    },
    ORDER,
    {
      help: {
        tr: 'İrsaliye / sipariş kalemi ile parça karşılaştırılır.',
        en: 'Compare the item with the delivery note / PO line.',
      },
    },
  ),
  byHand(
    'gen.marking',
    {
      tr: 'İşaretleme (üretici, malzeme, ölçü, sınıf, heat no)',
      en: 'Marking (manufacturer, material, size, class, heat no.)',
    },
    { ref: markingRef ?? 'Marking', ...(markingPage !== undefined && { page: markingPage }) },
    {
      verified: markingVerified ?? false,
      help: {
        tr: 'İşaretleme okunaklı ve sertifikadaki heat no ile aynı olmalı.',
        en: 'Marking legible and heat no. matching the certificate.',
      },
    },
  ),
  byHand(
    'gen.mtc',
    {
      tr: 'Malzeme sertifikası (MTC) uygun, heat no eşleşiyor',
      en: 'Material certificate (MTC) acceptable, heat no. matches',
    },
    { ref: 'EN 10204 / PO' },
    {
      help: {
        tr: 'Belge tipi (EN 10204 2.2 / 3.1 / 3.2) siparişte isteneni karşılamalı; kimyasal ve mekanik değerler malzeme standardına uygun olmalı.',
        en: 'Document type (EN 10204 2.2 / 3.1 / 3.2) meets the PO; chemistry and mechanicals comply with the material spec.',
      },
    },
  ),
  byHand(
    'gen.visual',
    {
      tr: 'Genel görsel: çatlak, laminasyon, korozyon, hasar yok',
      en: 'General visual: no cracks, laminations, corrosion, damage',
    },
    ORDER,
  ),
  byHand(
    'gen.protect',
    {
      tr: 'Koruma: uç kapakları, yüzey koruyucu, ambalaj',
      en: 'Protection: end caps, face protectors, packing',
    },
    ORDER,
  ),
];
