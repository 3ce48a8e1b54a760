import { errText } from '#model/errText.ts';
import { toldText } from '#model/sync/toldText.ts';
import { currentLanguage } from '#ui/text/language.ts';

/** What the local network tells, in the language of the page. */
export const lanText = (message: string): string => toldText(message)[currentLanguage()];

/** Why something failed in the local network. */
export const lanErrText = (failure: unknown): string => lanText(errText(failure));
