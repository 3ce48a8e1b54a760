/*
 * Shows the photos or documents of a record and lets the user add, open, reveal and remove them.
 * The list belongs to the caller: changes go out through `onChange` as an edit together with a
 * link, and its answer decides what happens to the copied files. Adding copies first and edits the
 * record afterwards; removing edits the record first and touches the files afterwards. Whatever
 * goes wrong on the way ends up in the one line of `failure` at the bottom.
 */
import { FileText, FolderOpen, Image, Paperclip, X } from 'lucide-react';
import { type DragEvent, useState } from 'react';
import { api } from '#bridge/api.ts';
import type { AttachmentFilter } from '#bridge/attachments.ts';
import { hasBridge } from '#bridge/channels.ts';
import { type AttachmentRef, fileSizeText } from '#model/archive/attachmentRef.ts';
import { errText } from '#model/errText.ts';
import { Btn } from '#ui/kit/actions/Btn.tsx';
import { Button } from '#ui/kit/actions/Button.tsx';
import { tooltip } from '#ui/kit/actions/Tooltip.tsx';
import { isLeaving } from '#ui/kit/entry/dragging.ts';
import { Count } from '#ui/kit/states/Count.tsx';
import { confirm } from '#ui/kit/surfaces/confirm.ts';
import { comeIntoSight } from '#ui/page/comeIntoSight.ts';
import { type CopiedFiles, chooseFiles, dropFiles } from '#ui/records/fields/attachedFiles.ts';
import { followDocuments } from '#ui/records/fields/attachmentCopies.ts';
import type { StepLink } from '#ui/records/store/SnapshotHistory.ts';
import { useTexts } from '#ui/text/texts.ts';
import styles from './AttachList.module.css';
import { FILE_TEXTS } from './texts.ts';

export type Files = readonly AttachmentRef[];

interface AttachListProps {
  title: string;
  /**
   * Decides on the icon alone; what may be added is up to `filters`.
   */
  kind: 'photo' | 'doc';
  files: Files;
  /** Names the folder of the copies. */
  scope: string;
  filters?: AttachmentFilter[];
  /** The edit gets the list as it is then. Answers whether the record holds the new list now. */
  onChange(edit: (files: Files) => Files, link: StepLink): boolean;
}

/** Without filters every file is accepted. */
function accepts(filters: readonly AttachmentFilter[] | undefined, name: string): boolean {
  // The part after the last dot, in small letters: 'scan.PDF' gives 'pdf'. A name without a dot
  // gives the whole name, which then has to match an ending itself.
  const ending = name.split('.').at(-1)?.toLowerCase() ?? '';
  return !filters || filters.some(({ extensions }) => extensions.some((one) => one.toLowerCase() === ending));
}

/** Files of a record: added by choosing or dropping, opened and removed. */
export function AttachList({ title, kind, files, scope, filters, onChange }: AttachListProps) {
  const text = useTexts(FILE_TEXTS);
  // One message for the whole list. An empty text shows nothing, and a new attempt to add clears
  // the old message.
  const [failure, setFailure] = useState('');
  const [adding, setAdding] = useState(0); // a drop may come while others are still being copied
  const [isOver, setOver] = useState(false);
  // Set where there is no desktop bridge. It disables adding, opening and revealing and serves as
  // their tooltip, while the files are still listed.
  const reason = hasBridge() ? undefined : text.desktopOnly;

  // The copying is already under way when this is called; `copy` is its promise. `refused` are
  // dropped files that were sorted out before and just need to be told about.
  async function add(copy: Promise<CopiedFiles>, refused: readonly File[] = []) {
    setFailure('');
    setAdding((count) => count + 1);
    try {
      const { added, skipped } = await copy;
      const link = followDocuments([], added);
      // The new files are appended to `now` and not to the `files` of this render, which may be
      // out of date after the copying. With 3 files in the list, two drops of 2 and 1 that overlap
      // end in 6, and neither overwrites the other.
      if (added.length > 0 && !onChange((now) => [...now, ...added], link)) link.undo(); // refused: nobody knows the copies
      // Both kinds of leftovers go into one message: those with the wrong ending by name and
      // reason, then what the copying itself has skipped. An empty `skipped` drops out.
      const left = [...refused.map(({ name }) => `${name} (${text.wrongType})`), skipped].filter(Boolean);
      if (left.length > 0) setFailure(text.skipped({ files: left.join(', ') }));
    } catch (error) {
      setFailure(errText(error));
    }
    // Reached after success and after failure, since the `catch` above does not throw on. Without
    // it the button would stay busy.
    setAdding((count) => count - 1);
  }
  function drop(event: DragEvent) {
    event.preventDefault(); // the page would open the file itself
    event.stopPropagation();
    setOver(false);
    // Comes after the event has been stopped: a drop that cannot be used here must still not reach
    // the page.
    if (reason) return;
    const dropped = [...event.dataTransfer.files];
    // In a mixed drop the good files are copied and the others are named when that is done. If
    // none fits, the message comes at once. A drop without files, such as dragged text, says
    // nothing.
    const accepted = dropped.filter(({ name }) => accepts(filters, name));
    const refused = dropped.filter((file) => !accepted.includes(file));
    if (accepted.length > 0) void add(dropFiles(scope, accepted), refused);
    else if (dropped.length > 0) setFailure(text.wrongType);
  }
  // Serves both entering and moving over the list. The browser allows a drop only where these
  // events are cancelled, so anything that is not a file is left alone and finds no place here.
  function drag(event: DragEvent) {
    if (reason || !event.dataTransfer.types.includes('Files')) return;
    event.preventDefault();
    event.stopPropagation();
    event.dataTransfer.dropEffect = 'copy';
    setOver(true);
  }

  // Nothing happens before the question has been answered with yes, neither to the record nor to
  // the files.
  async function remove(gone: Files, question: { title: string; text: string; ok: string }) {
    if (!(await confirm({ ...question, danger: true }))) return;
    const link = followDocuments(gone, []);
    // Matched by `ref` and not by object, because the list may have been replaced while the
    // question was open. Files that were added in the meantime stay, even when all were to be
    // removed.
    const refs = new Set(gone.map(({ ref }) => ref));
    // The record lets go of the files first. If it refuses, `redo` is not called and the list
    // still points to files that have not been touched.
    if (onChange((now) => now.filter(({ ref }) => !refs.has(ref)), link)) link.redo();
  }
  const removeOne = (file: AttachmentRef) =>
    remove([file], { title: text.removeTitle({ name: file.name }), text: text.removeText, ok: text.remove });
  const removeAll = () =>
    remove(files, {
      title: text.removeAllTitle({ count: files.length }),
      text: text.removeAllText,
      ok: text.removeAll,
    });
  // An answer with text is shown as a failure, and so is an error, which `catch` turns into text
  // first. No answer becomes an empty text and clears an older message; revealing passes an empty
  // text itself for that.
  const tell = (answer: Promise<string | undefined>) =>
    void answer.catch(errText).then((told = '') => setFailure(told));

  const Icon = kind === 'photo' ? Image : FileText;
  return (
    <section
      aria-label={title}
      data-over={isOver || undefined}
      className={styles.list}
      onDragEnter={drag}
      onDragOver={drag}
      onDragLeave={(event) => isLeaving(event) && setOver(false)}
      onDrop={drop}
    >
      <header className={styles.head}>
        <Icon size={16} strokeWidth={1.75} aria-hidden />
        <h4 className={styles.title}>{title}</h4>
        <Count>{files.length}</Count>
        <Button
          icon={Paperclip}
          size={24}
          busy={adding > 0}
          data-access="edit"
          reason={reason}
          onClick={() => add(chooseFiles(scope, filters))}
          {...tooltip(reason ?? text.addTip)}
        >
          {adding > 0 ? text.adding : text.add}
        </Button>
      </header>
      {files.length === 0 && <p className={styles.empty}>{reason ? text.none : text.empty}</p>}
      {files.map((file) => (
        <div key={file.ref} className={styles.file}>
          <Button
            kind="quiet"
            size={24}
            reason={reason}
            className={styles.name}
            onClick={() => tell(api.attachments.open(file.ref))}
            {...tooltip(reason ?? text.open)}
          >
            <span>{file.name}</span>
            {file.size > 0 && <small>{fileSizeText(file.size)}</small>}
          </Button>
          <Btn
            icon={FolderOpen}
            label={text.reveal}
            size={24}
            reason={reason}
            onClick={() => tell(api.attachments.reveal(file.ref).then(() => ''))}
          />
          <Btn icon={X} label={text.remove} size={24} data-access="edit" onClick={() => removeOne(file)} />
        </div>
      ))}
      {files.length > 1 && (
        <Button kind="quiet" size={24} className={styles.all} data-access="edit" onClick={removeAll}>
          {text.removeAll}
        </Button>
      )}
      {failure && (
        <p ref={comeIntoSight} role="alert" className={styles.failure}>
          {failure}
        </p>
      )}
    </section>
  );
}
