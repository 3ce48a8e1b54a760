/*
 * Describes the fields of three forms as data: the inspected item, the inspection and its
 * non-conformance report. An entry names the member that it edits, its label in both languages
 * and, where needed, a kind, a length limit, a placeholder or choices. The arrays hold no values
 * and save nothing, and their types tie the member names to the record they belong to.
 */
import { DISCIPLINES } from '#model/archive/discipline.ts';
import { type InspectedItem, type InspectionRecord, MTC_TYPES } from '#model/inspection/record/inspection.ts';
import { LONGEST } from '#model/inspection/record/longest.ts';
import type { Ncr } from '#model/inspection/record/ncr.ts';
import { NCR_DISP } from '#model/inspection/record/ncr.ts';
import { I } from '#model/optionItem.ts';
import type { RecordField } from '#ui/records/fields/recordField.ts';

/**
 * The limits come from the model, so a change there reaches these fields without an edit here.
 */
const { text, quantity, person, ncrNo, ncrText } = LONGEST;

/** Bears the id of its inspection: what is being typed belongs to that. */
export type ShownItem = InspectedItem & { id: string };

// biome-ignore format: one line is one field
export const ITEM_FIELDS: readonly RecordField<ShownItem>[] = [
  { member: 'description', longest: text, label: { tr: 'Tanım', en: 'Description' }, span: 'wide',
    placeholder: { tr: 'ör. WN RF flanş 6" Class 300', en: 'e.g. WN RF flange 6" Class 300' } },
  { member: 'tag',         longest: text, label: { tr: 'Etiket / kalem no', en: 'Tag / item no.' } },
  { member: 'material',    longest: text, label: { tr: 'Malzeme', en: 'Material' }, placeholder: 'ASTM A105N · P265GH' },
  { member: 'heatNo',      longest: text, label: { tr: 'Heat no', en: 'Heat no' }, waits: true },
  { member: 'mtcNo',       longest: text, label: { tr: 'Sertifika no', en: 'Certificate no.' } },
  { member: 'mtcType', kind: 'choice',     label: { tr: 'Belge tipi (EN 10204)', en: 'Document type (EN 10204)' },
    options: MTC_TYPES.map((type) => I(type, type || '—')) },
  { member: 'supplier',    longest: text, label: { tr: 'Tedarikçi / üretici', en: 'Supplier / manufacturer' } },
  { member: 'poNo',        longest: text, label: { tr: 'Sipariş no', en: 'PO no.' } },
  { member: 'qty',      longest: quantity, label: { tr: 'Adet', en: 'Quantity' } },
];

// biome-ignore format: one line is one field
export const INSPECTION_FIELDS: readonly RecordField<InspectionRecord>[] = [
  { member: 'date', kind: 'day',           label: { tr: 'Tarih', en: 'Date' } },
  { member: 'inspector',   longest: text, label: { tr: 'Muayene eden', en: 'Inspector' } },
  { member: 'mainProject', longest: text, label: { tr: 'Ana proje', en: 'Main project' }, optional: true },
  { member: 'project',     longest: text, label: { tr: 'Proje / alt iş', en: 'Project / sub-job' }, optional: true },
  { member: 'discipline',  longest: text, label: { tr: 'Disiplin', en: 'Discipline' }, optional: true,
    // The value is the Turkish name in both languages, so the stored discipline doesn't depend on
    // the language in use; the printed report passes it through disciplineText to show it.
    suggestions: () => DISCIPLINES.map(({ tr, en }) => ({ value: tr, tr, en })) },
];

/** A report with the number that its inspection keeps. */
export interface ShownNcr extends Ncr {
  /**
   * Id of the inspection, which is what changeNcr needs to find the record.
   */
  id: string;
  /**
   * The number lies on the inspection record, beside ncr and not within it. An edit of it
   * therefore belongs to changeRecord: changeNcr writes into record.ncr, where the report would
   * not look for the number.
   */
  ncrNo: string;
}

// biome-ignore format: one line is one field
export const NCR_FIELDS: readonly RecordField<ShownNcr>[] = [
  { member: 'ncrNo',       longest: ncrNo, label: { tr: 'NCR no', en: 'NCR no.' }, placeholder: 'NCR-…' },
  { member: 'disposition', kind: 'choice', label: { tr: 'Karar', en: 'Disposition' }, options: NCR_DISP },
  { member: 'responsible', longest: person, label: { tr: 'Sorumlu', en: 'Responsible' } },
  { member: 'due',         kind: 'day',    label: { tr: 'Hedef tarih', en: 'Due date' } },
  { member: 'description', kind: 'notes', longest: ncrText, span: 'full', label: { tr: 'Uygunsuzluk tanımı', en: 'Description of non-conformance' } },
  { member: 'action',      kind: 'notes', longest: ncrText, span: 'full', label: { tr: 'Düzeltici faaliyet', en: 'Corrective action' } },
];
