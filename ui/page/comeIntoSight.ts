/** The `ref` for what a press has opened: it may lie beyond the edge of a small window. */
export const comeIntoSight = (element: HTMLElement | null): void => element?.scrollIntoView({ block: 'nearest' });
