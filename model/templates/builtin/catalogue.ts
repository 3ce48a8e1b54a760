// The ready-made joints that the library offers beside the templates of its users.
import type { DrawingDocument } from '#model/drawing/document.ts';
import { serializeDocument } from '#model/drawing/document.ts';
import type { Bilingual, Language } from '#model/language.ts';
import { inEnglish } from './english.ts';
import { buildTemplate, type JointTemplate, type TemplateCategory } from './jointTemplate.ts';
import { PIPE_BUTTS } from './pipeButts.ts';
import { PLATE_BUTTS } from './plateButts.ts';
import { asmeBranch4on8 } from './setOnBranch.ts';
import { asmeSocket2in } from './socketJoint.ts';
import { STRUCTURAL_JOINTS } from './structuralJoints.ts';
import { TANK_JOINTS } from './tankJoints.ts';
import { TEE_JOINTS } from './teeJoints.ts';

/** In the order of the screen; those of one category stand together. */
export const BUILTIN_TEMPLATES: readonly JointTemplate[] = [
  ...PLATE_BUTTS,
  ...TEE_JOINTS,
  ...PIPE_BUTTS,
  asmeSocket2in,
  asmeBranch4on8,
  ...STRUCTURAL_JOINTS,
  ...TANK_JOINTS,
];

/**
 * The Record type makes a category without both names a compile error. The order of the keys
 * doesn't set the order of the templates; BUILTIN_TEMPLATES does.
 */
export const BUILTIN_CATEGORIES: Record<TemplateCategory, Bilingual> = {
  plate: { tr: 'Levha alın', en: 'Plate butt joints' },
  tee: { tr: 'Köşe ve T birleşimleri', en: 'Fillet and T-joints' },
  pipe: { tr: 'Boru', en: 'Pipe' },
  structural: { tr: 'Yapısal çelik (AWS D1.1)', en: 'Structural steel (AWS D1.1)' },
  tank: { tr: 'Depolama tankı (API 650)', en: 'Storage tank (API 650)' },
};

/** Begins their ids among those of the library. */
export const BUILTIN_PREFIX = 'builtin:';

/**
 * All texts are already in one language: category is the translated name, not the key of
 * TemplateCategory, and id carries the prefix.
 */
export interface BuiltinTemplateMeta {
  id: string;
  title: string;
  category: string;
  description: string;
  badge: string;
  builtin: true;
}

/** The id may have the prefix. */
export function builtinTemplate(id: string): JointTemplate | undefined {
  // Both 'builtin:iso-plate-v12' and 'iso-plate-v12' find the same record. The first match wins,
  // so an id has to be unique across all the lists.
  const bare = id.startsWith(BUILTIN_PREFIX) ? id.slice(BUILTIN_PREFIX.length) : id;
  return BUILTIN_TEMPLATES.find((template) => template.id === bare);
}

/**
 * For callers that can't go on without the template: an unknown id throws, with the id as it was
 * given, where builtinTemplate returns undefined.
 */
function knownTemplate(id: string): JointTemplate {
  const template = builtinTemplate(id);
  if (!template) throw new Error(`Şablon yok: ${id}`);
  return template;
}

/** A drawing of its own with each call. */
export function buildBuiltinTemplate(id: string, language: Language = 'tr', now = new Date()): DrawingDocument {
  const template = knownTemplate(id);
  const built = buildTemplate(template);
  const doc = language === 'en' ? inEnglish(built) : built;
  const at = now.toISOString();
  // Set after the translation, so that the title comes from the template's own two languages. One
  // moment serves for both times.
  doc.meta = { ...doc.meta, title: template.title[language], createdAt: at, updatedAt: at };
  return doc;
}

/**
 * The second parameter lets builtinTemplateFile describe a single template by the same rules as
 * the whole list.
 */
export const builtinTemplateMetas = (
  language: Language,
  templates: readonly JointTemplate[] = BUILTIN_TEMPLATES,
): BuiltinTemplateMeta[] =>
  templates.map(({ id, title, category, description, badge }) => ({
    id: BUILTIN_PREFIX + id,
    title: title[language],
    category: BUILTIN_CATEGORIES[category][language],
    description: description[language],
    badge,
    builtin: true,
  }));

/** A ready-made template in the form in which the library answers one. */
export function builtinTemplateFile(id: string, language: Language): { meta: BuiltinTemplateMeta; vnl: string } {
  // One template in gives one meta out, which is why the cast to a tuple holds.
  const [meta] = builtinTemplateMetas(language, [knownTemplate(id)]) as [BuiltinTemplateMeta];
  return { meta, vnl: serializeDocument(buildBuiltinTemplate(id, language)) };
}
