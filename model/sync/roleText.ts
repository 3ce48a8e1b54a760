import type { Language } from '#model/language.ts';
import { ownMember } from '#model/read.ts';

/** The built-in roles. Their names are stored in Turkish. */
const ENGLISH: Readonly<Record<string, string>> = {
  Yönetici: 'Administrator',
  'Kalite / QC': 'Quality / QC',
  Mühendis: 'Engineer',
  Saha: 'Field',
  İzleyici: 'Viewer',
};

/** A role as people call it. Roles that an administrator has added have one name. */
export const roleText = (name: string, lang: Language): string =>
  (lang === 'en' ? ownMember(ENGLISH, name) : undefined) ?? name;
