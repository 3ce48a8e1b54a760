// Why the system refused to write, in the words of who has to act on it.
import { systemWords } from '#bridge/systemWords.ts';
import { currentLanguage } from './language.ts';

interface Failure {
  code?: string;
  /** In the page's language, for the end of a sentence. */
  reason?: string;
}

/** "Kaydedilemedi." becomes "Kaydedilemedi: diskte yer kalmadı." where the system, or the error itself, has said so. */
export function withReason(sentence: string, error: unknown): string {
  const { code = '', reason = systemWords(code)?.[currentLanguage()] } = Object(error) as Failure;
  return reason ? `${sentence.replace(/\.$/, '')}: ${reason}.` : sentence;
}
