// The application's font as it goes into SVG files.
import interLatinExt from '@fontsource-variable/inter/files/inter-latin-ext-wght-normal.woff2';
import interLatin from '@fontsource-variable/inter/files/inter-latin-wght-normal.woff2';
import { readAsDataUrl } from './dataUrl.ts';

const FACES = [
  [
    interLatinExt,
    'U+0100-02BA,U+02BD-02C5,U+02C7-02CC,U+02CE-02D7,U+02DD-02FF,U+0304,U+0308,U+0329,U+1D00-1DBF,U+1E00-1E9F,U+1EF2-1EFF,U+2020,U+20A0-20AB,U+20AD-20C0,U+2113,U+2C60-2C7F,U+A720-A7FF',
  ],
  [
    interLatin,
    'U+0000-00FF,U+0131,U+0152-0153,U+02BB-02BC,U+02C6,U+02DA,U+02DC,U+0304,U+0308,U+0329,U+2000-206F,U+20AC,U+2122,U+2191,U+2193,U+2212,U+2215,U+FEFF,U+FFFD',
  ],
] as const;

let built: Promise<string> | undefined;

/** Built once; after a failure the next call tries again. */
export function fontFaceCss(): Promise<string> {
  built ??= Promise.all(FACES.map(([file, range]) => fontFace(file, range))).then((faces) => faces.join(''));
  built.catch(() => {
    built = undefined;
  });
  return built;
}

async function fontFace(file: string, range: string): Promise<string> {
  const answer = await fetch(file);
  if (!answer.ok) throw new Error(`${file}: ${answer.status}`);
  const url = await readAsDataUrl(new Blob([await answer.arrayBuffer()], { type: 'font/woff2' }));
  return `@font-face{font-family:'Inter Variable';font-style:normal;font-weight:100 900;src:url(${url}) format('woff2');unicode-range:${range}}`;
}
