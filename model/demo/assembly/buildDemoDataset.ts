/*
 * Assembles the example from its builders and turns it into texts. The drawings come first,
 * because the field sessions, the library and the opened session refer to them; the weld log comes
 * before the inspection, which takes heat numbers from it. Everything is built in Turkish, and
 * translation is the last step, over file names and finished texts. A root folder decides whether
 * records point at files or the session goes into the page's storage.
 */
import { serializeDocument } from '#model/drawing/document.ts';
import type { Language } from '#model/language.ts';
import type { WeldRecord } from '#model/weldlog/record/weld.ts';
import { dayRel, stampOf } from '../calendar.ts';
import type { DemoDataset } from '../dataset.ts';
import { buildDemoDrawings } from '../drawings/buildDemoDrawings.ts';
import { demoText } from '../english.ts';
import { buildDemoField } from '../field/buildDemoField.ts';
import { DEMO_DIR_DRAWINGS, DEMO_VERSION } from '../folders.ts';
import { buildDemoInspection } from '../inspection/buildDemoInspection.ts';
import { demoKey } from '../keys.ts';
import { buildDemoLibrary } from '../library/buildDemoLibrary.ts';
import { DEMO_OPEN_DRAWING } from '../procedures.ts';
import { buildDemoWelders } from '../welders/buildDemoWelders.ts';
import { buildDemoWeldLog } from '../weldlog/buildDemoWeldLog.ts';
import { buildDemoLocalSeeds } from './localSeeds.ts';

export interface DemoPlace {
  /** The demo's folder. The page's own storage has none. */
  root?: string;
  /** Between the parts of a path. */
  sep?: string;
  /** In which the example is written. */
  language?: Language;
}

/** The whole example, as it is on this day. */
export function buildDemoDataset(now = new Date(), { root, sep = '\\', language = 'tr' }: DemoPlace = {}): DemoDataset {
  const say = (text: string) => demoText(text, language);
  // The cast restores the key type that Object.fromEntries loses; keys are not translated.
  const sayAll = <Key extends string>(texts: Record<Key, string>) =>
    Object.fromEntries(Object.entries<string>(texts).map(([key, text]) => [key, say(text)])) as Record<Key, string>;
  const drawings = buildDemoDrawings(now);
  // Stays undefined without a folder, which tells the code below and the field builder that there
  // are no paths to write.
  const pathOf = root ? (file: string) => [root, DEMO_DIR_DRAWINGS, file].join(sep) : undefined;
  const weldlog = buildDemoWeldLog(now);
  const { file: welders, attachments } = buildDemoWelders(now);
  const welds: readonly WeldRecord[] = weldlog.projects[0]?.welds ?? [];
  // An index past the end takes the last weld: with three welds, 4 reads the one at place 2. With
  // no welds the index is -1 and finds nothing. A missing or empty heat then becomes a made-up
  // number, such as HN-4104 for 4.
  const heat = (i: number, field: 'heat1' | 'heat2') =>
    welds.at(Math.min(i, welds.length - 1))?.[field] || `HN-${4100 + i}`;
  const inspection = buildDemoInspection(now, { a: heat(0, 'heat1'), b: heat(1, 'heat2'), c: heat(4, 'heat1') });
  const opened = drawings.find(({ key }) => key === DEMO_OPEN_DRAWING) ?? drawings[0];
  const filePath = (opened && pathOf?.(opened.file)) ?? null;
  const oturum = JSON.stringify({ doc: opened?.doc, filePath, dirty: false });
  // The chat counts as seen until 23:00 local time on the day before, so messages of the build day
  // are new.
  const localSeeds = {
    ...buildDemoLocalSeeds(stampOf(dayRel(now, -1), 23)),
    ...(!root && { [demoKey('vnl.session')]: oturum }),
  };
  // Names are translated alike inside the records and in the list of drawings, which keeps the
  // links whole. drawingDocs is handed over untranslated.
  return {
    version: DEMO_VERSION,
    createdAt: now.toISOString(),
    data: sayAll({
      weldlog: JSON.stringify(weldlog),
      welders: JSON.stringify(welders),
      field: JSON.stringify(buildDemoField(drawings, now, pathOf)),
      oturum,
      inspection: JSON.stringify(inspection),
    }),
    attachments,
    drawings: drawings.map(({ file, doc }) => ({ file: say(file), content: say(serializeDocument(doc)) })),
    library: sayAll(buildDemoLibrary(drawings, now)),
    localSeeds: sayAll(localSeeds),
    openFile: say(opened?.file ?? ''),
    drawingDocs: drawings,
  };
}
