// What the demo's screens share.
import { create } from 'zustand';
import type { DemoState } from '../../bridge/demo.ts';
import { demoBoot, TOUR_KEY } from '../page/demoStorage.ts';
import { writeStored } from '../page/pageStorage.ts';
import type { WelcomeDecision } from '../page/welcomeDecision.ts';
import { readTour, TOUR } from './tour.ts';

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
  markStep(id: string, done?: boolean): void;
}

export const useDemo = create<DemoScreens>()((set, get) => ({
  ...demoBoot,
  busy: false,
  tourOpen: false,
  tourDone: demoBoot.active ? readTour() : [],
  confirmEnd: false,
  welcome: null,
  setTourOpen: (tourOpen) => set({ tourOpen }),
  setConfirmEnd: (confirmEnd) => set({ confirmEnd }),
  markStep(step, done = true) {
    const others = get().tourDone.filter((id) => id !== step);
    const all = done ? [...others, step] : others;
    const tourDone = TOUR.map(({ id }) => id).filter((id) => all.includes(id));
    set({ tourDone });
    writeStored(TOUR_KEY, tourDone);
  },
}));
