// Which edition of each document the limits follow, and whether a newer one is out.
import type { Bilingual } from '#model/language.ts';
import { T } from './check/inputs.ts';

/**
 * One row of the table below. Nothing compares used with latest: both are free text in forms such
 * as '47th (2026)', '-16a' or '2014+A1:2021', which have no common order. That is why newer is
 * entered by hand, and whoever changes one of the two editions has to set it again. ASME B16.5 has
 * '2020' and '2025' and therefore true; ASME B16.25 has '2022' twice and therefore false. A
 * withdrawn document, EN 12454, has null for latest and still true for newer.
 */
export interface EditionStatus {
  /** The document; unique within a standard's list. */
  code: string;
  /** The edition whose limits the checks follow. */
  used: string;
  /** Null when the document was withdrawn. */
  latest: string | null;
  /** There is a newer edition, or none any more. */
  newer: boolean;
  /** How sure the review of this entry is. */
  confidence: 'high' | 'medium';
  /** The publisher's front page. */
  source: string;
  /**
   * Holds what the edition strings cannot say, such as a wider scope, a successor or a draft in
   * progress. Most rows have none, so a reader must expect it to be absent.
   */
  note?: Bilingual;
}

/** Year and month of the review. */
export const EDITIONS_CHECKED = '2026-10';

/**
 * Makes a row from positional arguments, which keeps the table short. The compiler cannot tell
 * code, used and a latest that is text from one another, so swapping them goes unnoticed; their
 * order has to be watched when a row is added. Without a note the spread adds nothing, and the row
 * then lacks the key altogether instead of holding undefined.
 */
const edition = (
  code: string,
  used: string,
  latest: string | null,
  newer: boolean,
  confidence: EditionStatus['confidence'],
  source: string,
  note?: Bilingual,
): EditionStatus => ({ code, used, latest, newer, confidence, source, ...(note && { note }) });

/**
 * The publishers' pages are shared by their rows, so a changed one is corrected in one place. They
 * lead to the publisher, not to the single document.
 */
const ASME = 'https://www.asme.org/';
const API = 'https://www.api.org/';
const ASTM = 'https://www.astm.org/';
const MSS = 'https://msshq.org/';
/**
 * Stands for all rows of EN documents, EN ISO 1461 among them, although that one is listed under
 * the id 'iso1461'.
 */
const CEN = 'https://www.cencenelec.eu/';
/**
 * Used for ISO 3183 alone.
 */
const ISO = 'https://www.iso.org/';

/** The editions of each standard, by its id. */
export const EDITIONS: Readonly<Record<string, readonly EditionStatus[]>> = {
  'b16.5': [edition('ASME B16.5', '2020', '2025', true, 'high', ASME)],
  'b16.47': [edition('ASME B16.47', '2017', '2025', true, 'high', ASME)],
  'b16.20': [edition('ASME B16.20', '2017', '2023', true, 'high', ASME)],
  'b16.21': [edition('ASME B16.21', '2016', '2021', true, 'high', ASME)],
  'b16.9': [
    edition('ASME B16.9', '2018', '2024', true, 'high', ASME),
    edition('ASME B16.11', '1996', '2021', true, 'medium', ASME),
    edition('ASME B16.25', '2022', '2022', false, 'high', ASME),
  ],
  'pcc-1': [edition('ASME PCC-1', '2022', '2022', false, 'medium', ASME)],
  api5l: [edition('API Spec 5L', '47th (2026)', '47th (2026)', false, 'high', API)],
  iso3183: [edition('ISO 3183', '2019', '2019', false, 'medium', ISO)],
  api578: [
    edition(
      'API RP 578',
      '1st (1999)',
      '4th (2023)',
      true,
      'medium',
      API,
      T(
        'Yeni baskılarda kapsam alaşımlı borulamadan tüm ekipmana genişledi.',
        'Newer editions widen the scope from alloy piping to all assets.',
      ),
    ),
  ],
  'astm-a530': [
    edition('ASTM A530/A530M', '-12', '-18 (2026 yeniden onay)', true, 'medium', ASTM),
    edition('ASTM A999/A999M', '-23', '-23', false, 'medium', ASTM),
  ],
  'astm-a960': [
    edition('ASTM A960/A960M', '-07', '-25a', true, 'medium', ASTM),
    edition('ASTM A961/A961M', '-16a', '-25a', true, 'medium', ASTM),
  ],
  'astm-a20': [
    edition('ASTM A20/A20M', '-19', '-20', true, 'high', ASTM),
    edition('ASTM A6/A6M', '-01', '-26a', true, 'medium', ASTM),
  ],
  'mss-sp55': [
    edition(
      'MSS SP-55',
      '2011',
      '2025',
      true,
      'medium',
      MSS,
      T('2025 baskısı dökme demir dökümleri de kapsıyor.', 'The 2025 edition also covers iron castings.'),
    ),
  ],
  'mss-sp97': [edition('MSS SP-97', '2012', '2025', true, 'medium', MSS)],
  'mss-sp25': [edition('MSS SP-25', '2013', '2018 (errata 2023)', true, 'medium', MSS)],
  'en1092-1': [edition('EN 1092-1', '2001', '2018 (+AC:2019)', true, 'high', CEN)],
  en1514: [
    edition('EN 1514-1', '1997', '2024', true, 'high', CEN),
    edition('EN 1514-2', '2005', '2014+A1:2021', true, 'high', CEN),
    edition('EN 1514-4', '1997', '1997', false, 'high', CEN),
  ],
  en10029: [edition('EN 10029', '1991', '2010', true, 'high', CEN)],
  en10222: [edition('EN 10222-1', '2017', '2017', false, 'high', CEN)],
  en10163: [
    edition(
      'EN 10163-2/-3',
      '1991',
      '2004',
      true,
      'high',
      CEN,
      T(
        'Bölüm 1 zaten 2004; bölüm 2 ve 3’ün 2004 baskısı derinlik tablolarını içeriyor.',
        'Part 1 is already 2004; the 2004 editions of parts 2 and 3 hold the depth tables.',
      ),
    ),
  ],
  en10160: [
    edition(
      'EN 10160',
      '1999',
      '1999',
      false,
      'high',
      CEN,
      T('prEN 10160:2025 taslağı hazırlanıyor.', 'Draft prEN 10160:2025 in progress.'),
    ),
  ],
  en10204: [
    edition(
      'EN 10204',
      '2004',
      '2004',
      false,
      'high',
      CEN,
      T('Revizyon çalışması 2026’da yeniden başladı.', 'Revision work restarted in 2026.'),
    ),
  ],
  'en10253-2': [edition('EN 10253-2', '2007', '2021+A1:2025', true, 'high', CEN)],
  en12454: [
    edition(
      'EN 12454',
      '1998',
      null,
      true,
      'high',
      CEN,
      T('Geri çekildi (2011/12); yerini EN 1370 aldı.', 'Withdrawn (2011/12); replaced by EN 1370.'),
    ),
    edition(
      'EN 1370',
      '1996',
      '2026',
      true,
      'medium',
      CEN,
      T(
        'Yeni adı: "Döküm — yüzey durumunun muayenesi"; EN 12454 kapsamını da içeriyor.',
        'New title: "Founding – Examination of surface condition"; it now covers EN 12454.',
      ),
    ),
  ],
  iso1461: [edition('EN ISO 1461', '1999', '2022', true, 'high', CEN)],
};
