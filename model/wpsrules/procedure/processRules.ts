// Polarity, wire feed speed and thermal efficiency of each pass.
import { citationsOf, withDetail, workedCitation } from '#model/citation.ts';
import { inBoth, type Language } from '#model/language.ts';
import { QW409_1, QW409_4, QW409_8 } from '#model/qualification/asme/clauses.ts';
import { T6_6 } from '#model/qualification/aws/clauses.ts';
import { numText } from '#model/rounding.ts';
import {
  isManualProcess,
  K_CITATION,
  normalizePolarity,
  processInfo,
  WIRE_SPEED_CITATION,
} from '#model/wps/processes.ts';
import { parsePair } from '#model/wps/typedNumbers.ts';
import { C_CURRENT } from '../iso15614/clauses.ts';
import type { RuleRow } from '../ruleInput.ts';
import { atRow, inWords, type MessageParams, type Messages, type Severity, type WpsRule } from '../wpsRule.ts';

/** "TIG (141)" and "Gas tungsten arc (GTAW, 141)"; a process that is not known as it was typed. */
function processParams(process: string): MessageParams {
  const known = processInfo(process);
  if (known === null) return { process };
  const { name, aws, iso } = known;
  return { process_tr: `${name.tr} (${iso})`, process_en: `${name.en} (${aws}, ${iso})` };
}

/** One finding for each row that is wrong. */
const eachRow =
  (
    severity: Severity,
    field: string,
    isWrong: (row: RuleRow) => boolean,
    params: (row: RuleRow) => MessageParams,
  ): WpsRule['check'] =>
  ({ rows }) =>
    rows.filter(isWrong).map((row) => ({ severity, field, ...atRow(row), params: () => params(row) }));

const T6_6_POLARITY = withDetail(
  T6_6,
  'Tablo 6.6 · Akım türü ve polarite, madde (12). Akım türünün (AC veya DC) ya da polaritenin (elektrot negatif veya elektrot pozitif) değişmesi WPS yeniden yeterliliği gerektiren temel değişkendir.',
  'Table 6.6 · Current type and polarity, item (12). A change in current type (AC or DC) or polarity (electrode negative or electrode positive) is an essential variable requiring WPS requalification.',
);

const tigPolarity: WpsRule = {
  id: 'tig-polarity',
  regimes: ['ISO', 'ASME', 'AWS'],
  citations: {
    ISO: withDetail(
      C_CURRENT,
      'Madde 8.4.6 · TIG kaynağında (141) çelik DC− (elektrot negatif) ile kaynatılır, DC+ tungsten elektrodu aşırı ısıtır. Akım türü ve polarite testtekiyle aynı olmalıdır.',
      'Clause 8.4.6 · Gas tungsten arc welding (141) of steel uses DC− (electrode negative), DC+ overheats the tungsten electrode. Current type and polarity shall be as tested.',
    ),
    ASME: withDetail(
      QW409_4,
      "QW-409.4 · TIG kaynağında (GTAW, 141) çelik DCEN (elektrot negatif, düz polarite) ile kaynatılır. DC'de elektrot negatif ile elektrot pozitif arasındaki geçiş temel değişkendir.",
      'QW-409.4 · Gas tungsten arc welding (GTAW, 141) of steel uses DCEN (electrode negative, straight polarity). In DC, a change between electrode negative and electrode positive is an essential variable.',
    ),
    AWS: T6_6_POLARITY,
  },
  check: eachRow(
    'error',
    'rows.polarity',
    ({ process, polarity }) => processInfo(process)?.polarity.steel === 'DC−' && normalizePolarity(polarity) === 'DC+',
    ({ process, polarity }) => ({ polarity, ...processParams(process) }),
  ),
};

const polarityMissing: WpsRule = {
  id: 'polarity-missing',
  regimes: ['ISO', 'ASME', 'AWS'],
  citations: {
    ISO: withDetail(
      C_CURRENT,
      "Madde 8.4.6 · Akım türü (AC, DC, darbeli) ve polarite temel değişkendir. WPS'te boş bırakılamaz.",
      'Clause 8.4.6 · Current type (AC, DC, pulsed) and polarity are essential variables. They shall be stated on the WPS.',
    ),
    ASME: withDetail(
      QW409_4,
      "QW-409.4 · AC ile DC arasındaki geçiş ve elektrot negatif ile elektrot pozitif arasındaki geçiş temel değişkendir. WPS'te akım türü ve polarite belirtilmelidir.",
      'QW-409.4 · A change between AC and DC and between electrode negative and electrode positive is an essential variable. The WPS shall state the current type and polarity.',
    ),
    AWS: T6_6_POLARITY,
  },
  check: eachRow(
    'warning',
    'rows.polarity',
    ({ process, polarity }) => polarity.trim() === '' && isArcProcess(process),
    ({ process }) => processParams(process),
  ),
};

/** Oxyacetylene welding has no current; what is not known may have none. */
const isArcProcess = (process: string): boolean => (processInfo(process)?.iso ?? '311') !== '311';

const tigWireSpeedNa: WpsRule = {
  id: 'tig-wire-speed-na',
  regimes: ['ISO', 'ASME', 'AWS'],
  citations: {
    ISO: WIRE_SPEED_CITATION,
    ASME: withDetail(
      QW409_8,
      'QW-409.8 · Tel sürme hızı yalnızca tel beslemeli proseslerde akım yerine kullanılabilir. Elle yapılan 111, 141, 15 ve 311 proseslerinde uygulanmaz.',
      'QW-409.8 · Wire feed speed may be used instead of amperage only for wire-fed processes. It does not apply to the manual processes 111, 141, 15 and 311.',
    ),
    AWS: withDetail(
      T6_6,
      'Tablo 6.6 · Tel sürme hızı, madde (16). Bu değişken yalnızca tel beslemeli proseslere aittir: gazaltı (GMAW), özlü tel (FCAW) ve tozaltı (SAW).',
      'Table 6.6 · Wire feed speed, item (16). This variable applies only to wire-fed processes: gas metal arc (GMAW), flux cored arc (FCAW) and submerged arc (SAW).',
    ),
  },
  check: eachRow(
    'info',
    'rows.wireSpeed',
    ({ process, wireSpeed }) => wireSpeed.trim() !== '' && isManualProcess(process),
    ({ process }) => processParams(process),
  ),
};

const differsFrom = (k: number, { efficiency }: RuleRow): boolean =>
  parsePair(efficiency)?.some((typed) => typed !== k) ?? false;

/** Typed with a point or a comma, written with that of the language. */
const typedEfficiency = ({ efficiency }: RuleRow, lang: Language): string =>
  lang === 'tr' ? efficiency.trim().replaceAll('.', ',') : efficiency.trim().replaceAll(',', '.');

const efficiencyMismatch: WpsRule = {
  id: 'efficiency-mismatch',
  regimes: ['ISO'],
  citations: { ISO: K_CITATION },
  check: ({ rows }, citation) =>
    rows.flatMap((row) => {
      const process = processInfo(row.process);
      if (process === null || !differsFrom(process.k, row)) return [];
      const { k, name, iso } = process;
      return {
        severity: 'warning',
        field: 'rows.efficiency',
        ...atRow(row),
        params: () => ({
          ...processParams(row.process),
          ...inWords('k', (lang) => typedEfficiency(row, lang)),
          ...inWords('expected', (lang) => numText(k, lang)),
        }),
        citation: () => {
          const [expected, typed] = [inBoth((lang) => numText(k, lang)), inBoth((lang) => typedEfficiency(row, lang))];
          return workedCitation(
            citation,
            {
              tr: `${name.tr} (${iso}) için termal verim k = ${expected.tr}`,
              en: `Thermal efficiency for ${name.en} (${iso}) is k = ${expected.en}`,
            },
            { tr: `Satırda k = ${typed.tr} girilmiş`, en: `The row has k = ${typed.en}` },
          );
        },
      };
    }),
};

export const PROCESS_RULES: readonly WpsRule[] = [tigPolarity, polarityMissing, tigWireSpeedNa, efficiencyMismatch];

/** Stands at the end of all rules: it only tells how the heat input was computed. */
export const efficiencyNotApplied: WpsRule = {
  id: 'efficiency-not-applied',
  regimes: ['ASME', 'AWS'],
  citations: {
    ASME: QW409_1,
    AWS: citationsOf('AWS-D1.1')(
      '6.8.5',
      'Madde 6.8.5 · Isı girdisi denklem (1): gerilim × akım × 60 / ilerleme hızı. Verim katsayısı kullanılmaz.',
      'Clause 6.8.5 · Heat input equation (1): volts × amps × 60 / travel speed. No efficiency factor is used.',
    ),
  },
  check: eachRow(
    'info',
    'rows.efficiency',
    (row) => differsFrom(1, row),
    (row) => inWords('k', (lang) => typedEfficiency(row, lang)),
  ),
};

export const PROCESS_MESSAGES = {
  'tig-polarity': {
    tr: 'Polarite hatalı: {process} prosesinde çelik DC− (elektrot negatif) ile kaynatılır, "{polarity}" girilmiş. Polariteyi DC− yapın.',
    en: 'Wrong polarity: {process} on steel uses DC− (electrode negative), "{polarity}" was entered. Change the polarity to DC−.',
  },
  'polarity-missing': {
    tr: 'Akım türü / polarite boş. Bu değer {process} için temel değişkendir. AC, DC− (elektrot negatif) veya DC+ (elektrot pozitif) girin.',
    en: 'Current type / polarity is empty. It is an essential variable for {process}. Enter AC, DC− (electrode negative) or DC+ (electrode positive).',
  },
  'tig-wire-speed-na': {
    tr: 'Tel sürme hızı bu satırda uygulanmaz. {process} elle yapılan bir prosestir ve tel beslemesi yoktur. Alanı boş bırakın.',
    en: 'Wire feed speed does not apply to this row. {process} is a manual process without wire feed. Leave the field empty.',
  },
  'efficiency-mismatch': {
    tr: 'Termal verim k = {k} girilmiş, {process} için ISO/TR 17671-1 değeri k = {expected}. Isı girdisini doğru hesaplamak için k = {expected} girin.',
    en: 'Thermal efficiency k = {k} was entered, the ISO/TR 17671-1 value for {process} is k = {expected}. Enter k = {expected} to calculate the heat input correctly.',
  },
  'efficiency-not-applied': {
    tr: 'Satırda k = {k} girilmiş. Bu kural setinde ısı girdisi verim katsayısı olmadan hesaplanır, hesapta k = 1 kullanıldı.',
    en: 'The row has k = {k}. In this rule set heat input is calculated without an efficiency factor, k = 1 was used.',
  },
} satisfies Messages;
