/*
 * Puts the sheet and the lists chosen in the options into one landscape print and hands it to
 * printPages with its file names. The pages are given as a function, so the lists are split only
 * when that is called, within the work that told reports on.
 */
import { tankMapFile } from '#model/archive/archivePaths.ts';
import { dayStamp } from '#model/days.ts';
import { sanitizeSegment } from '#model/fileName.ts';
import type { TankRuleModel } from '#model/tank/plan/tankRuleModel.ts';
import { sheetLayoutFor } from '#model/tank/sheet/sheetLayout.ts';
import type { WeldLogProject } from '#model/weldlog/record/project.ts';
import { told } from '#ui/feedback/told.ts';
import { printPages } from '#ui/print/printPages.tsx';
import { textsNow } from '#ui/text/texts.ts';
import { FilmPage, TolPage } from './listPages.tsx';
import type { TankPrintOptions } from './printOptions.ts';
import { TankSheetSvg } from './TankSheet.tsx';
import { TEXTS } from './texts.ts';

/** The sheet with its lists. Asks where to save it, puts a copy into the archive, and tells how it ended. */
export async function printTank(
  model: TankRuleModel,
  project: WeldLogProject,
  options: TankPrintOptions,
): Promise<void> {
  // The paper chosen here sets the lists and the print alike, so they have to share this value.
  const { paper, thk, films, tol } = options;
  const { tag } = model.t;
  // Read once, so that the saved file and the archived copy carry the same day.
  const day = dayStamp();
  const pages = async () => {
    const filmList = films ? await FilmPage(model, project, paper) : undefined;
    const tolerances = tol ? await TolPage(model, project, paper) : undefined;
    // Both counts are needed before either list builds its pages; a list that is switched off
    // counts as 0. With 3 film pages and 2 of tolerances, the films get before 1 and behind 2, the
    // tolerances before 4 and behind 0. The 1 is the sheet itself.
    const [filmPages = 0, tolerancePages = 0] = [filmList?.count, tolerances?.count];
    return [
      <TankSheetSvg key="sheet" {...{ model, project }} sheet={sheetLayoutFor(model, options)} withThickness={thk} />,
      ...(filmList?.pages({ before: 1, behind: tolerancePages }) ?? []),
      ...(tolerances?.pages({ before: 1 + filmPages, behind: 0 }) ?? []),
    ];
  };
  const file = {
    defaultName: `${sanitizeSegment(`${tag} Kaynak haritası ${day} ${paper}`, 120)}.pdf`,
    archiveRel: tankMapFile(project, tag, day),
  };
  const text = textsNow(TEXTS).dialog;
  await told(
    () => printPages(pages, { paper, landscape: true }, file),
    ({ archived }) => (archived ? text.archived : text.saved),
    text.failed,
  );
}
