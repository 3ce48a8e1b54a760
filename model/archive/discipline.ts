// The discipline of a project's work. Projects store the Turkish label; it names their archive folder too.
import type { Bilingual, Language } from '#model/language.ts';

export interface Discipline extends Bilingual {
  id: string;
}

// biome-ignore format: a table is read by columns
export const DISCIPLINES: readonly Discipline[] = [
  { id: 'piping',     tr: 'Borulama',     en: 'Piping' },
  { id: 'tank',       tr: 'Tank',         en: 'Tank' },
  { id: 'structural', tr: 'Çelik yapı',   en: 'Structural steel' },
  { id: 'vessel',     tr: 'Basınçlı kap', en: 'Pressure vessel' },
  { id: 'pipeline',   tr: 'Boru hattı',   en: 'Pipeline' },
  { id: 'other',      tr: 'Diğer',        en: 'Other' },
];
export const DEFAULT_DISCIPLINE = 'Borulama';

/** The label of a known discipline, whichever way it is written; any other text stays, cut short. */
export function normalizeDiscipline(raw: unknown): string {
  const text = typeof raw === 'string' ? raw.trim() : '';
  if (text === '') return DEFAULT_DISCIPLINE;
  const turkish = text.toLocaleLowerCase('tr');
  const english = text.toLowerCase();
  const known = DISCIPLINES.find(
    ({ id, tr, en }) => id === text || tr.toLocaleLowerCase('tr') === turkish || en.toLowerCase() === english,
  );
  return known?.tr ?? text.slice(0, 60);
}

/** In the given language. Stored is the Turkish name, or what the user has written. */
export const disciplineText = (discipline: string | undefined, lang: Language): string =>
  DISCIPLINES.find(({ tr }) => tr === discipline)?.[lang] ?? discipline ?? '';

/** The project that groups sub-projects; undefined without one. */
export function normalizeMainProject(raw: unknown): string | undefined {
  return typeof raw === 'string' ? raw.trim().slice(0, 120) || undefined : undefined;
}
