// What the governing codes say about repairs and about the extent of examination, as screens and alerts quote it.
import type { Bilingual, Language } from '#model/language.ts';

export interface CodeCitation {
  standard: string;
  ref: string;
  text: Bilingual;
}

/** "s.182" in Turkish, "p.182" in English. */
export const pageText = (page: number | string | undefined, lang: Language): string =>
  `${lang === 'tr' ? 's' : 'p'}.${page}`;

const WORDS: Readonly<Record<string, string>> = {
  Tablo: 'Table',
  Şekil: 'Fig.',
  not: 'note',
  Not: 'Note',
  kesişim: 'junction',
  Ek: 'Add.',
};
const WORD = new RegExp(`(?<!\\p{L})(?:${Object.keys(WORDS).join('|')})(?!\\p{L})`, 'gu');

/** A standard and its clause, which stand in the tables as in Turkish: "Tablo 30 not 4" is "Table 30 note 4" in English. */
export const refText = (ref: string, lang: Language): string =>
  lang === 'tr' ? ref : ref.replace(WORD, (word) => WORDS[word] ?? word).replace('(s.', '(p.');

export const CITE_REPAIR: CodeCitation = {
  standard: 'ASME B31.3',
  ref: '341.3.3',
  text: {
    tr: 'Tamir edilen kaynak, ilk reddi veren yöntemle ve aynı kapsamda yeniden muayene edilir.',
    en: 'A repaired weld is re-examined by the same method and to the same extent as the original examination.',
  },
};

export const CITE_RANDOM: CodeCitation = {
  standard: 'ASME B31.3',
  ref: '341.4.1(b)',
  text: {
    tr: 'Normal akışkan hizmeti: çevresel alın kaynaklarının en az %5’i rastgele RT/UT; örnekleme her kaynakçının işini kapsamalı. Kategori M %20, yüksek basınç (Bölüm IX) ve şiddetli çevrimsel %100.',
    en: 'Normal fluid service: at least 5% of circumferential butt welds by random RT/UT, sampling to include each welder’s work. Category M 20%, high pressure (Ch. IX) and severe cyclic 100%.',
  },
};

export const CITE_PROGRESSIVE: CodeCitation = {
  standard: 'ASME B31.3',
  ref: '341.3.4',
  text: {
    tr: 'Rastgele muayenede red → aynı kaynakçının aynı partiden 2 ek kaynağı aynı yöntemle; ek örnekte red → her red için 2 ek daha; yine red → partide o kaynakçının tüm kaynakları %100.',
    en: 'Random-exam reject → 2 more welds by the same welder from the same lot, same method; a reject in these → 2 more for each; again → 100% of that welder’s lot.',
  },
};

/** Why a weld's record names all that went into it. */
export const CITE_TRACE: CodeCitation = {
  standard: 'ISO 3834-2',
  ref: '14–15',
  text: {
    tr: 'Kimlik ve izlenebilirlik (kaynak yeri, kaynakçı, WPS, malzeme/dolgu partisi) ve kalite kayıtları (muayene, tamir, PWHT raporları) saklanır.',
    en: 'Identification and traceability (weld location, welder, WPS, material/filler batch) and quality records (inspection, repair, PWHT reports) are retained.',
  },
};

/** Beside the fields for codes of imperfections. */
export const CITE_DEFECTS: CodeCitation = {
  standard: 'ISO 6520-1',
  ref: '',
  text: {
    tr: 'Kusur kodları: 100 çatlak, 2011 gözenek, 2015 uzun boşluk, 301 cüruf, 401 ergime eksikliği, 4021 kök nüfuziyet eksikliği, 5011 yanma oluğu, 502 aşırı taşma, 515 kök çekmesi.',
    en: 'Imperfection codes: 100 crack, 2011 porosity, 2015 elongated cavity, 301 slag, 401 lack of fusion, 4021 incomplete root penetration, 5011 undercut, 502 excess weld metal, 515 root concavity.',
  },
};

export type TankCode = 'API650' | 'EN14015' | 'API620' | 'API653';

export const REPAIR_TANK: Readonly<Record<TankCode, CodeCitation>> = {
  API650: {
    standard: 'API 650 (2025)',
    ref: '8.1.7.2 (s.182)',
    text: {
      tr: 'Tamir edilen kaynak, ilk muayene prosedürü tekrarlanarak ve Alıcı onayıyla 7.3 test yöntemlerinden biri tekrarlanarak kontrol edilir; tamirden önce Alıcı müfettişinin onayı alınır (7.4.1.1, s.175).',
      en: 'Repaired welds are checked by repeating the original examination procedure and one of the testing methods of 7.3, subject to Purchaser approval; the Purchaser’s inspector approves before repair (7.4.1.1, p.175).',
    },
  },
  EN14015: {
    standard: 'EN 14015:2004',
    ref: '18.11 (s.98)',
    text: {
      tr: '19.11’e uymayan kusur için yapılan tüm tamirler %100 RT veya UT ile muayene edilir; dikiş tamamen sökülüp yeniden kaynatılırsa ilk muayene yüzdesi uygulanır.',
      en: 'All repairs for non-compliance with 19.11 are 100 % radiographically or ultrasonically examined, unless the complete seam is removed and rewelded, in which case the original inspection percentage applies.',
    },
  },
  API620: {
    standard: 'API 620 (2013, Add. 3 2021)',
    ref: '7.15.1.4 (s.127)',
    text: {
      tr: 'Radyografide kabul edilmeyen kesitler 6.15’e göre tamir edilir ve ilk radyografi sıklığı tekrarlanarak yeniden filme alınır; spot muayenede 7.17.4.2 (s.133).',
      en: 'Sections found unacceptable are repaired per 6.15 and re-radiographed repeating the original radiograph frequency; for spot examination see 7.17.4.2 (p.133).',
    },
  },
  API653: {
    standard: 'API 653 (5th Ed. Add. 2, 2020)',
    ref: '12.1.3 (s.94)',
    text: {
      tr: 'Kusur giderme oyukları MT/PT ile; tamamlanan alın kaynağı tamirleri tüm boyunca RT veya UT ile (12.1.3.2), köşe kaynağı tamirleri uygun NDE ile tüm boyunca (12.1.3.3) muayene edilir.',
      en: 'Gouged cavities by MT/PT; completed butt-weld repairs over their full length by RT or UT (12.1.3.2), fillet-weld repairs over their full length by the appropriate NDE (12.1.3.3).',
    },
  },
};

export const TANK_RULES: Readonly<Record<TankCode, CodeCitation>> = {
  API650: {
    standard: 'API 650 (2025)',
    ref: '8.1 (s.179–182)',
    text: {
      tr: 'Tank NDT kapsamı: düşey / yatay / annular RT spotları, kesişimler, 8.1.6 ek spotlar; 7.2.4.1, 7.3.3.1, 7.3.8.1 sızdırmazlık; VT 7.3.2.',
      en: 'Tank NDT extent: vertical / horizontal / annular RT spots, junctions, 8.1.6 additional spots; 7.2.4.1, 7.3.3.1, 7.3.8.1 leak tests; VT 7.3.2.',
    },
  },
  EN14015: {
    standard: 'EN 14015:2004',
    ref: '19.4 / Tablo 29–31 (s.100–104)',
    text: {
      tr: 'Gövde, taban ve çatı kaynaklarının muayene kapsamı Tablo 29–31; ek muayene 19.4.5.',
      en: 'Examination extent of shell, bottom and roof welds per Tables 29–31; additional examination 19.4.5.',
    },
  },
  API620: {
    standard: 'API 620 (2013, Add. 3 2021)',
    ref: '7.17 (s.131–133)',
    text: {
      tr: 'Spot radyografi: kaynakçı başına ilk 10 ft, sonra 50 / 100 ft başına; kesişimler; 7.17.4 ek spotlar.',
      en: 'Spot radiography: first 10 ft per welder, then per 50 / 100 ft; junctions; 7.17.4 additional spots.',
    },
  },
  API653: {
    standard: 'API 653 (5th Ed. Add. 2, 2020)',
    ref: '12.1–12.3 (s.93–99)',
    text: {
      tr: 'Onarım / tadilat NDT’si: 12.1 genel, 12.2 radyografi, 12.3 sızdırmazlık; yeni kaynaklar API 650 8.1.',
      en: 'Repair / alteration NDE: 12.1 general, 12.2 radiographs, 12.3 leak tests; new welds API 650 8.1.',
    },
  },
};
