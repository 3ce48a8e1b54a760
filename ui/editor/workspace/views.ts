import type { EditorView } from '#ui/drawing/state/view.ts';

/** The views in the order of their keys, 0 to 6. */
export const VIEWS = [
  { view: 'overview', name: 'overview' },
  { view: 1, name: 'joint' },
  { view: 2, name: 'pass' },
  { view: '3d', name: 'd3' },
  { view: 'wps', name: 'wps' },
  { view: 'field', name: 'field' },
  { view: 'tools', name: 'tools' },
] as const satisfies { view: EditorView; name: string }[];
