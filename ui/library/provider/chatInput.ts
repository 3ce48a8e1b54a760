// What may be sent to the chat.
import { currentLanguage, tx } from '#ui/text/language.ts';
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
  const say = (tr: string, en: string) => tx(currentLanguage(), tr, en);
  if (text === '' && !image && drawingIds.length === 0)
    return say(
      'Boş mesaj gönderilemez: yazı, resim veya çizim ekleyin.',
      'An empty message can’t be sent: add text, a picture or a drawing.',
    );
  if (text.length > CHAT_TEXT_MAX)
    return say(
      `Mesaj çok uzun (en fazla ${CHAT_TEXT_MAX} karakter).`,
      `The message is too long (at most ${CHAT_TEXT_MAX} characters).`,
    );
  if (drawingIds.length > CHAT_DRAWINGS_MAX)
    return say(
      `En fazla ${CHAT_DRAWINGS_MAX} çizim etiketlenebilir.`,
      `At most ${CHAT_DRAWINGS_MAX} drawings can be tagged.`,
    );
  if (!image) return null;
  if (!CHAT_IMAGE_TYPES.includes(image.type))
    return say('Yalnızca PNG, JPEG veya WEBP resim gönderilebilir.', 'Only PNG, JPEG or WEBP pictures can be sent.');
  if (image.size > CHAT_IMAGE_MAX) return say('Resim 5 MB sınırını aşıyor.', 'The picture is larger than 5 MB.');
  return image.size === 0 ? say('Resim boş.', 'The picture is empty.') : null;
}
