/*
 * Checks messages in both languages against the whole way through the phrase book: plain
 * sentences, numbers in them, and reasons nested in other sentences. Text that fits no sentence
 * must come back unchanged.
 */
import { expect, test } from 'vitest';
import { toldText } from './toldText.ts';

test.each([
  ['Kullanıcı adı veya parola yanlış.', undefined, 'Wrong username or password.'],
  ['Çok fazla hatalı deneme: 28 sn sonra yeniden deneyin.', undefined, 'Too many wrong attempts: try again in 28 s.'],
  [
    'Kaynak Ek 3: yetkiniz yok — Yetki yok: weldlog → edit, add. Değişiklik sunucuya yazılmadı (yerel kopyası “Veri” altında, “cakisma” klasöründe).',
    'Kaynak Ek 3: yetkiniz yok — Yetki yok: Weld Log → Düzenle, Ekle. Değişiklik sunucuya yazılmadı (yerel kopyası “Veri” altında, “cakisma” klasöründe).',
    'Weld Ek 3: you do not have permission — Not allowed: Weld Log → Edit, Add. The change was not written to the server (a copy is under “Veri”, in the folder “cakisma”).',
  ],
  [
    'Kritik alan değişti (diameter, welderRoot): yeniden onay gerekli',
    'Kritik alan değişti (Çap, Kök kaynakçı): yeniden onay gerekli',
    'Critical change (Size, Root welder): approval needed again',
  ],
  ['rapor.pdf: Dosya 100 MB sınırını aşıyor.', undefined, 'rapor.pdf: The file is larger than 100 MB.'],
  ['HTTP 500', undefined, 'HTTP 500'],
])('%s', (text, tr = text, en) => {
  // A row with undefined expects the Turkish text as it came. The others expect it changed too,
  // because internal names such as "diameter" are replaced in both languages.
  expect(toldText(text)).toEqual({ tr, en });
});

test('whatever somebody has pasted into a note can be shown', () => {
  // With 15,000 characters it is over the limit, so no colon in it is searched for a reason.
  const note = 'a: '.repeat(5000);
  expect(toldText(note)).toEqual({ tr: note, en: note });
});
