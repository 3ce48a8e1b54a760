/*
 * Holds the Turkish and English wording for the shell part of the wizard and for the dialogs that
 * askRemoval opens. The table goes through texts once at load; askRemoval then reads it with
 * textsNow, which yields plain strings in one language and functions for entries with a {{course}}
 * placeholder, called as title({ course }). Nested groups keep their shape, so a caller can take a
 * whole dialog's wording at once. Both languages of an entry need the same placeholders, because
 * one call fills either of them.
 */
import { texts } from '#ui/text/texts.ts';

/**
 * The keys under reasons are CourseBlock names, looked up by block. Renaming one of the two still
 * compiles, but its block then falls back to the general wording. force and confirm share the keys
 * title, text and ok because askRemoval destructures both alike; blocked and force.title end in a
 * colon since the bulleted reasons follow. The fitting formula rounds down: D 10000 and t 10 give
 * a ring of about 31447 mm, so 3 plates of 10000 mm fit. For 5t the thicker neighbour counts:
 * courses of 12 and 10 mm need 60 mm.
 */
export const TEXTS = texts({
  diameter: { tr: 'İç çap D (mm)', en: 'Inside diameter D (mm)' },
  from: { tr: 'Yüksekliği belirleyen', en: 'Height from' },
  height: { tr: 'Gövde yüksekliği', en: 'Shell height' },
  heightMm: { tr: 'Gövde yüksekliği (mm)', en: 'Shell height (mm)' },
  capacity: { tr: 'Kapasite (m³)', en: 'Capacity (m³)' },
  courseHeight: { tr: 'Kuşak yüksekliği (plaka eni)', en: 'Course height (plate width)' },
  plateLength: { tr: 'Plaka boyu', en: 'Plate length' },
  compute: { tr: 'Kuşakları hesapla', en: 'Compute courses' },
  count: { tr: 'Kuşak sayısı', en: 'Number of courses' },
  courses: { tr: 'Kuşaklar', en: 'Courses' },
  columns: {
    course: { tr: 'Kuşak', en: 'Course' },
    height: { tr: 'Yükseklik', en: 'Height' },
    thickness: { tr: 't (mm)', en: 't (mm)' },
    plateLength: { tr: 'Plaka boyu', en: 'Plate L' },
    count: { tr: 'Adet', en: 'Count' },
    around: { tr: 'π·(D+t)', en: 'π·(D+t)' },
    closure: { tr: 'Kapama', en: 'Closure' },
    start: { tr: 'Başlangıç (mm)', en: 'Start (mm)' },
    lengths: { tr: 'Farklı boylar (ops.)', en: 'Per-plate L (opt.)' },
  },
  lowest: { tr: 'taban', en: 'bottom' },
  lengthsExample: { tr: 'ör. 10000, 9500', en: 'e.g. 10000, 9500' },
  fitting: {
    tr: 'Çevreye sığan tam plaka sayısı ⌊C/L⌋',
    en: 'Full plates that fit ⌊C/L⌋',
  },
  remove: { tr: '{{course}} kuşağını kaldır', en: 'Remove course {{course}}' },
  removeTip: { tr: 'Kuşağı kaldır (engeller listelenir)', en: 'Remove course (blockers are listed)' },
  blocked: { tr: '{{course}} kaldırılamıyor:', en: '{{course}} cannot be removed:' },
  /** In place of what the map says of them. */
  reasons: {
    notPlanned: {
      tr: 'kuşak "Planlandı" durumunda değil (montajda / kuruldu)',
      en: 'course is not "planned"',
    },
    hasOpenings: {
      tr: 'kuşakta açıklık (manhol / nozul) var — önce silin veya taşıyın',
      en: 'course has openings — delete or move them first',
    },
  },
  force: {
    title: { tr: '{{course}} doğrudan kaldırılamıyor:', en: '{{course}} cannot be removed directly:' },
    text: {
      tr: 'Kaynakları yerleşmemişe taşı ve kaldır? (kaynaklar silinmez; veri gizli olarak saklanır; "Kaydet" ile tek geri al adımı)',
      en: 'Move welds to unplaced and remove? (welds kept; data kept, out of sight; one undo step on "Save")',
    },
    ok: { tr: 'Taşı ve kaldır', en: 'Move and remove' },
  },
  confirm: {
    title: { tr: '{{course}} kaldırılsın mı?', en: 'Remove {{course}}?' },
    text: { tr: '(plaka / dikiş verisi gizli olarak saklanır)', en: '(plate / seam data kept, out of sight)' },
    ok: { tr: 'Kuşağı kaldır', en: 'Remove course' },
  },
  stagger: { tr: 'Şaşırtmayı otomatik ayarla (≥ 5t)', en: 'Auto stagger (≥ 5t)' },
  minStagger: { tr: 'Ek asgari şaşırtma (proje şartnamesi)', en: 'Extra minimum stagger (project spec)' },
  staggerNote: {
    tr: 'API 650 5.1.5.2 b: komşu kuşak düşey dikişleri arasında en az 5t (kalın kuşak); 300 mm madde değil, şartname değeridir.',
    en: 'API 650 5.1.5.2 b: at least 5t (thicker course) between adjacent vertical joints; 300 mm is a project-spec value, not in the clause.',
  },
  catalog: {
    title: { tr: 'Sac kataloğu (düzenlenebilir)', en: 'Plate catalogue (editable)' },
    widths: { tr: 'Genişlikler (mm)', en: 'Widths (mm)' },
    lengths: { tr: 'Boylar (mm)', en: 'Lengths (mm)' },
    thicknesses: { tr: 'Kalınlıklar (mm)', en: 'Thicknesses (mm)' },
    saveDefault: { tr: 'Genel varsayılan olarak kaydet', en: 'Save as global default' },
    saved: { tr: 'Genel varsayılan katalog kaydedildi.', en: 'Saved as global default catalogue.' },
    useGlobal: { tr: 'Proje kataloğunu kaldır (genel kullanılsın)', en: 'Use the global catalogue' },
    own: { tr: 'Bu tank proje kataloğunu kullanıyor.', en: 'This tank uses a project catalogue.' },
    global: { tr: 'Genel katalog kullanılıyor.', en: 'Using the global catalogue.' },
    custom: {
      tr: 'Katalog dışı ölçüler her zaman girilebilir; aynen çizilir.',
      en: 'Custom sizes are always allowed and drawn as entered.',
    },
  },
});
