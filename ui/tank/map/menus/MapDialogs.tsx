/*
 * Shows the larger dialogs of the tank map, each of them driven by a field of the shared map
 * state. Setting the field opens a dialog; closing it writes null or false back through showOnMap,
 * and the next render drops it. The wizard takes the project itself, since it must work before
 * there is a tank, while the other dialogs are given the view of a tank.
 */
import type { TankRuleModel } from '#model/tank/plan/tankRuleModel.ts';
import type { WeldLogProject } from '#model/weldlog/record/project.ts';
import type { TankView } from '#model/weldlog/tankViews.ts';
import { Dialog } from '#ui/kit/surfaces/Dialog.tsx';
import { useTexts } from '#ui/text/texts.ts';
import { WeldDefaultsEditor } from '../../defaults/WeldDefaultsEditor.tsx';
import { BottomPatchDialog } from '../../dialogs/BottomPatchDialog.tsx';
import { OpeningDialog } from '../../dialogs/OpeningDialog.tsx';
import { PatchDialog } from '../../dialogs/PatchDialog.tsx';
import { PlatePanel } from '../../dialogs/PlatePanel.tsx';
import { TankPrintDialog } from '../../sheet/TankPrintDialog.tsx';
import { TankWizard } from '../../wizard/TankWizard.tsx';
import { placeOpening } from '../acts/openingActs.ts';
import { openOrAsk } from '../acts/weldActs.ts';
import { showOnMap, useTankMap } from '../state/mapState.ts';
import { TEXTS } from './texts.ts';

/** Defines a tank. The project may have none so far. */
export function MapWizard({ project }: { project: WeldLogProject }) {
  // Besides being empty, the state tells how the wizard starts: 'edit' hands in the tank as
  // stored, 'copy' hands it in as like, and any other mode hands in neither.
  const wizard = useTankMap((state) => state.wizard);
  const { tank } = project;
  return (
    wizard && (
      <TankWizard
        project={project}
        stored={wizard === 'edit' ? tank : undefined}
        like={wizard === 'copy' ? tank : undefined}
        onClose={() => showOnMap({ wizard: null })}
      />
    )
  );
}

/** What was opened as "new" has no id yet. */
const idOf = (opened: string) => (opened === 'new' ? undefined : opened);

/** One of them at a time: each keeps the page behind it out of reach. */
export function MapDialogs({ view, model }: { view: TankView; model: TankRuleModel }) {
  const text = useTexts(TEXTS);
  const opening = useTankMap((state) => state.opening);
  const patch = useTankMap((state) => state.patchDlg);
  const bottomPatch = useTankMap((state) => state.bpDlg);
  const plate = useTankMap((state) => state.platePanel);
  const hasDefaults = useTankMap((state) => state.defDlg);
  const isPrinted = useTankMap((state) => state.printOpen);
  // The order of these checks ranks the dialogs. With printOpen and patchDlg both set, the print
  // dialog shows, and closing it clears printOpen alone, so the patch dialog follows.
  if (isPrinted)
    return <TankPrintDialog model={model} project={view} onClose={() => showOnMap({ printOpen: false })} />;
  if (opening)
    return (
      <OpeningDialog
        project={view}
        id={idOf(opening)}
        onPlace={placeOpening}
        onClose={() => showOnMap({ opening: null })}
      />
    );
  if (patch) return <PatchDialog project={view} id={idOf(patch)} onClose={() => showOnMap({ patchDlg: null })} />;
  if (bottomPatch)
    return <BottomPatchDialog project={view} id={idOf(bottomPatch)} onClose={() => showOnMap({ bpDlg: null })} />;
  // The key makes React build a fresh panel for another plate, so no local state of the former one
  // stays.
  if (plate)
    return (
      <PlatePanel
        key={plate}
        project={view}
        plateKey={plate}
        onSeam={(seam) => {
          // The panel is taken away before the seam is handed on, so it does not stay in front of
          // what comes next.
          showOnMap({ platePanel: null });
          openOrAsk(seam);
        }}
        onClose={() => showOnMap({ platePanel: null })}
      />
    );
  return (
    hasDefaults && (
      <Dialog
        open
        width={900}
        title={text.defaults}
        closeLabel={text.close}
        onClose={() => showOnMap({ defDlg: false })}
      >
        <WeldDefaultsEditor project={view} />
      </Dialog>
    )
  );
}
