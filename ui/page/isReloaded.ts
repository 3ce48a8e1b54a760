/** The page was loaded anew under its user's hands, as after joining a server: the run of the application goes on. */
export const isReloaded = (): boolean =>
  (performance.getEntriesByType('navigation') as PerformanceNavigationTiming[])[0]?.type === 'reload';
