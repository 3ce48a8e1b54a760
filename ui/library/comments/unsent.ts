// What somebody has written and not sent yet. It is still there when its field comes back, until the application ends.
import { create } from 'zustand';
import { newDrawingId } from '../provider/idQuery.ts';

const useDrafts = create<Partial<Record<string, unknown>>>()(() => ({}));

/** The key names whose it is and where it is to go. */
export function useUnsent<Draft extends object>(key: string, nothing: Draft) {
  const of = (drafts: Partial<Record<string, unknown>>) => (drafts[key] as Draft | undefined) ?? nothing;
  const draft = useDrafts(of);
  const change = (next: (now: Draft) => Draft) => useDrafts.setState((drafts) => ({ [key]: next(of(drafts)) }));
  return [draft, change] as const;
}

/** What was written after the text had been sent. */
export const withoutSent = (now: string, sent: string): string =>
  now.startsWith(sent) ? now.slice(sent.length).trimStart() : now;

const ids = new WeakMap<object, string>();

/** The id under which a draft is stored. It stays the same until something is changed: the answer may have been lost. */
export function idOfDraft(draft: object): string {
  const id = ids.get(draft) ?? newDrawingId();
  ids.set(draft, id);
  return id;
}
