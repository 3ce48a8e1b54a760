// What may be sent to the chat. Its refusals are Turkish in both languages.
import { LibraryError } from './errors.ts';
import type { ChatInput } from './records.ts';

/** Characters. */
export const CHAT_TEXT_MAX = 2000;
export const CHAT_DRAWINGS_MAX = 5;
export const CHAT_IMAGE_TYPES: readonly string[] = ['image/png', 'image/jpeg', 'image/webp'];
/** Bytes. */
export const CHAT_IMAGE_MAX = 5 * 1024 * 1024;
export const CHAT_CHANNEL_DEFAULT = 'genel';
const CHANNEL_LENGTH = 40;

interface ValidChat {
  channel: string;
  text: string;
  drawingIds: string[];
}

/** The message as it is stored, or a `LibraryError` that says what is wrong with it. */
export function validateChatInput(input: ChatInput): ValidChat {
  const text = (input.text ?? '').trim();
  const drawingIds = [...new Set(input.drawingIds)];
  const refusal = refusalOf(text, drawingIds, input.image);
  if (refusal) throw new LibraryError(refusal, 400);
  return { channel: (input.channel || CHAT_CHANNEL_DEFAULT).slice(0, CHANNEL_LENGTH), text, drawingIds };
}

function refusalOf(text: string, drawingIds: readonly string[], image: Blob | undefined): string | null {
  if (text === '' && !image && drawingIds.length === 0)
    return 'Bos mesaj gonderilemez: yazi, resim veya cizim ekleyin.';
  if (text.length > CHAT_TEXT_MAX) return `Mesaj cok uzun (en fazla ${CHAT_TEXT_MAX} karakter).`;
  if (drawingIds.length > CHAT_DRAWINGS_MAX) return `En fazla ${CHAT_DRAWINGS_MAX} cizim etiketlenebilir.`;
  if (!image) return null;
  if (!CHAT_IMAGE_TYPES.includes(image.type)) return 'Yalnizca PNG, JPEG veya WEBP resim gonderilebilir.';
  if (image.size > CHAT_IMAGE_MAX) return 'Resim 5 MB sinirini asiyor.';
  return image.size === 0 ? 'Resim bos.' : null;
}
