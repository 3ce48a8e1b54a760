/*
 * Checks the hand-written PDF and the portraits by reading them back. The text tests cover what
 * may stand in a PDF string, and the file test follows the table of offsets to the objects. The
 * portraits are decoded and stripped of their tags.
 */
import { expect, test } from 'vitest';
import { initialsAvatar } from './initialsAvatar.ts';
import { pdfText, samplePdf } from './samplePdf.ts';

// The 𝛼 takes two UTF-16 units but must give a single question mark, so the text has to be walked
// by code points.
test.each([
  ['Ölçü 90° — 6″', 'Olcu 90 deg - 6"'],
  ['(a\\b)', String.raw`\(a\\b\)`],
  ['𝛼 中 é', '? ? ?'],
])('%s is written as %s', (text, written) => {
  expect(pdfText(text)).toBe(written);
});

test('a reader finds every object where the table says, whatever was entered', () => {
  for (const lines of [[], ['Kaynakçı: Ş (Ğ', '𝛼\\']]) {
    const file = String.fromCharCode(...samplePdf({ title: 'Çelik)', lines }));
    const [, content = ''] = /stream\n(.*)\nendstream/s.exec(file) ?? [];
    // Characters may be compared with the stated length in bytes, because the page's text is pure
    // ASCII.
    expect(file).toContain(`/Length ${content.length} >>`);
    // Six lines are fixed: two watermarks, the frame, the title, the rule below it and the footer.
    expect(content.split('\n')).toHaveLength(6 + lines.length);
    const table = file.indexOf('xref\n');
    expect(file).toMatch(new RegExp(`startxref\n${table}\n%%EOF\n$`));
    const starts = [...file.slice(table).matchAll(/(\d{10}) 00000 n \n/g)].map(([, at]) => Number(at));
    // The same offsets for both pages: only the sixth and last object varies in length, and
    // nothing starts after it.
    expect(starts).toEqual([9, 58, 115, 251, 348, 450]);
    for (const [at, start] of starts.entries()) expect(file.slice(start)).toMatch(new RegExp(`^${at + 1} 0 obj\n`));
  }
});

// The second name has stray spaces, three words and both Turkish i's: i becomes İ, ı becomes I,
// and the third word is dropped.
test.each([
  ['Kaynakçı A', 'KA'],
  [' ismet  ılgaz öz', 'İI'],
  ['', ''],
])('the portrait of "%s" shows "%s"', (name, initials) => {
  // Commas inside the picture, as in its colours, must be percent-encoded; otherwise this split
  // would cut it short.
  const [head, picture = ''] = initialsAvatar(name, 205).split(',');
  expect(head).toBe('data:image/svg+xml;charset=utf-8');
  expect(decodeURIComponent(picture).replace(/<[^>]*>/g, '')).toBe(initials);
});
