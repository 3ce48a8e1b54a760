// The demo's drawings lie in its folder. Paths have the separator of the machine.
import { api } from '#bridge/api.ts';
import { DEMO_DIR_DRAWINGS } from '#model/demo/folders.ts';
import { openPath } from '#ui/drawing/files/drawingFiles.ts';

const separator = (root: string) => (root.startsWith('/') ? '/' : '\\');

/** Opens the first of the demo's drawings that is called so. Without one nothing happens. */
export async function openDemoDrawing(name: RegExp): Promise<void> {
  const status = await api.demo.status().catch(() => null); // a plain browser has no files
  const drawing = status?.drawings.find((file) => name.test(file));
  if (status?.root && drawing) await openPath([status.root, DEMO_DIR_DRAWINGS, drawing].join(separator(status.root)));
}

/** Whether the file goes with the demo when that ends. */
export const isOfDemo = (file: string, root: string): boolean => file.startsWith(root + separator(root));
