/** Demo mode as it was when the page loaded. */
export interface DemoState {
  active: boolean;
  startedAt: string | null;
}
