// The twelve steps that lead through the example. Each opens what it names.
import type { Bilingual } from '#model/language.ts';
import { useStore } from '#ui/drawing/store.ts';
import { toolsTab } from '#ui/drawing/toolsTab.ts';
import { TOUR_KEY } from '#ui/page/demoStorage.ts';
import { writeStored } from '#ui/page/pageStorage.ts';
import type { WeldLogView } from '#ui/records/weldLogScreen.ts';
import { useWeldLog } from '#ui/records/weldLogStore.ts';
import { openDemoDrawing } from './demoFolder.ts';
import { useDemo } from './demoStore.ts';

/**
 * The words lie on the step itself, so the list reads `step[language]`. It drops what `go`
 * returns, so a step may answer with a promise that nobody waits for.
 */
export interface TourStep extends Bilingual {
  id: string;
  go(): unknown;
}

const { setView, setLibraryOpen } = useStore.getState();

/**
 * The view is chosen before the tab is opened, so the tab has it from the start.
 */
function weldLog(view: WeldLogView): void {
  useWeldLog.getState().setView(view);
  toolsTab('weldlog');
}

/** The findings stand far down a page that may have to be loaded first. */
async function showFindings(): Promise<void> {
  setView('wps');
  // At 60 frames a second this looks for about two seconds, then gives up quietly and leaves the
  // page where it is. Each look comes a frame after the wait begins, which gives the page time to
  // draw.
  for (let frame = 0; frame < 120; frame++) {
    await new Promise(requestAnimationFrame);
    const findings = document.querySelector('[data-findings-summary]');
    if (findings) return findings.scrollIntoView({ block: 'center' });
  }
}

/**
 * The order counts: it gives the numbers in the list and the order in which `markStep` stores what
 * is done. The ids are what is stored, so a renamed one loses its tick.
 */
export const TOUR: readonly TourStep[] = [
  {
    id: 'drawing',
    tr: 'Açık çizimi inceleyin: paso planı, kaynak sembolü ve ölçüler',
    en: 'Explore the open drawing: pass plan, weld symbol and dimensions',
    go: () => setView(1),
  },
  {
    id: '3d',
    tr: '3B önizlemeye ve görünüşlere geçin',
    en: 'Switch to the 3D preview and views',
    go: () => setView('3d'),
  },
  {
    id: 'wps',
    tr: 'WPS sayfasında standart bulgularını görün (ısı girdisi uyarısı)',
    en: 'See the standard findings on the WPS page (heat input warning)',
    go: showFindings,
  },
  {
    id: 'qw483',
    tr: "Boru çizimini açıp WPS'te QW-482 / QW-483 şablonlarına geçin",
    en: 'Open the pipe drawing and switch the WPS to QW-482 / QW-483',
    // The view changes after the opening has finished. It also changes when no drawing begins with
    // “04 ”, since `openDemoDrawing` then simply resolves.
    go: () => openDemoDrawing(/^04 /).then(() => setView('wps')),
  },
  {
    id: 'wpsPdf',
    tr: 'WPS / PQR formunun PDF çıktısını alın',
    en: 'Export the WPS / PQR form to PDF',
    go: () => setView('wps'),
  },
  {
    id: 'field',
    tr: 'Saha PQR: duraklatılmış kronometreyi sürdürün, raporu PDF alın',
    en: 'Field PQR: resume the paused timer, export the report to PDF',
    go: () => setView('field'),
  },
  {
    id: 'weldlog',
    tr: "Weld Log'u Excel'e aktarın (tamir, kesilen, progresif örnekler)",
    en: 'Export the Weld Log to Excel (repairs, cut-outs, progressive samples)',
    go: () => weldLog('log'),
  },
  {
    id: 'summary',
    tr: "NDT talepleri → Saha özeti PDF'ini ve talep formu Excel'ini alın",
    en: 'NDT requests → export the field summary PDF and request form Excel',
    go: () => weldLog('requests'),
  },
  {
    id: 'welders',
    tr: 'Kaynakçı uyarılarını görün ve kartları yazdırın',
    en: 'Review welder alerts and print the ID cards',
    go: () => toolsTab('welders'),
  },
  {
    id: 'consumables',
    tr: 'Sarf malzeme kaynak listesini Excel’e aktarın',
    en: 'Export the consumables weld list to Excel',
    go: () => toolsTab('consumables'),
  },
  {
    id: 'branch',
    tr: 'Kurt ağzı dal birleşimini açın, açınım şablonunu PDF alın',
    en: 'Open the fish-mouth branch and export the template to PDF',
    go: () => openDemoDrawing(/^06 /).then(() => setView(1)),
  },
  {
    id: 'library',
    tr: 'Kütüphane: yorumlar, bildirim zili ve sohbet',
    en: 'Library: comments, notification bell and chat',
    go: () => setLibraryOpen(true),
  },
];

/**
 * Sets or removes one tick, in the store and in the storage. Opening a step leaves `done` out and
 * so ticks it.
 */
export function markStep(step: string, done = true): void {
  // Taken out first, so that marking a step twice does not count it twice.
  const others = useDemo.getState().tourDone.filter((id) => id !== step);
  const all = done ? [...others, step] : others;
  // Back into the order of the tour, without ids it does not know: 'wps' done and then '3d' gives
  // ['3d', 'wps'].
  const tourDone = TOUR.map(({ id }) => id).filter((id) => all.includes(id));
  useDemo.setState({ tourDone });
  writeStored(TOUR_KEY, tourDone);
}
