import { Camera, ClipboardPaste, FilePlusCorner, FolderOpen, Redo2, Save, Undo2 } from 'lucide-react';
import { drawingName } from '#ui/drawing/drawingName.ts';
import { openFile, saveFile } from '#ui/drawing/files/drawingFiles.ts';
import { isEditView } from '#ui/drawing/state/view.ts';
import { isDirty, useStore } from '#ui/drawing/store.ts';
import { Bar, BarSeparator } from '#ui/kit/actions/Bar.tsx';
import { Btn } from '#ui/kit/actions/Btn.tsx';
import mark from '#ui/kit/mark.svg';
import { useLookup } from '#ui/text/lookup.ts';
import { newDrawing } from './newDrawing.ts';
import styles from './TopBar.module.css';

/** The drawing and its file, the steps back and forth, the clipboard and pictures. */
export function MainBar() {
  const t = useLookup();
  const { undo, redo, pasteClipboard } = useStore.getState();
  const canUndo = useStore((state) => state.canUndo);
  const canRedo = useStore((state) => state.canRedo);
  const isDrawing = useStore(({ view }) => isEditView(view));
  return (
    <Bar label={t('sys.aria.mainbar')}>
      <Brand />
      <Btn icon={FilePlusCorner} label={t('bar.newDoc')} onClick={() => void newDrawing()} />
      <Btn icon={FolderOpen} label={t('bar.open')} onClick={() => void openFile()} />
      <Btn icon={Save} label={t('bar.save')} onClick={() => void saveFile()} />
      <BarSeparator />
      <Btn icon={Undo2} label={t('bar.undo')} disabled={!canUndo} onClick={undo} />
      <Btn icon={Redo2} label={t('bar.redo')} disabled={!canRedo} onClick={redo} />
      <BarSeparator />
      {isDrawing && (
        <>
          <Btn icon={ClipboardPaste} label={t('bar.paste')} onClick={pasteClipboard} />
          <BarSeparator />
        </>
      )}
      <Snapshot />
    </Bar>
  );
}

function Brand() {
  const t = useLookup();
  const name = useStore(drawingName);
  const path = useStore((state) => state.filePath);
  const id = useStore((state) => state.libRef?.id);
  const dirty = useStore(isDirty);
  const tip = [path, id && t('bar.libId', { id })].filter(Boolean).join(' · ');
  return (
    <div className={styles.brand}>
      <img src={mark} alt="" />
      <span className={styles.title} title={tip || undefined}>
        {name}
      </span>
      {/* Its room stays: the buttons beside it must not move away under the pointer that presses them. */}
      <span
        role="img"
        aria-label={t('bar.unsaved')}
        title={t('bar.unsaved')}
        className={styles.dirty}
        style={{ visibility: dirty ? undefined : 'hidden' }}
      />
      <span className={styles.product}>Trivane</span>
    </div>
  );
}

function Snapshot() {
  const t = useLookup();
  const { setExportOpen, setFlyout } = useStore.getState();
  const open = useStore((state) => state.exportOpen);
  const canTake = useStore(({ doc, view }) => doc.objects.length > 0 && (isEditView(view) || view === '3d'));
  function toggle() {
    setExportOpen(!open);
    setFlyout(null);
  }
  return <Btn icon={Camera} label={t('bar.snapshot')} pressed={open} disabled={!canTake} keep onClick={toggle} />;
}
