// What the demo's screens share.
import { create } from 'zustand';
import type { DemoState } from '#bridge/demo.ts';
import { demoBoot, TOUR_KEY } from '#ui/page/demoStorage.ts';
import { readStored } from '#ui/page/pageStorage.ts';
import type { WelcomeDecision } from '#ui/page/welcomeDecision.ts';

interface DemoScreens extends DemoState {
  /** A demo is being started or ended. */
  busy: boolean;
  tourOpen: boolean;
  /** Steps of the tour, in its order. */
  tourDone: readonly string[];
  /** The question whether to end the demo is open. */
  confirmEnd: boolean;
  /** While a newcomer is greeted. */
  welcome: WelcomeDecision | null;
  setTourOpen(open: boolean): void;
  setConfirmEnd(open: boolean): void;
}

/** The steps that are done, as they were stored: anything may be among them. */
function readTour(): string[] {
  const stored = readStored(TOUR_KEY);
  return Array.isArray(stored) ? stored.filter((id) => typeof id === 'string') : [];
}

export const useDemo = create<DemoScreens>()((set) => ({
  ...demoBoot,
  busy: false,
  tourOpen: false,
  tourDone: demoBoot.active ? readTour() : [],
  confirmEnd: false,
  welcome: null,
  setTourOpen: (tourOpen) => set({ tourOpen }),
  setConfirmEnd: (confirmEnd) => set({ confirmEnd }),
}));
