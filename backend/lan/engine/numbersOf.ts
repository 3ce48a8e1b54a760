// The numbers that no other record may have, as they stand in a record.
import { isNumbered } from '#model/inspection/record/inspection.ts';
import { formatLotId, formatNo, parseNo } from '#model/inspection/record/numbers.ts';
import { allCardNos, formatCardNo, parseCardNo } from '#model/qualification/register/cardNumbers.ts';
import { welder } from '#model/qualification/welder.ts';
import { type Stored, textOf } from '#model/read.ts';
import { lastSeg, parentKeyOf } from '#model/sync/recordKeys.ts';
import { formatRequestNo, parseRequestNo } from '#model/weldlog/requests/requestList.ts';
import { lotIdOf } from './lotIdOf.ts';

export interface GivenNumber {
  /** Numbers of one scope must differ: "card", "insp", "lot", and for requests "ndtreq:" with their project. */
  scope: string;
  text: string;
  /** The year or the day in which it was counted, and its place there. None for a number that people made up. */
  series?: string;
  n?: number;
}

/** No series gets so far. Whatever lies beyond is a slip or a trick: counted on from it, everybody's next numbers would be useless. */
export const HIGHEST = 999_999;

export const plainNo = (value: unknown): string => textOf(value).trim().toUpperCase();
export const requestScope = (projectId: string): string => `ndtreq:${projectId}`;

/** The next number of a series as people read it. */
export function formatGiven(scope: string, series: string, n: number): string {
  if (scope === 'card') return formatCardNo(series, n);
  if (scope === 'insp') return formatNo(series, n);
  return scope === 'lot' ? formatLotId(series, n) : formatRequestNo(series, n);
}

const NONE: readonly GivenNumber[] = [];

export function numbersOf(coll: string, key: string, d: Stored): readonly GivenNumber[] {
  switch (coll) {
    case 'wd.welder':
      return allCardNos(welder(d)).map((text) => {
        const no = parseCardNo(text);
        return given('card', text, no && { series: String(no.year), n: no.n });
      });
    case 'in.record': {
      const [no, lot] = [plainNo(d.no), lotIdOf(d) ?? ''];
      return [
        ...(isNumbered({ no }) ? [given('insp', no, counted('MM', no))] : []),
        ...(lot === '' ? [] : [given('lot', lot, counted('P', lot))]),
      ];
    }
    case 'wl.request': {
      const text = plainNo(d.no);
      const no = parseRequestNo(text);
      const scope = requestScope(lastSeg(parentKeyOf(key)));
      return text === '' ? NONE : [given(scope, text, no && { series: no.day, n: no.n })];
    }
    default:
      return NONE;
  }
}

const given = (scope: string, text: string, count: { series: string; n: number } | null): GivenNumber =>
  count && count.n <= HIGHEST ? { scope, text, ...count } : { scope, text };

function counted(letters: string, text: string) {
  const no = text.startsWith(`${letters}-`) ? parseNo(text) : null;
  return no && { series: no.year, n: no.seq };
}
