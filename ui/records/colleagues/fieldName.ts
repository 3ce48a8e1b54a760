import type { Bilingual } from '../../../model/language.ts';
import { COLUMN_BY_KEY } from '../../../model/weldlog/columns/columns.ts';
import { currentLanguage } from '../../text/language.ts';
import { DELETED } from '../access/lanStore.ts';

// biome-ignore format: one line is one field
const FIELDS: Readonly<Record<string, Bilingual>> = {
  [DELETED]:        { tr: 'kayıt silindi', en: 'record deleted' },
  // Of several kinds of records.
  date:             { tr: 'Tarih', en: 'Date' },
  docs:             { tr: 'Belgeler', en: 'Documents' },
  name:             { tr: 'Ad', en: 'Name' },
  no:               { tr: 'No', en: 'No.' },
  note:             { tr: 'Not', en: 'Note' },
  notes:            { tr: 'Notlar', en: 'Notes' },
  passes:           { tr: 'Pasolar', en: 'Passes' },
  photos:           { tr: 'Fotoğraflar', en: 'Photos' },
  result:           { tr: 'Sonuç', en: 'Result' },
  title:            { tr: 'Başlık', en: 'Title' },
  // Welds. Where the badge has no word of its own, the column has one.
  weldNo:           { tr: 'Kaynak no', en: 'Weld no.' },
  line:             { tr: 'Hat', en: 'Line' },
  spool:            { tr: 'Spool', en: 'Spool' },
  wps:              { tr: 'WPS', en: 'WPS' },
  welders:          { tr: 'Kaynakçı', en: 'Welder' },
  diameter:         { tr: 'Çap', en: 'Size' },
  thickness:        { tr: 'Et kalınlığı', en: 'Thickness' },
  material:         { tr: 'Malzeme', en: 'Material' },
  weldType:         { tr: 'Kaynak tipi', en: 'Weld type' },
  ndt:              { tr: 'NDT', en: 'NDT' },
  repairs:          { tr: 'Tamir', en: 'Repairs' },
  approval:         { tr: 'Onay', en: 'Approval' },
  approvalHistory:  { tr: 'Onay geçmişi', en: 'Approval history' },
  // Welders.
  stamp:            { tr: 'Damga', en: 'Stamp' },
  cardNo:           { tr: 'Kart no', en: 'Card no.' },
  cardIssued:       { tr: 'Kart tarihi', en: 'Card date' },
  cardHistory:      { tr: 'Önceki kartlar', en: 'Former cards' },
  qualifications:   { tr: 'Sertifikalar', en: 'Certificates' },
  exams:            { tr: 'Sınavlar', en: 'Exams' },
  company:          { tr: 'Firma', en: 'Company' },
  idNo:             { tr: 'Kimlik no', en: 'ID no.' },
  phone:            { tr: 'Telefon', en: 'Phone' },
  email:            { tr: 'E-posta', en: 'E-mail' },
  photo:            { tr: 'Fotoğraf', en: 'Photo' },
  inactive:         { tr: 'Pasif', en: 'Inactive' },
  employment:       { tr: 'Giriş / çıkış', en: 'Employment' },
  // Material inspections.
  mainProject:      { tr: 'Ana proje', en: 'Main project' },
  project:          { tr: 'Proje', en: 'Project' },
  discipline:       { tr: 'Disiplin', en: 'Discipline' },
  family:           { tr: 'Parça türü', en: 'Item type' },
  standardId:       { tr: 'Standart', en: 'Standard' },
  context:          { tr: 'Ölçü / sınıf', en: 'Size / class' },
  item:             { tr: 'Parça', en: 'Item' },
  checks:           { tr: 'Kontroller', en: 'Checks' },
  inspector:        { tr: 'Müfettiş', en: 'Inspector' },
  finalOverride:    { tr: 'Sonuç', en: 'Result' },
  ncrNo:            { tr: 'NCR no', en: 'NCR no.' },
  ncr:              { tr: 'NCR', en: 'NCR' },
  lot:              { tr: 'Parti', en: 'Lot' },
  // Projects.
  code:             { tr: 'Yönetici kod', en: 'Governing code' },
  mode:             { tr: 'Basit / kapsamlı', en: 'Basic / comprehensive' },
  diameterUnit:     { tr: 'Çap birimi', en: 'Size unit' },
  rejectThreshold:  { tr: 'Red oranı eşiği', en: 'Reject-rate threshold' },
  maxRepairs:       { tr: 'En fazla tamir', en: 'Max repairs' },
  client:           { tr: 'Müşteri', en: 'Client' },
  contractor:       { tr: 'Yüklenici', en: 'Contractor' },
  welds:            { tr: 'Kaynaklar', en: 'Welds' },
  requests:         { tr: 'NDT talepleri', en: 'NDT requests' },
  welderList:       { tr: 'Kaynakçı listesi', en: 'Welder list' },
  requestHeader:    { tr: 'NDT talep başlığı', en: 'NDT request header' },
  logos:            { tr: 'Logolar', en: 'Logos' },
  approvalStages:   { tr: 'Onay aşamaları', en: 'Approval stages' },
  createdAt:        { tr: 'oluşturma zamanı', en: 'time of creation' },
  updatedAt:        { tr: 'düzenleme zamanı', en: 'time of the edit' },
  // Tests in the field.
  standard:         { tr: 'Kural seti', en: 'Rule set' },
  units:            { tr: 'Birimler', en: 'Units' },
  binding:          { tr: 'Bağlı çizim', en: 'Linked drawing' },
  autoApply:        { tr: 'Otomatik uygulama', en: 'Automatic applying' },
  inheritParams:    { tr: 'Önceki paso değerleri', en: 'Previous pass values' },
  activePass:       { tr: 'Etkin paso', en: 'Active pass' },
  plan:             { tr: 'Paso planı', en: 'Pass plan' },
  header:           { tr: 'Test bilgileri', en: 'Test details' },
  qualification:    { tr: 'Yeterlilik', en: 'Qualification' },
  waveform:         { tr: 'Dalga biçimi', en: 'Waveform' },
};

/** What the users call a field of a record. */
export function fieldName(field: string): string {
  const name = Object.hasOwn(FIELDS, field) ? FIELDS[field] : COLUMN_BY_KEY.get(field)?.label;
  return name?.[currentLanguage()] ?? field;
}
