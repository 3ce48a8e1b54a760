import { dayStamp } from '#model/days.ts';

/** Local time as file names carry it: 2025-03-07_14-05-09. */
export function timeStamp(at: Date): string {
  const time = [at.getHours(), at.getMinutes(), at.getSeconds()].map((value) => String(value).padStart(2, '0'));
  return `${dayStamp(at)}_${time.join('-')}`;
}
