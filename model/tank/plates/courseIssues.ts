// What may be wrong with one course: its height, and how its plates fill the circumference.
import type { Ring } from '../geometry/ring.ts';
import type { ShellCourse } from '../record/course.ts';
import { iss, type LayoutCourse, type LayoutIssue, type LayoutPlate } from './tankLayout.ts';

/**
 * Checks one laid course against fixed limits and against the computed circumference, and returns
 * the findings as issues in Turkish and English. The checks run one after another without stopping
 * at the first hit, so a course can have several. Some rule others out: a closure of 'gap'
 * silences those on a short closure and a differing length, and an overflow silences the latter
 * too. The gap and the marks on the plates must be set beforehand, as courseLayout does.
 */
const MIN_COURSE_HEIGHT = 1800;
/** A shorter closure plate is hard to weld in. */
const SHORT_CLOSURE = 1000;
const { round } = Math;

const keysOf = (plates: readonly LayoutPlate[]) => plates.map(({ key }) => key);

export function courseIssues(
  { closureLength }: ShellCourse,
  { no, height, length, closure, gapLength }: LayoutCourse,
  { C, full }: Ring,
  plates: readonly LayoutPlate[],
): LayoutIssue[] {
  const issues: LayoutIssue[] = [];
  // Puts the course number before both texts, as K in Turkish and C in English.
  const add = (
    kind: string,
    severity: LayoutIssue['severity'],
    tr: string,
    en: string,
    keys: readonly string[] = [],
    cite?: LayoutIssue['cite'],
  ) => issues.push(iss(kind, severity, `K${no}: ${tr}`, `C${no}: ${en}`, keys, cite));

  // Empty when no plate is marked as the closure; the issue then names no plate.
  const closing = keysOf(plates.filter((plate) => plate.closure));
  const custom = keysOf(plates.filter((plate) => plate.custom));
  // Half a millimetre is tolerated, so a sum 0.4 mm above C is no overflow.
  const isOver = full > C + 0.5;

  if (height < MIN_COURSE_HEIGHT)
    add(
      'minCourseHeight',
      'warning',
      `kuşak yüksekliği ${height} mm < ${MIN_COURSE_HEIGHT} mm (Alıcı onayı gerekir).`,
      `course height ${height} mm < ${MIN_COURSE_HEIGHT} mm (Purchaser acceptance required).`,
      keysOf(plates),
      { standard: 'API 650', ref: '5.6.1.2', page: 65 },
    );
  if (isOver)
    add(
      'overflow',
      'error',
      `plakalar çevreyi ${round(full - C)} mm aşıyor (Σ ${round(full)} > π·(D+t) ${round(C)} mm).`,
      `plates exceed the circumference by ${round(full - C)} mm.`,
      keysOf(plates),
    );
  if (!closure && closureLength > 0)
    add(
      'closureUnanswered',
      'info',
      `kapama plakasının (${closureLength} mm) sahada çevreyi kapatıp kapatmadığı yanıtlanmadı.`,
      `closure plate (${closureLength} mm) fit not confirmed.`,
      closing,
    );
  // courseLayout sets gapLength when the ring has a gap, so undefined means there is none.
  if (gapLength !== undefined)
    add(
      'closureGap',
      'warning',
      `kapama eksik — çevrede ${round(gapLength)} mm boşluk (halka kapanmadı).`,
      `closure missing — ${round(gapLength)} mm gap (ring open).`,
    );
  // A closure of exactly 1000 isn't short, and a length of 0 means there is none to judge.
  if (closure !== 'gap' && closureLength > 0 && closureLength < SHORT_CLOSURE)
    add(
      'closureShort',
      'info',
      `kapama plakası kısa (${closureLength} mm).`,
      `short closure plate (${closureLength} mm).`,
      closing,
    );
  // Up to 1 mm either way is accepted. A ring of 31450 against 31447.3 is reported with a
  // difference of 3.
  if (closure !== 'gap' && Math.abs(length - C) > 1 && !isOver)
    add(
      'closureMismatch',
      'info',
      `halka ${round(length)} mm, hesaplanan çevre ${round(C)} mm (fark ${round(length - C)} mm; saha ölçüsü esas).`,
      `ring ${round(length)} mm vs computed ${round(C)} mm (diff ${round(length - C)} mm; field value kept).`,
      closing,
    );
  // The mark is given to ordinary plates alone, so a closure of odd length isn't counted here.
  if (custom.length > 0)
    add(
      'customSize',
      'info',
      `katalog dışı plaka ölçüsü (${custom.length} plaka) — aynen çizildi.`,
      `plate size not in catalogue (${custom.length}) — drawn as entered.`,
      custom,
    );
  return issues;
}
