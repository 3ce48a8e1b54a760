// The application as it is, with what the tests need to reach past its screens.
import '#ui/main.tsx';
import { downloadProject } from '#ui/archive/projectZip.ts';
import { restoreSession } from '#ui/drawing/files/session.ts';
import { useStore } from '#ui/drawing/store.ts';
import { capture3d } from '#ui/editor/view3d/capture3d.ts';
import { askChoice, askText } from '#ui/feedback/askQueue.ts';
import { getProvider } from '#ui/library/connection/getProvider.ts';
import { attachQueue } from '#ui/library/offline/pendingSaves.ts';
import { loadAhead } from '#ui/page/onDemand.tsx';
import { printSheet } from '#ui/print/print.ts';
import { useLan } from '#ui/records/access/lanStore.ts';
import { useField } from '#ui/records/fieldStore.ts';
import { useInspection } from '#ui/records/inspectionStore.ts';
import { flushRecords } from '#ui/records/store/recordStore.ts';
import { useWelders } from '#ui/records/weldersStore.ts';
import { useWeldLog } from '#ui/records/weldLogStore.ts';
import { setLanguage } from '#ui/text/language.ts';
import { openText, shiftPart, showBarePicture } from './canvasBaseline.ts';
import { measureScene, newPicture } from './scenes.ts';

Object.assign(globalThis, {
  openText,
  shiftPart,
  showBarePicture,
  measureScene,
  newPicture,
  useStore,
  restoreSession,
  askChoice,
  askText,
  setLanguage,
  useWeldLog,
  useField,
  useInspection,
  flushRecords,
  useWelders,
  useLan,
  downloadProject,
  printSheet,
  attachQueue,
  getProvider,
  capture3d,
  loadAhead,
  logBaseline: () => import('./logBaseline.tsx'),
  mapBaseline: () => import('./mapBaseline.tsx'),
  sceneBaseline: () => import('./sceneBaseline.tsx'),
  modelBaseline: () => import('./modelBaseline.ts'),
  workbookBaseline: () => import('./workbookBaseline.ts'),
});
