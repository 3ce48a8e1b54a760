// The demo: a complete example in a folder of its own, which takes the place of the user's data until it ends.
import type { Language } from '#model/language.ts';

/** Demo mode as it was when the page loaded. */
export interface DemoState {
  active: boolean;
  startedAt: string | null;
}

/** What a newcomer begins with. */
export type WelcomeChoice = 'demo' | 'empty';

export interface OnboardingRecord {
  /** The greeting is not shown any more. */
  done: boolean;
  choice: WelcomeChoice;
  at: string;
}

export interface DemoStatus extends DemoState {
  /** The demo's folder, while the demo runs. */
  root: string | null;
  /** Null before the first choice. */
  onboarding: OnboardingRecord | null;
  /** There is something of the user's own already. */
  existingUser: boolean;
  /** What shows that. */
  evidence: string[];
  /** The names of the drawings in the demo's folder, in order. */
  drawings: string[];
}

export interface StartedDemo {
  ok: true;
  /** It was running, so nothing has changed. */
  already?: true;
  root?: string;
  /** Values for the page's own storage, by the keys of the demo. */
  localSeeds?: Record<string, string>;
}

export interface EndedDemo {
  ok: true;
  /** False when there was no folder, or it is still there. */
  removed: boolean;
  /** Why the folder is still there. */
  error?: string;
}

export interface DemoRequests {
  'demo:status'(): DemoStatus;
  /** The example is in the given language. The page is loaded anew afterwards, here and in "demo:end". */
  'demo:start'(language?: Language): StartedDemo;
  'demo:end'(): EndedDemo;
  'demo:onboarding'(choice: WelcomeChoice, done?: boolean): OnboardingRecord;
}
