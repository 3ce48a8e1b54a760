// Texts that are found by a key: t('toast.saved'). The texts of a new screen stand beside it in `texts.ts`.
import type { Bilingual, Language } from '#model/language.ts';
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
import { currentLanguage, useLanguage } from './language.ts';
import type { TextGroup } from './textGroup.ts';
import { fillIn, isText, type Values } from './texts.ts';

export const GROUPS = {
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

type KeysOf<Group> = {
  [Name in keyof Group & string]: Group[Name] extends Bilingual ? Name : `${Name}.${KeysOf<Group[Name]>}`;
}[keyof Group & string];

/** The names on the way to a text: "toast.saved". */
export type TextKey = KeysOf<typeof GROUPS>;

/** `unknown` is shown for a key that this version doesn't have. */
type Lookup = (key: TextKey, values?: Values, unknown?: string) => string;

const lookupIn =
  (language: Language): Lookup =>
  (key, values = {}, unknown = key) => {
    let found: Bilingual | TextGroup | undefined = GROUPS;
    for (const name of key.split('.')) found = found && !isText(found) ? found[name] : undefined;
    return found && isText(found) ? fillIn(found[language], values) : unknown;
  };

const LOOKUPS: Record<Language, Lookup> = { tr: lookupIn('tr'), en: lookupIn('en') };

/** The lookup for a screen, which is drawn anew when the language changes. */
export const useLookup = (): Lookup => LOOKUPS[useLanguage()];

/** The lookup for code outside screens: ask each time, because the language may have changed. */
export const t: Lookup = (...asked) => LOOKUPS[currentLanguage()](...asked);
