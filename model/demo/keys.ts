// While the demo runs, everything the page keeps for itself lies under keys of the demo's own.

export const DEMO_LS_PREFIX = 'vnl.demo.';

/** "vnl.tools.tab" becomes "vnl.demo.tools.tab". */
export const demoKey = (key: string): string => DEMO_LS_PREFIX + key.replace(/^vnl\./, '');
