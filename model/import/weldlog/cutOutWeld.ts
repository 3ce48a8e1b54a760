// What a list tells of a weld that is cut out by now. It may mean the weld that was made in its place.
import { isExamined, isOpen, MEMBERS, type Told, withExam } from '#model/weldlog/edits/toldFilm.ts';
import { isSameNo } from '#model/weldlog/keys.ts';
import { NDT_METHODS, type NdtMethod, type WeldRecord } from '#model/weldlog/record/weld.ts';
import { examinedBy } from '#model/weldlog/status/weldStatus.ts';
import { hasFilm, KIND, toldIn, VERDICTS, type WeldValues } from './examinations.ts';

const kindOf = (method: NdtMethod) => (method === 'VT' ? 'vt' : 'ndt');

/** Takes the films of before the cut: by their day, by a known report, or because that examination was still open. */
export function withHistory(weld: WeldRecord, values: WeldValues): WeldRecord {
  const at = weld.repairs.findIndex(({ cutOut }) => cutOut);
  const day = weld.repairs[at]?.date ?? '';
  const whole: WeldRecord = { ...weld, repairs: weld.repairs.slice(0, at) };
  const open = examinedBy(whole).filter((method) => isOpen(whole, method, at));

  function isBefore(method: NdtMethod, { date = '', reportNo }: Told): boolean {
    const isKnown = weld.ndt.some((one) => one.method === method && isSameNo(one.reportNo, reportNo));
    return isKnown || (date !== '' && date < day) || ((date === '' || date === day) && open.includes(method));
  }
  const next = NDT_METHODS.reduce((found, method) => {
    const told = toldIn(values, method);
    return isExamined(told) && isBefore(method, told) ? withExam(found, method, told) : found;
  }, whole);
  return next === whole ? weld : { ...next, repairs: weld.repairs };
}

/** The fields of what the log doesn't have. */
export function notInLog(weld: WeldRecord, values: WeldValues): string[] {
  const films = NDT_METHODS.flatMap((method) => {
    const told = toldIn(values, method);
    const isKnown = !isExamined(told) || told.result === 'pending' || hasFilm(weld, method, told);
    return isKnown ? [] : (MEMBERS.map((member) => `${method}.${member}`).find((field) => values[field]) ?? []);
  });
  const verdicts = VERDICTS.filter((field) => {
    const isKnown = weld.ndt.some((one) => kindOf(one.method) === KIND[field] && one.result === values[field]);
    return (values[field] === 'accept' || values[field] === 'reject') && !isKnown;
  });
  return [...films, ...verdicts];
}
