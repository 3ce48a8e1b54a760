import { FileText, FolderOpen, Library, type LucideIcon, Unlink } from 'lucide-react';
import { type ComponentProps, type ReactNode, useEffect, useState } from 'react';
import { api } from '#bridge/api.ts';
import { hasBridge } from '#bridge/channels.ts';
import { dayStamp, dayText } from '#model/days.ts';
import { withoutDrawingExt } from '#model/drawing/drawingPath.ts';
import type { FieldBinding } from '#model/field/fieldSession.ts';
import { getProvider, type LibraryDrawing } from '#ui/drawing/libraryProvider.ts';
import { useStore } from '#ui/drawing/store.ts';
import { Button } from '#ui/kit/actions/Button.tsx';
import { Dialog } from '#ui/kit/surfaces/Dialog.tsx';
import { bindingOfOpen } from '#ui/records/intoDrawing/openBinding.ts';
import { useLanguage } from '#ui/text/language.ts';
import { useTexts } from '#ui/text/texts.ts';
import styles from './BindDialog.module.css';
import { SHEET_TEXTS } from './sheetTexts.ts';

interface BindDialogProps {
  open: boolean;
  binding: FieldBinding | null;
  /** Null removes the link. */
  onPick(binding: FieldBinding | null): void;
  onClose(): void;
}

/** Chooses the drawing that a test is written into. */
export function BindDialog({ open, binding, onPick, onClose }: BindDialogProps) {
  const text = useTexts(SHEET_TEXTS);
  return (
    <Dialog
      open={open}
      title={text.bindTitle}
      closeLabel={text.close}
      width={480}
      onClose={onClose}
      footer={
        <>
          {binding && (
            <Button icon={Unlink} onClick={() => onPick(null)}>
              {text.unbind}
            </Button>
          )}
          <Button onClick={onClose}>{text.close}</Button>
        </>
      }
    >
      <OpenDrawing onPick={onPick} />
      <DrawingFile onPick={onPick} />
      <h3 className={styles.heading}>
        <Library size={16} strokeWidth={1.75} aria-hidden />
        {text.bindLibrary}
      </h3>
      <LibraryDrawings onPick={onPick} />
    </Dialog>
  );
}

type Picks = Pick<BindDialogProps, 'onPick'>;

function OpenDrawing({ onPick }: Picks) {
  const text = useTexts(SHEET_TEXTS);
  const binding = bindingOfOpen(text.drawing);
  const passes = useStore.getState().doc.objects.filter(({ type }) => type === 'pass').length;
  return (
    <Choice
      icon={FileText}
      note={`${text.bindCurrentHint} · ${text.passCountShort({ n: passes })}`}
      onClick={() => onPick(binding)}
    >
      {text.bindCurrent}: {binding.title}
    </Choice>
  );
}

function DrawingFile({ onPick }: Picks) {
  const text = useTexts(SHEET_TEXTS);
  const reason = hasBridge() ? undefined : text.noApi;
  async function pick() {
    const file = await api.pickDocumentPath();
    if (file) onPick({ kind: 'file', path: file.path, title: withoutDrawingExt(file.name) });
  }
  return (
    <Choice icon={FolderOpen} reason={reason} note={reason} onClick={pick}>
      {text.bindFile}
    </Choice>
  );
}

/** So many are offered. */
const SHOWN = 30;

function LibraryDrawings({ onPick }: Picks) {
  const text = useTexts(SHEET_TEXTS);
  const language = useLanguage();
  const [drawings, setDrawings] = useState<readonly LibraryDrawing[]>();
  useEffect(() => {
    let isThere = true;
    const show = (found: readonly LibraryDrawing[]) => isThere && setDrawings(found);
    listDrawings().then(show, () => show([]));
    return () => {
      isThere = false;
    };
  }, []);
  if (!drawings) return <p className={styles.note}>{text.bindLibraryLoading}</p>;
  if (drawings.length === 0) return <p className={styles.note}>{text.bindLibraryEmpty}</p>;
  return drawings.map(({ id, title, updatedAt }) => (
    <Choice
      key={id}
      aside={dayText(dayStamp(new Date(updatedAt)), language)}
      onClick={() => onPick({ kind: 'library', id, title })}
    >
      {title || id}
    </Choice>
  ));
}

async function listDrawings(): Promise<readonly LibraryDrawing[]> {
  const library = hasBridge() ? await getProvider() : null;
  const { items = [] } = (await library?.list({ perPage: SHOWN })) ?? {};
  return items.filter(({ deleted }) => !deleted);
}

interface ChoiceProps extends Omit<ComponentProps<typeof Button>, 'kind' | 'size'> {
  /** Small print below. */
  note?: ReactNode;
  /** At the right end. */
  aside?: ReactNode;
}

const Choice = ({ icon, note, aside, children, ...rest }: ChoiceProps & { icon?: LucideIcon }) => (
  <Button kind="quiet" icon={icon} className={styles.choice} {...rest}>
    <span>
      {children}
      {note && <small>{note}</small>}
    </span>
    {aside}
  </Button>
);
