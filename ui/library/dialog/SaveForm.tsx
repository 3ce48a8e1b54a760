/*
 * Collects title, tags, standard and note for a snapshot and saves it to the library, as an update
 * or as a drawing of its own. The entries and the snapshot become one input, and all saves go
 * through the same function, including the repeated ones. If the library reports a conflict, the
 * input is kept while the user chooses; if it refuses an update, a copy is offered. After a
 * success the caller is told and has to remove the form.
 */
import { useState } from 'react';
import { errText } from '#model/errText.ts';
import type { LibraryRef } from '#ui/drawing/state/library.ts';
import { Field } from '#ui/kit/entry/Field.tsx';
import { Input } from '#ui/kit/entry/Input.tsx';
import { Segmented } from '#ui/kit/entry/Segmented.tsx';
import { TextArea } from '#ui/kit/entry/TextArea.tsx';
import { confirm } from '#ui/kit/surfaces/confirm.ts';
import { useLookup } from '#ui/text/lookup.ts';
import { useTexts } from '#ui/text/texts.ts';
import { ConflictError, PermissionError } from '../provider/errors.ts';
import { newDrawingId } from '../provider/idQuery.ts';
import type { SaveInput } from '../provider/records.ts';
import { STRINGS } from '../texts/strings.ts';
import { ConflictQuestion } from './ConflictQuestion.tsx';
import type { DrawingSnapshot, StoredSave } from './editorDrawing.ts';
import { FormDialog, TitleField } from './FormDialog.tsx';
import styles from './LibraryDialog.module.css';
import type { LibraryScreen } from './libraryScreen.ts';
import { asCopy, buildInput, LONGEST, type SaveEntries } from './saveInput.ts';

interface SaveFormProps {
  /**
   * False hides the form but keeps it mounted, so the entries are not lost.
   */
  open: boolean;
  screen: LibraryScreen;
  snapshot: DrawingSnapshot;
  /** The open drawing's place in the library. */
  current: LibraryRef | null;
  onSaved(save: StoredSave): void;
  onClose(): void;
}

export function SaveForm({ open, screen, snapshot, current, onSaved, onClose }: SaveFormProps) {
  const text = useTexts(STRINGS);
  const t = useLookup();
  // Made once and kept as long as the form is mounted, so a second attempt after an error uses the
  // same id and not a fresh one.
  const [newId] = useState(newDrawingId);
  // The open drawing, if this user may change it. Otherwise it is null: the choice of mode
  // disappears, and a hint says that a copy will be saved.
  const own = current && screen.mayManage(current.ownerId) ? current : null;
  const [mode, setMode] = useState<'update' | 'new'>('update');
  // What the save will replace, or null for a new drawing. It is null in mode new, and in either
  // mode when own is null.
  const target = mode === 'update' ? own : null;
  // A folder keeps the note with the version that a save replaces: that of a new drawing would be lost.
  const keepsNote = target !== null || screen.provider.kind !== 'folder';
  // The title of the snapshot goes first, then the one in the library; an empty one is passed
  // over. Later changes to the props do not touch what the user has entered.
  const [entries, setEntries] = useState<SaveEntries>(() => ({
    title: snapshot.title || current?.title || '',
    tags: snapshot.tags.join(', '),
    standard: 'auto',
    note: '',
  }));
  const [busy, setBusy] = useState(false);
  const [error, setError] = useState('');
  // The refused input together with the time of the version that stood in its way. While it is
  // set, the question is shown.
  const [conflict, setConflict] = useState<{ input: SaveInput; serverUpdatedAt: string } | null>(null);
  const change = (part: Partial<SaveEntries>) => setEntries((now) => ({ ...now, ...part }));
  // The message itself serves as the mark: a missing title is shown at its field, other errors at
  // the end of the form.
  const lacksTitle = error === text.saveForm.needTitle;

  // The one way to the provider, also for a copy and for a repeated save. On success busy stays
  // true, so nothing can be sent twice before the caller removes the form.
  async function submitSave(input: SaveInput): Promise<void> {
    setBusy(true);
    setError('');
    try {
      const { meta, queued } = await screen.provider.save(input);
      // A copy's text differs by the id of its document.
      onSaved({ meta, queued, snapshot, docId: input.vnl === snapshot.vnl ? undefined : input.newId });
    } catch (error) {
      // First of all, since the failures below either return to the form or ask a question. A
      // repeated save sets it again.
      setBusy(false);
      // Not shown as an error: the user is asked, and the same input is used again for the answer.
      if (error instanceof ConflictError) return setConflict({ input, serverUpdatedAt: error.serverUpdatedAt });
      if (error instanceof PermissionError) return refused(input, error);
      setError(errText(error) || text.errorGeneric);
      screen.handleError(error, true);
    }
  }
  // Offers a copy only if the input had an id, which means an update. If that is declined, or
  // there was no id, the refusal is just reported, in its own words if it has any.
  async function refused(input: SaveInput, { message }: PermissionError): Promise<void> {
    const question = { title: t('sys.lib.permissionCopy'), ok: text.conflict.copy, cancel: text.cancel };
    if (input.id !== undefined && (await confirm(question))) return submitSave(asCopy(input));
    screen.say(message || text.permission, true);
  }
  function submit() {
    // A title of spaces alone counts as missing, and nothing is sent.
    if (entries.title.trim() === '') return setError(text.saveForm.needTitle);
    const input = buildInput(entries, snapshot, target, newId);
    // A library drawing is open but will not be replaced, either by choice or for lack of the
    // right, so the save becomes a copy under the new id. With no such drawing open, the input
    // goes out as built.
    void submitSave(current && !target ? asCopy(input, newId) : input);
  }
  // Null only closes the question, and the form stays with its entries. A copy is sent as a
  // separate drawing. Overwriting repeats the input with the server's time as its base: if it was
  // built on 10:00 and the server has 10:05, it now goes out with 10:05. An input without an id
  // takes its newId, since the drawing to be replaced has to be named.
  function resolveConflict(how: 'overwrite' | 'copy' | null) {
    // Affects only the next render; the conflict constant read below still holds the value from
    // this one.
    setConflict(null);
    if (!conflict || !how) return;
    const { input, serverUpdatedAt } = conflict;
    void submitSave(
      how === 'copy' ? asCopy(input) : { ...input, id: input.id ?? input.newId, baseUpdatedAt: serverUpdatedAt },
    );
  }

  return (
    <FormDialog
      open={open}
      title={text.saveForm.title}
      label={target ? text.saveForm.update : text.saveForm.saveAs}
      busyLabel={text.saveForm.saving}
      busy={busy}
      error={lacksTitle ? '' : error}
      onSubmit={submit}
      onClose={onClose}
    >
      {own && (
        <Segmented<'update' | 'new'>
          full
          aria-label={text.saveForm.mode}
          value={mode}
          options={[
            { value: 'update', label: text.saveForm.update },
            { value: 'new', label: text.saveForm.saveNew },
          ]}
          onChange={setMode}
        />
      )}
      {target && <p className={styles.hint}>{text.saveForm.modeUpdate({ title: target.title })}</p>}
      {current && !own && <p className={styles.hint}>{text.saveForm.modeCopy({ title: current.title })}</p>}
      <TitleField
        label={text.saveForm.name}
        value={entries.title}
        error={lacksTitle ? error : ''}
        onChange={(title) => {
          change({ title });
          // The message belonged to the former attempt. A failure reported by the library
          // disappears here too, not just the one about the title.
          setError('');
        }}
      />
      <Field label={`${text.saveForm.tags} (${text.saveForm.tagsHint})`}>
        <Input value={entries.tags} onChange={({ target }) => change({ tags: target.value })} />
      </Field>
      <Field label={text.saveForm.standard}>
        <Segmented<SaveEntries['standard']>
          full
          value={entries.standard}
          options={[
            {
              value: 'auto',
              label: [text.saveForm.standardAuto, snapshot.standard && `(${snapshot.standard})`]
                .filter(Boolean)
                .join(' '),
            },
            'ISO',
            'AWS',
            { value: 'none', label: text.saveForm.standardNone },
          ]}
          onChange={(standard) => change({ standard })}
        />
      </Field>
      {keepsNote && (
        <Field label={text.saveForm.note}>
          <TextArea
            rows={3}
            maxLength={LONGEST.note}
            value={entries.note}
            placeholder={text.saveForm.notePlaceholder}
            onChange={({ target }) => change({ note: target.value })}
          />
        </Field>
      )}
      {conflict && <ConflictQuestion onAnswer={resolveConflict} />}
    </FormDialog>
  );
}
