// AWS D1.1, Tables 6.6 and 6.8: how far a WPS may lie from its PQR.
import { workedCitation } from '#model/citation.ts';
import type { Bilingual } from '#model/language.ts';
import { MM_PER_INCH } from '#model/lengths.ts';
import { T6_6 } from '#model/qualification/aws/clauses.ts';
import { type Cited, isPositive } from '#model/qualification/citedRange.ts';
import { AWS_PROCESS_NAMES, type AwsProcess, awsProcess } from '#model/qualification/codes/awsProcesses.ts';

/** What a column doesn't name is not limited here. */
interface Limits {
  /** Percentages hold up and down. */
  currentPct?: number;
  voltagePct?: number;
  wireSpeedPct?: number;
  travelPct?: number;
  /** How much the diameter of the electrode or the filler may grow. */
  diameterIncreaseMm?: number;
  diameterDecreaseMm?: number;
  preheatDecreaseC: number;
  preheatDecreaseF: number;
  gasFlow?: { increasePct: number; decreasePct: number };
}

const GAS = { increasePct: 50, decreasePct: 20 };

// biome-ignore format: one line is one printed column
const LIMITS: Readonly<Record<AwsProcess, Limits>> = {
  SMAW: {                                                                 diameterIncreaseMm: 0.8,                          preheatDecreaseC: 15, preheatDecreaseF: 25 },
  SAW:  { currentPct: 10, voltagePct: 7, wireSpeedPct: 10, travelPct: 15, diameterIncreaseMm: 0,                            preheatDecreaseC: 15, preheatDecreaseF: 25 },
  GMAW: { currentPct: 10, voltagePct: 7, wireSpeedPct: 10, travelPct: 25, diameterIncreaseMm: 0,   diameterDecreaseMm: 0,   preheatDecreaseC: 15, preheatDecreaseF: 25,  gasFlow: GAS },
  FCAW: { currentPct: 10, voltagePct: 7, wireSpeedPct: 10, travelPct: 25, diameterIncreaseMm: 0,                            preheatDecreaseC: 15, preheatDecreaseF: 25,  gasFlow: GAS },
  GTAW: { currentPct: 25,                                  travelPct: 50, diameterIncreaseMm: 1.6, diameterDecreaseMm: 1.6, preheatDecreaseC: 55, preheatDecreaseF: 100, gasFlow: GAS },
};

const SUMMARIES: Readonly<Record<AwsProcess, Bilingual>> = {
  SMAW: {
    tr: 'Sınırlar: akım üreticinin önermediği bir değere çıkarılamaz; elektrot çapı en fazla 0,8 mm (1/32 in) artırılabilir; ön tav en fazla 15 °C düşürülebilir',
    en: 'Limits: amperage may not go to a value not recommended by the manufacturer; electrode diameter may increase by at most 1/32 in (0.8 mm); preheat may decrease by at most 25 °F (15 °C)',
  },
  SAW: {
    tr: 'İzin verilen değişim: akım ±%10; gerilim ±%7; tel sürme hızı ±%10; ilerleme hızı ±%15; elektrot çapı artırılamaz; ön tav en fazla 15 °C düşürülebilir. Alaşımlı tozda her çap değişimi yeniden yeterlilik ister (dipnot c)',
    en: 'Permitted change: amperage ±10 %; voltage ±7 %; wire feed speed ±10 %; travel speed ±15 %; no electrode diameter increase; preheat may decrease by at most 25 °F (15 °C). With alloy flux any diameter change requires requalification (footnote c)',
  },
  GMAW: {
    tr: 'İzin verilen değişim: akım ±%10; gerilim ±%7; tel sürme hızı ±%10; ilerleme hızı ±%25; elektrot çapı değiştirilemez; gaz debisi en fazla %50 artırılabilir veya %20 azaltılabilir; ön tav en fazla 15 °C düşürülebilir',
    en: 'Permitted change: amperage ±10 %; voltage ±7 %; wire feed speed ±10 %; travel speed ±25 %; no electrode diameter change; gas flow +50 % / −20 % at most; preheat may decrease by at most 25 °F (15 °C)',
  },
  FCAW: {
    tr: 'İzin verilen değişim: akım ±%10; gerilim ±%7; tel sürme hızı ±%10; ilerleme hızı ±%25; elektrot çapı artırılamaz; gaz debisi en fazla %50 artırılabilir veya %20 azaltılabilir; ön tav en fazla 15 °C düşürülebilir',
    en: 'Permitted change: amperage ±10 %; voltage ±7 %; wire feed speed ±10 %; travel speed ±25 %; no electrode diameter increase; gas flow +50 % / −20 % at most; preheat may decrease by at most 25 °F (15 °C)',
  },
  GTAW: {
    tr: 'İzin verilen değişim: akım ±%25; ilerleme hızı ±%50; dolgu çapı en fazla 1,6 mm (1/16 in) değişebilir; gaz debisi en fazla %50 artırılabilir veya %20 azaltılabilir; ön tav en fazla 55 °C düşürülebilir',
    en: 'Permitted change: amperage ±25 %; travel speed ±50 %; filler diameter may change by at most 1/16 in (1.6 mm); gas flow +50 % / −20 % at most; preheat may decrease by at most 100 °F (55 °C)',
  },
};

export interface EssentialVariableLimits extends Limits, Cited {
  process: AwsProcess;
  /** All of them in a sentence, without its full stop. */
  summary: Bilingual;
}

const column = (process: AwsProcess): EssentialVariableLimits => {
  const [name, summary] = [AWS_PROCESS_NAMES[process], SUMMARIES[process]];
  return {
    process,
    ...LIMITS[process],
    summary,
    citation: () => workedCitation(T6_6, { tr: `${name.tr} sütunu`, en: `${name.en} column` }, summary),
  };
};
const COLUMNS: Readonly<Record<AwsProcess, EssentialVariableLimits>> = {
  SMAW: column('SMAW'),
  SAW: column('SAW'),
  GMAW: column('GMAW'),
  FCAW: column('FCAW'),
  GTAW: column('GTAW'),
};

export function awsEssentialLimits(process: string): EssentialVariableLimits | null {
  const known = awsProcess(process);
  return known && COLUMNS[known];
}

/** One item of a column, "(9)", as it was applied. */
export function awsT66Detail(process: AwsProcess, item: string, result: Bilingual, notes: readonly Bilingual[] = []) {
  const { tr, en } = AWS_PROCESS_NAMES[process];
  return workedCitation(
    T6_6,
    { tr: `${tr} sütunu, madde ${item}`, en: `${en} column, item ${item}` },
    result,
    ...notes,
  );
}

/** In percent of the PQR's value, up or down. */
export const deviationPct = (pqr: number, wps: number): number | null =>
  pqr > 0 && Number.isFinite(wps) ? (Math.abs(wps - pqr) / pqr) * 100 : null;

/** Whether some PQR value could allow the whole range of a WPS. */
export function rangeCoverable(low: number, high: number, pct: number): boolean {
  if (!(low > 0) || high < low) return true;
  return high / low <= (1 + pct / 100) / (1 - pct / 100) + 1e-9;
}

/** Diameters in mm or in inches. None when the change is allowed or nobody can tell. */
export function diameterChangeViolation(
  process: string,
  pqr: number | undefined,
  wps: number | undefined,
  imperial = false,
): 'increase' | 'decrease' | null {
  const limits = awsEssentialLimits(process);
  if (limits === null || !isPositive(pqr) || !isPositive(wps)) return null;
  const { diameterIncreaseMm: up = Infinity, diameterDecreaseMm: down = Infinity } = limits;
  const change = (wps - pqr) * (imperial ? MM_PER_INCH : 1);
  const slack = 0.01; // mm: 1/16 in is written as 0.0626 in a drawing that was in mm meanwhile
  if (change > up + slack) return 'increase';
  return -change > down + slack ? 'decrease' : null;
}

/** In °C, above the qualified maximum, when Charpy V-notch testing applies (Table 6.8). */
export const T6_8_INTERPASS_INCREASE_C = 56;
