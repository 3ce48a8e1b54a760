import type { WelderRecord } from '../../../model/qualification/welder.ts';
import type { RecordField } from '../../records/fields/recordField.ts';

export const PERSON_FIELDS: readonly RecordField<WelderRecord>[] = [
  { member: 'stamp', label: { tr: 'Damga / sicil no', en: 'Stamp / ID' } },
  {
    member: 'cardNo',
    label: { tr: 'Kart no', en: 'Card no.' },
    fixed: {
      tr: 'Otomatik verilir; değiştirmek için aşağıdaki kart bölümünü kullanın.',
      en: 'Assigned automatically; use the card section below to change it.',
    },
  },
  { member: 'name', label: { tr: 'Ad soyad', en: 'Name' }, span: 'wide' },
  { member: 'company', label: { tr: 'Firma', en: 'Company' }, span: 'wide', optional: true },
  {
    member: 'idNo',
    label: { tr: 'Kimlik (doğum tarihi/yeri, TC)', en: 'Identification' },
    span: 'wide',
    optional: true,
  },
  { member: 'phone', label: { tr: 'Telefon', en: 'Phone' }, span: 'wide', optional: true },
  { member: 'email', label: { tr: 'E-posta', en: 'E-mail' }, span: 'wide', optional: true },
  { kind: 'notes', member: 'notes', label: { tr: 'Not', en: 'Notes' }, span: 'full', optional: true },
];
