// The processes as the tables of AWS D1.1 tell them apart.
import type { Bilingual } from '#model/language.ts';
import { toAws } from '#model/wps/processes.ts';

/** The columns of Table 6.6. */
export const AWS_PROCESS_NAMES = {
  SMAW: { tr: 'örtülü elektrot (SMAW)', en: 'shielded metal arc (SMAW)' },
  SAW: { tr: 'tozaltı (SAW)', en: 'submerged arc (SAW)' },
  GMAW: { tr: 'gazaltı MIG/MAG (GMAW)', en: 'gas metal arc (GMAW)' },
  FCAW: { tr: 'özlü tel (FCAW)', en: 'flux cored arc (FCAW)' },
  GTAW: { tr: 'TIG (GTAW)', en: 'gas tungsten arc (GTAW)' },
} satisfies Record<string, Bilingual>;
export type AwsProcess = keyof typeof AWS_PROCESS_NAMES;

/** "141", "gtaw" and "TIG" are GTAW; what is not known is only written in capitals. */
export const awsName = (process: string): string => toAws(process).trim().toUpperCase();

/** The AWS process of a number or a name: "136" and "FCAW-S" are FCAW. None for what has no column. */
export function awsProcess(text: string): AwsProcess | null {
  const [column] = /^(?:FCAW|GMAW|(?:SMAW|SAW|GTAW)$)/.exec(awsName(text)) ?? [];
  return (column as AwsProcess | undefined) ?? null;
}

/** Electroslag and electrogas welding (ISO 4063: 72 and 73) have rows of their own. */
export const isEswEgw = (process: string): boolean => /^\s*(ESW|EGW|72|73)/i.test(process);
