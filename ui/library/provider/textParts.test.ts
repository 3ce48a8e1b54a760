import { expect, test } from 'vitest';
import { parseRefs, splitLinks, type TextPart } from './textParts.ts';

/** A link or drawing in brackets, the texts as they are. */
const shown = (parts: TextPart[]) => parts.map(({ kind, value }) => (kind === 'text' ? value : `[${value}]`));

test.each([
  ['', ['']],
  ['Bak (https://a.example/b?c=1).', ['Bak (', '[https://a.example/b?c=1]', ').']],
  ['HTTPS://a.example', ['[HTTPS://a.example]']],
  ['http://a.example ve', ['http://a.example', ' ve']],
  ['https://ada:sifre@a.example', ['https://ada:sifre@a.example']],
  ['javascript://a.example/%0aalert', ['javascript://a.example/%0aalert']],
])('links in %j', (text, parts) => expect(shown(splitLinks(text))).toEqual(parts));

const id = 'abcd00000000xyz';
test.each([
  [`(#${id}) ve #${id}`, ['(', `[#${id}]`, ') ve ', `[#${id}]`]],
  [`ş#${id}`, [`ş#${id}`]],
  [`#${id}0`, [`#${id}0`]],
  [`#${id.toUpperCase()}`, [`#${id.toUpperCase()}`]],
  [`##${id}`, [`##${id}`]],
])('drawings in %j', (text, parts) => expect(shown(parseRefs(text))).toEqual(parts));
