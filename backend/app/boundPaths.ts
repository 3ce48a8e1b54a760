import { isRecord, textOf } from '#model/read.ts';

const DEEPEST = 12;

/** The drawings that field sessions are bound to, read from the text of their record file. */
export function collectBoundPaths(text: string | null): string[] {
  if (!text) return [];
  const found: string[] = [];
  const visit = (value: unknown, depth: number): void => {
    if (depth > DEEPEST || typeof value !== 'object' || value === null) return;
    if (isRecord(value) && value.kind === 'file' && typeof value.path === 'string' && value.path !== '')
      found.push(value.path);
    for (const member of Object.values(value)) visit(member, depth + 1);
  };
  try {
    visit(JSON.parse(text), 0);
  } catch {
    return []; // a damaged record binds nothing
  }
  return found;
}

/** The file of the drawing in the text of the editor's session; empty without one. */
export function sessionPath(text: string | null): string {
  try {
    const session: unknown = JSON.parse(text ?? '');
    return isRecord(session) ? textOf(session.filePath) : '';
  } catch {
    return '';
  }
}
