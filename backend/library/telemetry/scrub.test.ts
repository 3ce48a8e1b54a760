import { expect, test } from 'vitest';
import { scrubText } from './scrub.ts';

const origin = 'http://trivane.localhost';
const windows = { folder: 'C:\\Program Files\\Trivane', origin };
const names = ['İbrahim', 'FIRMA-PC', 'Ayşe Yılmaz', 'admin', 'Ali'];

// biome-ignore format: one line is one text, and what is left of it
test.each([
  // Paths: of the user, of a firm, with brackets, commas and apostrophes in their names, and without quotes.
  ["ENOENT: no such file, open 'C:\\Users\\ali\\Documents\\Köprü, Firma (2).pdf'", "ENOENT: no such file, open '<kullanıcı>/<yol>'"],
  ['okunamadı: C:\\Program Files (x86)\\Firma\\a.pdf', 'okunamadı: <yol>'],
  ['D:\\İşler (Firma) son\\x.json: Unexpected end', '<yol>: Unexpected end'],
  ["rename 'D:\\O'Brien Ltd\\x.velkor' -> 'D:\\Ali'nin y.velkor'", "rename '<yol>'"],
  ["open '\\\\sunucu\\Firma Ltd\\b'", "open '<yol>'"],
  ["EACCES: open '/mnt/firma/kopru.json', code 'EACCES'", "EACCES: open '<yol>', code 'EACCES'"],
  ['at file:///home/ali/Firma%20A/model/gizli.ts:6:3', 'at <kullanıcı>/<yol>:6:3'],
  ['Projeler\\Firma A\\wps: boş', '<yol>: boş'],
  ['Dosya okunamadı: Köprü Firma Rev 3.VELKOR', 'Dosya okunamadı: <dosya>.velkor'],
  ['Projeler/Firma/WPS 1.pdf yok', '<dosya>.pdf yok'],
  // People and computers.
  ['IBRAHIM ibrahim ayşe YILMAZ admin firma-pc', '<ad> <ad> <ad> admin <ad>'],
  ['ali.can@firma.com.tr yazdı', '<e-posta> yazdı'],
  ['Kaynakçı "Ahmet Usta" yok: 0532 123 45 67, 12345678901, 12345678', 'Kaynakçı "<metin>" yok: <sayı>, <sayı>, 12345678'],
  ["Unexpected token 'A', ...\"name\":Ahmet,\"ta\"... is not valid JSON", "Unexpected token 'A', \"<metin>\" is not valid JSON"],
  // Servers, but for the one that everybody has.
  ['https://ali:sifre@kutuphane.firma.com:8090/api?token=abc', '<adres>'],
  ['https://library.trivane.example/api/x?y', 'https://library.trivane.example'],
  ['getaddrinfo ENOTFOUND kutuphane.firma.com', 'getaddrinfo ENOTFOUND <adres>'],
  ['connect ECONNREFUSED 192.168.1.20:8090', 'connect ECONNREFUSED <adres>'],
])('%s', (text, left) => {
  expect(scrubText(text, names, windows)).toBe(left);
});

test.each([
  "TypeError: Cannot read properties of undefined (reading 'objects')",
  '    at async u (http://trivane.localhost/assets/index-B-xCPT4a.js:12:345)',
  '    at node:internal/fs/promises:639:10',
  'x/y, km/h, 1/2 and 10.5',
])('"%s" says where it failed, and stays', (text) => {
  expect(scrubText(text, names, windows)).toBe(text);
});

test('of its own code a report names the file, wherever the program lies', () => {
  const stack = [
    '    at read (file:///C:/Program%20Files/Trivane/backend/files/textFile.ts:6:3)',
    '    at Ayse.doc (C:\\Program Files\\Trivane\\node_modules\\koffi\\index.js:6:3)',
  ];
  expect(scrubText(stack.join('\r\n'), names, windows).split('\n')).toEqual([
    '    at read (backend/files/textFile.ts:6:3)',
    '    at Ayse.doc (node_modules/koffi/index.js:6:3)',
  ]);
  const here = { folder: '/opt/trivane', origin };
  expect(scrubText('/opt/trivane/model/a/b.ts:3:4', [], here)).toBe('model/a/b.ts:3:4');
  expect(scrubText('/opt/trivane/Veri/Firma.ts:3:4', [], here)).toBe('<yol>:3:4');
});

test('an endless line holds nobody up', () => {
  const start = performance.now();
  expect(scrubText(`${"a'b ".repeat(1e6)}\n`.repeat(3), names, windows).length).toBeLessThan(5000);
  expect(performance.now() - start).toBeLessThan(5000);
});
