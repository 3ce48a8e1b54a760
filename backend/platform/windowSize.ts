// Size of the application's window, in CSS pixels.
import type { Protocol } from 'devtools-protocol';
import type { DevTools } from './devtools.ts';

export const FIRST = { width: 1440, height: 900 };
export const SMALLEST = { width: 1024, height: 600 };

/** The size that a window grows back to; none while it is large enough, maximised, minimised or full screen. */
export function grown({ width = 0, height = 0, windowState }: Protocol.Browser.Bounds): typeof SMALLEST | undefined {
  if (windowState !== 'normal' || (width >= SMALLEST.width && height >= SMALLEST.height)) return undefined;
  return { width: Math.max(width, SMALLEST.width), height: Math.max(height, SMALLEST.height) };
}

/** The browser knows no smallest size, so the page reports a small window after the drag. */
export async function growBack(tools: DevTools, targetId: string): Promise<void> {
  const { windowId, bounds } = await tools.send('Browser.getWindowForTarget', { targetId });
  const size = grown(bounds);
  if (size) await tools.send('Browser.setWindowBounds', { windowId, bounds: size });
}
