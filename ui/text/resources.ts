// Every text that has a key, by group. The texts of a new screen stand beside it in `texts.ts`.
import type { Bilingual, Language } from '../../model/language.ts';
import { annotation } from './groups/annotation.ts';
import { bar } from './groups/bar.ts';
import { cat } from './groups/cat.ts';
import { chip } from './groups/chip.ts';
import { exporting } from './groups/exporting.ts';
import { fav } from './groups/fav.ts';
import { fit } from './groups/fit.ts';
import { flyout } from './groups/flyout.ts';
import { freeform } from './groups/freeform.ts';
import { hints } from './groups/hints.ts';
import { joint } from './groups/joint.ts';
import { language } from './groups/language.ts';
import { mask } from './groups/mask.ts';
import { obj } from './groups/obj.ts';
import { other } from './groups/other.ts';
import { overview } from './groups/overview.ts';
import { pipe } from './groups/pipe.ts';
import { preset } from './groups/preset.ts';
import { props } from './groups/props.ts';
import { seam } from './groups/seam.ts';
import { section } from './groups/section.ts';
import { settings } from './groups/settings.ts';
import { shortcuts } from './groups/shortcuts.ts';
import { special } from './groups/special.ts';
import { sys } from './groups/sys.ts';
import { toast } from './groups/toast.ts';
import { tools } from './groups/tools.ts';
import { view } from './groups/view.ts';
import { view3d } from './groups/view3d.ts';
import { zoom } from './groups/zoom.ts';
import { zv } from './groups/zv.ts';
import type { TextGroup } from './textGroup.ts';

export const texts = {
  sys,
  view,
  zv,
  bar,
  export: exporting,
  annotation,
  language,
  toast,
  hints,
  mask,
  obj,
  overview,
  settings,
  shortcuts,
  tools,
  view3d,
  zoom,
  cat,
  chip,
  fav,
  fit,
  flyout,
  freeform,
  joint,
  other,
  pipe,
  preset,
  props,
  seam,
  section,
  special,
};

/** The same tree with the texts of one language. */
export type InOneLanguage<Entry> = Entry extends Bilingual
  ? string
  : { [Name in keyof Entry]: InOneLanguage<Entry[Name]> };

export const resources = {
  tr: { translation: inLanguage('tr', texts) },
  en: { translation: inLanguage('en', texts) },
};

function inLanguage<Group extends TextGroup>(language: Language, group: Group): InOneLanguage<Group> {
  const entries = Object.entries(group).map(([name, entry]) => [
    name,
    isText(entry) ? entry[language] : inLanguage(language, entry),
  ]);
  return Object.fromEntries(entries);
}

/** A group may have members named "tr" and "en" too. */
function isText(entry: Bilingual | TextGroup): entry is Bilingual {
  return typeof entry.tr === 'string';
}
