// The form as files: the page itself as PDF, its tables as workbook and as CSV.
import { api } from '#bridge/api.ts';
import { hasBridge } from '#bridge/channels.ts';
import type { DrawingDocument } from '#model/drawing/document.ts';
import { formTemplate, isPqrForm } from '#model/wps/formTemplates.ts';
import { told } from '#ui/feedback/told.ts';
import type { ScopeState } from '#ui/findings/scopeState.ts';
import { printForm } from '#ui/print/printForm.ts';
import type { PrintPrefs } from '#ui/print/printPrefs.ts';
import { currentLanguage } from '#ui/text/language.ts';
import { textsNow } from '#ui/text/texts.ts';
import { saveXlsx } from '#ui/workbook/xlsx.ts';
import { formNumber } from './formHeader.ts';
import type { RowMode } from './passLines.ts';
import { TEXTS } from './texts.ts';
import { WpsForm } from './WpsForm.tsx';
import { wpsDocumentCsv } from './wpsDocumentCsv.ts';
import { wpsExportSheets } from './wpsExportSheets.ts';

function saved(save: () => Promise<unknown>): Promise<void> {
  const text = textsNow(TEXTS);
  return told(save, text.saved, text.failed);
}

function nameOf(doc: DrawingDocument): string {
  const kind = isPqrForm(doc.wps.header) ? 'PQR' : 'WPS';
  const number = formNumber(doc).trim() || 'taslak';
  return number.toUpperCase().startsWith(kind) ? number : `${kind}-${number}`;
}

/** What is on the paper is what was on the screen at the press of the button. */
export async function saveWpsPdf(doc: DrawingDocument, mode: RowMode, scope: ScopeState, prefs: PrintPrefs) {
  const defaultName = `${nameOf(doc)}.pdf`;
  await saved(() => printForm(<WpsForm printed {...{ doc, mode, scope }} />, prefs, { defaultName }));
}

const BYTE_ORDER_MARK = '\uFEFF';

export async function saveWpsCsv(doc: DrawingDocument, mode: RowMode) {
  if (!hasBridge()) return;
  const language = currentLanguage();
  const text = BYTE_ORDER_MARK + wpsDocumentCsv(wpsExportSheets(doc, mode, language), language);
  const data = new TextEncoder().encode(text);
  await saved(() => api.saveExport({ data, defaultName: 'wps-paso-tablosu.csv', ext: 'csv' }));
}

export async function saveWpsXlsx(doc: DrawingDocument, mode: RowMode) {
  const { revision, project, template } = doc.wps.header;
  const [passes, ...others] = wpsExportSheets(doc, mode, currentLanguage());
  const which = [formNumber(doc), revision, project].filter(Boolean).join(' · ');
  const title = [textsNow(TEXTS).titles[formTemplate(template)], which].filter(Boolean);
  const sheets = [...(passes ? [{ ...passes, title }] : []), ...others];
  await saved(() => saveXlsx({ sheets }, nameOf(doc)));
}
