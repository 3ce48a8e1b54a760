/*
 * Puts the removal of one shell course to the user and resolves to the answer. The tank, its
 * layout, its erection state and its weld links go into one check, and the blocks it reports pick
 * one of three dialogs: a plain question, a forced removal under its reasons, or a notice that
 * ends in false. The tank itself is left as it is.
 */
import { type CourseBlock, courseBlockText, courseRemoveBlocks } from '#model/tank/courses/courseRemoveBlocks.ts';
import { effectiveErection } from '#model/tank/erection/effectiveErection.ts';
import { layoutOf } from '#model/tank/layout/layoutOf.ts';
import { linksOf } from '#model/tank/links/linksOf.ts';
import { courseLabel } from '#model/tank/record/courseNumbers.ts';
import type { TankDefinition } from '#model/tank/record/tank.ts';
import type { WeldLogProject } from '#model/weldlog/record/project.ts';
import { confirm } from '#ui/kit/surfaces/confirm.ts';
import { currentLanguage } from '#ui/text/language.ts';
import { textsNow } from '#ui/text/texts.ts';
import { TEXTS } from './texts.ts';

/** Whether the user wants the course gone, whatever speaks against it. Without a project the tank has no welds so far. */
export async function askRemoval(
  tank: TankDefinition,
  index: number,
  project: WeldLogProject | undefined,
): Promise<boolean> {
  const text = textsNow(TEXTS);
  const layout = layoutOf(tank);
  const links = project && linksOf(project, tank);
  const check = courseRemoveBlocks(tank, layout, effectiveErection(tank, layout, links), index, links);
  const course = courseLabel(tank, index, currentLanguage());
  // Partial, since some blocks have no wording here; for those the lookup below falls back to
  // courseBlockText.
  const own: Partial<Record<CourseBlock, string>> = text.reasons;
  const reasons = check.blocks
    .map((block) => `• ${own[block] ?? courseBlockText(block, check)[currentLanguage()]}`)
    .join('\n');
  // No blocks join to an empty string, so nothing stands against the removal.
  if (reasons === '') {
    const { title, text: kept, ok } = text.confirm;
    return confirm({ title: title({ course }), text: kept, ok });
  }
  if (check.forceable) {
    const { title, text: question, ok } = text.force;
    return confirm({ title: title({ course }), text: `${reasons}\n\n${question}`, ok, danger: true });
  }
  // The result is dropped: closing this notice must not count as consent.
  await confirm({ title: text.blocked({ course }), text: reasons, cancel: false });
  return false;
}
