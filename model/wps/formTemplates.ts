// The printed forms of the procedure record and of the qualification record, and the sections that each one shows.
import type { QualificationStandard, WpsRecord } from './wps.ts';

export type FormTemplateId = 'iso-wps' | 'iso-wpqr' | 'asme-wps' | 'asme-pqr' | 'aws-wps' | 'aws-pqr';
export interface FormTemplate {
  id: FormTemplateId;
  label: string;
  kind: 'wps' | 'pqr';
  qualification: QualificationStandard;
}

// biome-ignore format: a table is read by columns
export const FORM_TEMPLATES: readonly FormTemplate[] = [
  { id: 'iso-wps',  label: 'EN ISO 15609-1 WPS',   kind: 'wps', qualification: 'ISO15614-1' },
  { id: 'iso-wpqr', label: 'EN ISO 15614-1 WPQR',  kind: 'pqr', qualification: 'ISO15614-1' },
  { id: 'asme-wps', label: 'ASME IX QW-482 WPS',   kind: 'wps', qualification: 'ASME-IX' },
  { id: 'asme-pqr', label: 'ASME IX QW-483 PQR',   kind: 'pqr', qualification: 'ASME-IX' },
  { id: 'aws-wps',  label: 'AWS D1.1 Annex J WPS', kind: 'wps', qualification: 'AWS-D1.1' },
  { id: 'aws-pqr',  label: 'AWS D1.1 Annex J PQR', kind: 'pqr', qualification: 'AWS-D1.1' },
];

export const templateInfo = (id: string): FormTemplate | undefined => FORM_TEMPLATES.find((form) => form.id === id);

/** The form that a header's free text means: a label of the list or a code of the user's own. */
export function formTemplate(template: string): FormTemplateId {
  const text = template.trim().toLowerCase();
  const listed = FORM_TEMPLATES.find(({ label }) => label.toLowerCase() === text);
  if (listed) return listed.id;
  const isPqr = /\bw?pqr\b/.test(text);
  if (/qw-?483/.test(text)) return 'asme-pqr';
  if (/qw-?482/.test(text)) return 'asme-wps';
  if (text.includes('d1.1')) return isPqr ? 'aws-pqr' : 'aws-wps';
  if (text.includes('asme')) return isPqr ? 'asme-pqr' : 'asme-wps';
  return isPqr && text.includes('15614') ? 'iso-wpqr' : 'iso-wps';
}

export const isPqrForm = ({ template }: WpsRecord['header']): boolean =>
  templateInfo(formTemplate(template))?.kind === 'pqr';

export type FormSection =
  | 'drawings'
  | 'joint'
  | 'materials'
  | 'filler'
  | 'gas'
  | 'params'
  | 'technique'
  | 'thermal'
  | 'pwht'
  | 'pqrRef'
  | 'pqrTests'
  | 'scope';

// biome-ignore format: one line is one form
export const TEMPLATE_SECTIONS: Record<FormTemplateId, readonly FormSection[]> = {
  'iso-wps':  ['drawings', 'joint', 'materials', 'filler', 'gas', 'params', 'technique', 'thermal', 'pwht', 'pqrRef', 'scope'],
  'iso-wpqr': ['drawings', 'joint', 'materials', 'filler', 'gas', 'params', 'technique', 'thermal', 'pwht', 'pqrTests', 'scope'],
  'asme-wps': ['drawings', 'joint', 'materials', 'filler', 'thermal', 'pwht', 'gas', 'params', 'technique', 'pqrRef', 'scope'],
  'asme-pqr': ['drawings', 'joint', 'materials', 'filler', 'thermal', 'pwht', 'gas', 'params', 'technique', 'pqrTests'],
  'aws-wps':  ['drawings', 'joint', 'materials', 'filler', 'gas', 'thermal', 'pwht', 'technique', 'params', 'pqrRef', 'scope'],
  'aws-pqr':  ['drawings', 'joint', 'materials', 'filler', 'gas', 'thermal', 'pwht', 'technique', 'params', 'pqrTests'],
};

const ASME_ARTICLES: Partial<Record<FormSection, string>> = {
  joint: 'QW-402 / QW-405',
  materials: 'QW-403',
  filler: 'QW-404',
  thermal: 'QW-406',
  pwht: 'QW-407',
  gas: 'QW-408',
  params: 'QW-409',
  technique: 'QW-410',
  pqrTests: 'QW-150 / QW-160 / QW-170 / QW-180',
};

/** The ASME article beside a section's title; other forms show none. */
export const sectionRef = (id: FormTemplateId, section: FormSection): string =>
  id === 'asme-wps' || id === 'asme-pqr' ? (ASME_ARTICLES[section] ?? '') : '';
