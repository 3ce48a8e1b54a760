// Why the system refused to write, in the words of who has to act on it.
import { systemWords } from '../../bridge/systemWords.ts';
import { currentLanguage } from './language.ts';

/** "Kaydedilemedi." becomes "Kaydedilemedi: diskte yer kalmadı." where the system has said so. */
export function withReason(sentence: string, error: unknown): string {
  const { code = '' } = Object(error) as { code?: string };
  const reason = systemWords(code)?.[currentLanguage()];
  return reason ? `${sentence.replace(/\.$/, '')}: ${reason}.` : sentence;
}
