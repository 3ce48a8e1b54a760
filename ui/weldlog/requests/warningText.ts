import { formatDate } from '#model/weldlog/formatDate.ts';
import type { RequestWarning } from '#model/weldlog/requests/addWelds.ts';
import { currentLanguage } from '#ui/text/language.ts';
import { textsNow } from '#ui/text/texts.ts';
import { ADD_TEXTS } from './texts.ts';

/** What speaks against asking for a weld, in one line. */
export function warningText(warning: RequestWarning): string {
  const text = textsNow(ADD_TEXTS);
  const language = currentLanguage();
  switch (warning.kind) {
    case 'alreadyOk': {
      const { method, date, reportNo } = warning;
      const ok = text.alreadyOk({ method, date: date ? formatDate(date, language) : '?' });
      return reportNo ? ok + text.report({ no: reportNo }) : ok;
    }
    case 'inOpenRequest':
      return text.inOpenRequest({ no: warning.requestNo, date: formatDate(warning.date, language) });
    case 'repairPending': {
      const { location, note, method, reportNo } = warning;
      const found = language === 'tr' ? [method, reportNo].filter(Boolean).join(' ') : '';
      const details = [location && `: ${location}`, note && `, ${note}`, found && ` (${found})`];
      return text.repairPending + details.filter(Boolean).join('') + text.repaired;
    }
    default:
      return text.cutOut;
  }
}
