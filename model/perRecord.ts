// Memoization: what is computed from a record, once as long as the record lives.
import { current, type Draft, isDraft } from 'immer';

/**
 * The function, remembering its answer for every frozen record: the objects of a document that an edit or the opening
 * of a file has made. A record that can still change is computed anew each time. A draft answers for what it holds now;
 * the draft itself is never remembered, since it stays the same object while its content changes.
 */
export function oncePerRecord<R extends object, T>(compute: (record: R) => T): (record: R) => T {
  const known = new WeakMap<R, { answer: T }>();
  return (given) => {
    // An untouched draft gives back the document's own record here, with all that is known of it.
    const record = isDraft(given) ? current(given as Draft<R>) : given;
    const found = known.get(record);
    if (found) return found.answer;
    const answer = compute(record);
    if (Object.isFrozen(record)) known.set(record, { answer });
    return answer;
  };
}

/** The same for the records of a record file. They are not frozen, but an edit replaces them and changes none in place. */
export function oncePerVersion<R extends object, T>(compute: (record: R) => T): (record: R) => T {
  const known = new WeakMap<R, T>();
  return (record) => {
    const found = known.get(record);
    if (found !== undefined) return found;
    const answer = compute(record);
    known.set(record, answer);
    return answer;
  };
}

/** The same for an answer that holds for a day. The last day's is remembered. */
export function oncePerVersionAndDay<R extends object, T>(
  compute: (record: R, day: string) => T,
): (record: R, day: string) => T {
  const known = new WeakMap<R, { day: string; answer: T }>();
  return (record, day) => {
    const last = known.get(record);
    if (last?.day === day) return last.answer;
    const answer = compute(record, day);
    known.set(record, { day, answer });
    return answer;
  };
}

/**
 * The same for an answer that is made of more than its record. It holds as long as everything else is what it was; the
 * last answer is the one that is remembered. Inside an edit it is computed anew each time.
 */
export function oncePerSources<R extends object, T>(): (record: R, others: readonly unknown[], compute: () => T) => T {
  const known = new WeakMap<R, { others: readonly unknown[]; answer: T }>();
  return (record, others, compute) => {
    const last = known.get(record);
    if (last?.others.length === others.length && last.others.every((other, i) => other === others[i]))
      return last.answer;
    const answer = compute();
    if (Object.isFrozen(record) && others.every(Object.isFrozen)) known.set(record, { others, answer });
    return answer;
  };
}

/** The same for short texts of which there are few, such as codes. */
export function oncePerText<T>(compute: (text: string) => T): (text: string) => T {
  const known = new Map<string, T>();
  return (text) => {
    const found = known.get(text);
    if (found !== undefined) return found;
    const answer = compute(text);
    known.set(text, answer);
    return answer;
  };
}
