import type { OnboardingRecord, WelcomeChoice } from '#bridge/demo.ts';

export interface WelcomeDecision {
  /** Whether a newcomer is greeted now. */
  show: boolean;
  /** What the greeting offers first. */
  defaultChoice: WelcomeChoice;
  /** There is something of the user's own already. */
  existing: boolean;
  /** How the box "don't show again" begins. */
  dontShowDefault: boolean;
}

interface Newcomer {
  /** What is asked here is known. */
  ready: boolean;
  demoActive: boolean;
  record: OnboardingRecord | null;
  existingUser: boolean;
}

export const welcomeDecision = ({ ready, demoActive, record, existingUser }: Newcomer): WelcomeDecision => ({
  show: ready && !demoActive && record?.done !== true,
  defaultChoice: existingUser ? 'empty' : 'demo',
  existing: existingUser,
  dontShowDefault: existingUser,
});

/** What is kept of the answer. Whoever has taken the example is not greeted again. */
export const recordAfterChoice = (choice: WelcomeChoice, dontShow: boolean, now = new Date()): OnboardingRecord => ({
  done: choice === 'demo' || dontShow,
  choice,
  at: now.toISOString(),
});
