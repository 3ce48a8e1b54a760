// Temperatures in the messages of findings: a placeholder {name} is filled from name_tr or name_en.
import type { Language } from '../language.ts';
import { tempDeltaText, tempText } from '../temperatures.ts';

type Params<Name extends string> = Record<`${Name}_${Language}`, string>;

const pair = <Name extends string>(name: Name, write: (lang: Language) => string) =>
  ({ [`${name}_tr`]: write('tr'), [`${name}_en`]: write('en') }) as Params<Name>;

export const tp = <Name extends string>(name: Name, celsius: number, imperial: boolean): Params<Name> =>
  pair(name, (lang) => tempText(celsius, imperial, lang));

/** Of a difference. */
export const tdp = <Name extends string>(name: Name, celsius: number, imperial: boolean): Params<Name> =>
  pair(name, (lang) => tempDeltaText(celsius, imperial, lang));
