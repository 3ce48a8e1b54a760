import { X } from 'lucide-react';
import { changed } from '#model/change.ts';
import {
  DEFAULT_FIELD_LABEL,
  DEFAULT_FIELDS,
  DEFAULT_KIND_LABEL,
  type DefaultField,
  defaultsFor,
  seamKindOfWeld,
  setDefault,
} from '#model/tank/defaults/weldDefaults.ts';
import type { SeamKind } from '#model/tank/plates/tankLayout.ts';
import type { WeldLogProject } from '#model/weldlog/record/project.ts';
import { weldsById } from '#model/weldlog/status/projectIndex.ts';
import { projectView, tankOfWeld } from '#model/weldlog/tankViews.ts';
import { Btn } from '#ui/kit/actions/Btn.tsx';
import { Button } from '#ui/kit/actions/Button.tsx';
import { Note } from '#ui/kit/states/Note.tsx';
import { useAccess } from '#ui/records/access/useAccess.ts';
import { useWeldLog } from '#ui/records/weldLogStore.ts';
import { useLanguage } from '#ui/text/language.ts';
import { useTexts } from '#ui/text/texts.ts';
import styles from './DefaultOffer.module.css';
import { TEXTS } from './texts.ts';

/** A value that could stand in all new welds of such seams. */
export interface OfferedDefault {
  projectId: string;
  tankId: string;
  kind: SeamKind;
  field: DefaultField;
  value: string;
}

/** The default that is offered for a value that was just entered, when seams like that of the weld have none for it. */
export function offeredDefault(project: WeldLogProject, weldId: string, entered: string): OfferedDefault | undefined {
  const field = DEFAULT_FIELDS.find((one) => one === entered);
  const weld = weldsById(project).get(weldId);
  const tank = weld && tankOfWeld(project, weld);
  if (!field || !tank) return undefined;
  const value = weld[field] ?? '';
  if (value.trim() === '') return undefined;
  const kind = seamKindOfWeld(projectView(project, tank.id), weld);
  if (!kind || defaultsFor(tank, kind)[field]) return undefined;
  return { projectId: project.id, tankId: tank.id, kind, field, value };
}

interface DefaultOfferProps {
  offer: OfferedDefault;
  /** The value as its box shows it. */
  shown: string;
  onClose(): void;
}

export function DefaultOffer({ offer, shown, onClose }: DefaultOfferProps) {
  const { offer: text, close } = useTexts(TEXTS);
  const language = useLanguage();
  const access = useAccess('tank').props('edit');
  const { projectId, tankId, kind, field, value } = offer;
  function accept() {
    const isTaken = useWeldLog
      .getState()
      .changeTank(projectId, tankId, (view) => changed(view, { tank: setDefault(view.tank, kind, field, value) }));
    if (isTaken) onClose();
  }
  const labels = { kind: DEFAULT_KIND_LABEL[kind][language], field: DEFAULT_FIELD_LABEL[field][language] };
  return (
    <Note
      className={styles.offer}
      action={
        <>
          <Button size={24} onClick={accept} {...access}>
            {text.accept}
          </Button>
          <Btn icon={X} size={24} label={close} onClick={onClose} />
        </>
      }
    >
      {text.ask({ ...labels, value: shown })}
    </Note>
  );
}
