// Processes, metal transfer and electrodes of the procedure against those of its qualification test.
import { citationsOf, withDetail } from '#model/citation.ts';
import { T6_6 } from '#model/qualification/aws/clauses.ts';
import { fold } from '#model/search.ts';
import { toAws, toIso } from '#model/wps/processes.ts';
import type { Electrodes } from '../ruleInput.ts';
import { atRow, inWords, type Messages, passLabel, type WpsRule } from '../wpsRule.ts';

/**
 * Compares the welding processes, the metal transfer and the number of electrodes of a procedure
 * with its qualification test. Process texts are split and normalized into keys first, so that
 * numbers, workshop names and AWS names can be matched with each other. The process and transfer
 * checks report one finding per offending row, the electrode check one for the whole joint. A
 * value the test doesn't give is not compared.
 */
const ASME = citationsOf('ASME-IX');

const C_PROCESS = citationsOf('ISO15614-1')(
  '8.4.1',
  'Madde 8.4.1 · Yeterlilik yalnızca testte kullanılan kaynak prosesleri için geçerlidir. Birden çok prosesle yapılan testten sonra her proses tek başına ya da hepsi aynı sırayla kullanılabilir.',
  'Clause 8.4.1 · The qualification is valid only for the welding processes of the test. After a test with several processes each may be used alone, or all of them in the same order.',
);
const QW401 = ASME(
  'QW-401',
  'QW-401 · Her kaynak prosesi kendi değişkenleriyle yeterli kılınır (QW-250 tabloları). Başka bir proses ayrı PQR gerektirir.',
  'QW-401 · Each welding process is qualified with its own variables (QW-250 tables). Another process needs a separate PQR.',
);
const AWS_PROCESS = withDetail(
  T6_6,
  "Tablo 6.6 · Tablonun her sütunu bir prosese aittir. PQR'da kullanılmayan bir proses kendi WPS yeterliliğini gerektirir.",
  'Table 6.6 · Each column of the table is for one process. A process not used on the PQR needs its own WPS qualification.',
);
const QW409_2 = ASME(
  'QW-409.2',
  'QW-409.2 · Gazaltı kaynağında (GMAW) sprey, iri damla veya darbeli transferden kısa devre transferine geçiş ya da tersi temel değişkendir.',
  'QW-409.2 · For GMAW, a change from spray arc, globular arc or pulsating arc to short-circuiting arc, or vice versa, is an essential variable.',
);
const QW410_10 = ASME(
  'QW-410.10',
  'QW-410.10 · Ek temel değişken: makine veya otomatik kaynakta tek elektrottan çok elektroda geçiş ya da tersi.',
  'QW-410.10 · Supplementary essential variable: for machine or automatic welding, a change from single to multiple electrodes or vice versa.',
);

/**
 * A leading digit is enough to treat a text as a process number.
 */
const isNumber = (process: string) => /^\d/.test(process);
const WORKSHOP_NAMES = ['TIG', 'MIG', 'MAG'];

/** The ISO 4063 number of a number or workshop name; any other name as it was typed, in capitals. */
function processKey(text: string): string {
  // AWS names are not turned into numbers, because one name can stand for several: GMAW covers
  // 131, 135 and 138. TIG, MIG and MAG each mean one number, so a test with 135 covers MAG but not
  // MIG.
  const typed = text.trim().toUpperCase();
  return isNumber(typed) || WORKSHOP_NAMES.includes(typed) ? toIso(typed) : typed;
}

/**
 * The words "ve" and "and" separate only when no letter touches them, so "veri" stays whole. The
 * lookarounds use \p{L} because \b doesn't count letters such as "ş" as part of a word. A hyphen
 * is no separator, which keeps GMAW-P together.
 */
const AND = /[+/,;&]|(?<!\p{L})(?:ve|and)(?!\p{L})/iu;

/** "141+111", "GTAW/SMAW", "TIG ve MAG": a test or a pass may have several. */
const processSet = (text: string): string[] => [
  ...new Set(
    text
      .split(AND)
      .map(processKey)
      .filter((key) => key !== ''),
  ),
];

/** FCAW is the name of 136 and of 114, which is FCAW-S in full. */
const bears = (process: string, name: string): boolean => `${toAws(process)}-`.startsWith(`${name}-`);

/** An AWS name stands for every number that bears it. */
const isSameProcess = (a: string, b: string): boolean =>
  isNumber(a) && isNumber(b) ? a === b : toAws(a) === toAws(b) || bears(a, b) || bears(b, a);

export const pqrProcessChange: WpsRule = {
  id: 'pqr-process-change',
  regimes: ['ISO', 'ASME', 'AWS'],
  citations: { ISO: C_PROCESS, ASME: QW401, AWS: AWS_PROCESS },
  // A row is reported as soon as one of its processes has no match: "141+135" fails on a test with
  // GTAW and SMAW because of 135. A row with a blank process gives an empty set and passes.
  check: ({ rows, pqr }) => {
    const tested = processSet(pqr?.process ?? '');
    if (tested.length === 0) return [];
    return rows
      .filter(({ process }) => processSet(process).some((own) => !tested.some((one) => isSameProcess(one, own))))
      .map((row) => ({
        severity: 'error',
        field: 'rows.process',
        ...atRow(row),
        // The row's process appears as typed, the tested ones as keys: "TIG ve MAG" reads "141 +
        // 135".
        params: () => ({ pass: passLabel(row), value: row.process.trim(), pqr: tested.join(' + ') }),
      }));
  },
};

/** Short-circuiting arc: "D", "dip", "GMAW-S", "kısa devre", "short-circuit". */
const isShort = (transfer: string): boolean =>
  /^(d|dip|short|kisa|gmaw-s)\b|kisa devre|short.?circ/.test(fold(transfer.trim()));

export const pqrTransfer: WpsRule = {
  id: 'pqr-transfer',
  regimes: ['ASME'],
  citations: { ASME: QW409_2 },
  // Both sides are reduced to short-circuiting or not, so spray against pulsed is no finding,
  // while a change to or from short-circuiting is, in either direction. Rows of other processes
  // and rows with a blank transfer are skipped.
  check: ({ rows, pqr }) => {
    const tested = pqr?.transfer?.trim();
    if (!tested) return [];
    return rows
      .filter(({ process, transfer }) => toAws(process) === 'GMAW' && transfer.trim() !== '')
      .filter(({ transfer }) => isShort(transfer) !== isShort(tested))
      .map((row) => ({
        ruleId: 'pqr-transfer-change',
        severity: 'error',
        field: 'rows.transfer',
        ...atRow(row),
        params: () => ({ pass: passLabel(row), value: row.transfer.trim(), pqr: tested }),
      }));
  },
};

/**
 * Kept in both languages because these words go into the message as values. The satisfies clause
 * demands an entry for each value of Electrodes.
 */
const ELECTRODES = {
  single: { tr: 'tek elektrot', en: 'single electrode' },
  multiple: { tr: 'çok elektrot', en: 'multiple electrodes' },
} satisfies Record<Electrodes, unknown>;

export const pqrElectrodes: WpsRule = {
  id: 'pqr-electrodes',
  regimes: ['ASME'],
  citations: { ASME: QW410_10 },
  // Unlike the rule on passes per side, this one reports both directions. It needs impact
  // requirements and a known value on both sides. The value is read from joint, but the finding
  // points to technique.electrodes.
  check: ({ joint, pqr, impactRequired }) => {
    const [own, tested] = [joint.electrodes, pqr?.electrodes];
    if (!impactRequired || !own || !tested || own === tested) return [];
    return [
      {
        ruleId: 'pqr-electrodes-change',
        severity: 'error',
        field: 'technique.electrodes',
        // inWords lets each language get its own words for the same placeholder, where a plain
        // string would put one language into both messages.
        params: () => ({
          ...inWords('value', (lang) => ELECTRODES[own][lang]),
          ...inWords('pqr', (lang) => ELECTRODES[tested][lang]),
        }),
      },
    ];
  },
};

/**
 * {pass}, {value} and {pqr} must match the names in params. The process check sets no ruleId on
 * its findings, so its message is keyed by the id of the rule.
 */
export const PQR_PROCESS_MESSAGES = {
  'pqr-process-change': {
    tr: "Paso {pass}: proses {value}, PQR'da kullanılan proses(ler) {pqr} arasında yok. Bu proses için ayrı yeterlilik (PQR) gerekir.",
    en: 'Pass {pass}: process {value} is not among the PQR process(es) {pqr}. A separate qualification (PQR) is needed for this process.',
  },
  'pqr-transfer-change': {
    tr: "Paso {pass}: metal transferi {value}, PQR'da {pqr}. Kısa devre transferi ile sprey, iri damla veya darbeli transfer arasındaki geçiş temel değişkendir.",
    en: 'Pass {pass}: metal transfer is {value}, the PQR has {pqr}. A change between short-circuiting and spray, globular or pulsed transfer is an essential variable.',
  },
  'pqr-electrodes-change': {
    tr: "WPS'te {value}, PQR'da {pqr} kullanılmış. Darbe şartında tek ve çok elektrot arasındaki geçiş yeniden yeterlilik gerektirir.",
    en: 'The WPS uses {value} and the PQR used {pqr}. With impact requirements a change between single and multiple electrodes requires requalification.',
  },
} satisfies Messages;
