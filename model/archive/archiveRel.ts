// Where an output of the user may lie in the archive, as a path relative to the data root.

export const DIR_PROJECTS = 'Projeler';
export const DIR_WELDERS = 'Kaynakçılar';
export const DIR_FIELD = 'Saha PQR';
export const DIR_INSPECTION = 'Malzeme Muayene';
export const ARCHIVE_ROOTS: readonly string[] = [DIR_PROJECTS, DIR_WELDERS, DIR_FIELD, DIR_INSPECTION];

const LONGEST = 400;

/** Whether this is a path of at least two segments that begins with an archive root and can't lead out of it. */
export function isArchiveRel(rel: unknown): rel is string {
  if (typeof rel !== 'string' || rel.length > LONGEST || rel.includes('\\') || rel.includes('\0')) return false;
  const segments = rel.split('/');
  return (
    segments.length > 1 &&
    ARCHIVE_ROOTS.includes(segments[0] ?? '') &&
    segments.every((segment) => !['', '.', '..'].includes(segment))
  );
}
