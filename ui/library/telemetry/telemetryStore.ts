// What the screens about the anonymous reports share.
import { create } from 'zustand';
import { api } from '#bridge/api.ts';
import type { TelemetryState } from '#bridge/telemetry.ts';

interface TelemetryUi {
  detailsOpen: boolean;
  statsOpen: boolean;
  /** The state that the back end told last; null before it has. */
  state: TelemetryState | null;
  setDetails(open: boolean): void;
  setStats(open: boolean): void;
  /** A back end that can't tell leaves the state as it was. */
  refresh(): Promise<void>;
}

export const useTelemetryUi = create<TelemetryUi>()((set) => ({
  detailsOpen: false,
  statsOpen: false,
  state: null,
  setDetails: (detailsOpen) => set({ detailsOpen }),
  setStats: (statsOpen) => set({ statsOpen }),
  refresh: () =>
    api.telemetry.state().then(
      (state) => set({ state }),
      () => {},
    ),
}));

/** The user has been told of the reports. */
export const markShown = (): void => void api.telemetry.markNoticeShown().catch(() => {});
