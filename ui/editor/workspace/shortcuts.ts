// The shortcuts as the user's list shows them: a summary, not the whole map.
import type { Words } from '#model/language.ts';

type Row = readonly [text: `${'shortcuts' | 'tools'}.${string}`, ...keys: Words[]];

// biome-ignore format: one line is one row of the list
export const SHORTCUTS = [
  { title: 'shortcuts.groupFile', rows: [
    ['shortcuts.save', 'Ctrl', 'S'],
    ['shortcuts.saveAs', 'Ctrl', 'Shift', 'S'],
    ['shortcuts.open', 'Ctrl', 'O'],
    ['shortcuts.newDoc', 'Ctrl', 'N'],
    ['shortcuts.copyLibId', 'Ctrl', 'Shift', 'C'],
  ] },
  { title: 'shortcuts.groupView', rows: [
    ['shortcuts.overview', '0'],
    ['shortcuts.view12', '1', '2'],
    ['shortcuts.view3d', '3'],
    ['shortcuts.viewWps', '4'],
    ['shortcuts.zoom', '+', '-'],
    ['shortcuts.zoomReset', 'Ctrl', '0'],
    ['shortcuts.pan', { tr: 'Boşluk', en: 'Space' }, { tr: 'sürükle', en: 'drag' }],
  ] },
  { title: 'shortcuts.groupEdit', rows: [
    ['shortcuts.undo', 'Ctrl', 'Z'],
    ['shortcuts.redo', 'Ctrl', 'Y'],
    ['shortcuts.selectAll', 'Ctrl', 'A'],
    ['shortcuts.copy', 'Ctrl', 'C'],
    ['shortcuts.paste', 'Ctrl', 'V'],
    ['shortcuts.del', 'Del'],
    ['shortcuts.nudge', '←', '↑', '→', '↓'],
    ['shortcuts.escape', 'Esc'],
    ['shortcuts.help', '?'],
  ] },
  { title: 'shortcuts.groupSelection', rows: [
    ['shortcuts.clone', 'D'],
    ['shortcuts.mirror', 'M'],
    ['shortcuts.flipH', 'H'],
    ['shortcuts.flipV', 'V'],
    ['shortcuts.rotate', 'R'],
    ['shortcuts.forward', 'Ctrl', ']', '['],
    ['shortcuts.front', 'Ctrl', 'Shift', ']', '['],
    ['shortcuts.group', 'Ctrl', 'G'],
    ['shortcuts.ungroup', 'Ctrl', 'Shift', 'G'],
  ] },
  { title: 'shortcuts.groupTools', rows: [
    ['tools.dimension', 'A'],
    ['tools.annotation', 'N'],
    ['tools.text', 'T'],
    ['tools.weld', 'W'],
  ] },
] as const satisfies readonly { title: string; rows: readonly Row[] }[];
