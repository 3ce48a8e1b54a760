// How the tab of templates is laid out: the ready-made ones, then those of the library, both by category.
import { byText } from '#model/collation.ts';
import type { BuiltinTemplateMeta } from '#model/templates/builtin/catalogue.ts';
import type { TemplateMeta } from '../provider/records.ts';

export type ListedTemplate = TemplateMeta & Partial<Pick<BuiltinTemplateMeta, 'badge' | 'builtin'>>;

export interface TemplateSection {
  key: 'builtin' | 'library';
  groups: [category: string, templates: ListedTemplate[]][];
}

/** A section without templates is left out. Those without a category stand under `otherLabel`. */
export function templateSections(
  builtins: readonly ListedTemplate[],
  library: readonly ListedTemplate[],
  otherLabel: string,
): TemplateSection[] {
  const groups = (templates: readonly ListedTemplate[]) => [
    ...Map.groupBy(templates, ({ category }) => category || otherLabel),
  ];
  const sections: TemplateSection[] = [
    { key: 'builtin', groups: groups(builtins) },
    { key: 'library', groups: groups(library).sort(([a], [b]) => byText(a, b)) },
  ];
  return sections.filter((section) => section.groups.length > 0);
}

/** The categories that a new template may choose from. */
export function knownCategories(
  library: readonly ListedTemplate[],
  builtins: readonly ListedTemplate[] = [],
): string[] {
  const categories = [...library, ...builtins].map(({ category }) => category.trim());
  return [...new Set(categories)].filter(Boolean).sort(byText);
}
