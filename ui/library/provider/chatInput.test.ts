import { expect, test } from 'vitest';
import { CHAT_IMAGE_MAX, CHAT_TEXT_MAX, validateChatInput } from './chatInput.ts';
import type { ChatInput } from './records.ts';

const image = (size: number, type = 'image/png') => new File([new Uint8Array(size)], 'x', { type });

test.each<[input: ChatInput, refusal: RegExp]>([
  [{ text: '  ' }, /^Boş mesaj/],
  [{ text: 'x'.repeat(CHAT_TEXT_MAX + 1) }, /^Mesaj çok uzun/],
  [{ drawingIds: [...'abcdef'] }, /^En fazla 5 çizim/],
  [{ image: image(1, 'image/gif') }, /^Yalnızca PNG/],
  [{ image: image(CHAT_IMAGE_MAX + 1) }, /5 MB/],
  [{ image: image(0) }, /^Resim boş/],
])('a message that can not be sent', (input, refusal) => expect(() => validateChatInput(input)).toThrow(refusal));

test('a message is sent trimmed, each drawing once', () => {
  const input = { text: ' a ', channel: 'k'.repeat(50), drawingIds: [...'abcabc'] };
  expect(validateChatInput(input)).toEqual({ text: 'a', channel: 'k'.repeat(40), drawingIds: ['a', 'b', 'c'] });
  expect(validateChatInput({ image: image(1) })).toEqual({ text: '', channel: 'genel', drawingIds: [] });
});
