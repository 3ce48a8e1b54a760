// What a drawing is called, on the screen, on paper and in its files' names.
import { withoutDrawingExt } from '#model/drawing/drawingPath.ts';
import { fileName } from '#model/fileName.ts';
import { t } from '#ui/text/lookup.ts';
import type { EditorState } from './state/editorState.ts';

type Named = Pick<EditorState, 'doc' | 'filePath'>;

/** Its title, or else the name of its file; empty when it has neither. */
export const givenName = ({ doc, filePath }: Named): string =>
  doc.meta.title || withoutDrawingExt(fileName(filePath ?? ''));

export const drawingName = (drawing: Named): string => givenName(drawing) || t('bar.untitled');
