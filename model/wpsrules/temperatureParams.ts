// Temperatures in the messages of findings.
import { tempDeltaText, tempText } from '#model/temperatures.ts';
import { inWords } from './wpsRule.ts';

export const tp = <Name extends string>(name: Name, celsius: number, imperial: boolean) =>
  inWords(name, (lang) => tempText(celsius, imperial, lang));

/** A difference of temperatures as a value for the words of a finding. */
export const tdp = <Name extends string>(name: Name, celsius: number, imperial: boolean) =>
  inWords(name, (lang) => tempDeltaText(celsius, imperial, lang));
