/*
 * Edits the title, category and description of a template, either to publish the open drawing or
 * to change a template that exists. The work prop decides which: a snapshot leads to
 * publishTemplate, a target to updateTemplate. submitTemplate checks the title, lets send do the
 * provider call, then announces the result, closes the form and reloads the screen. A failure
 * keeps the form open with its entries and shows the message in it.
 */
import { useEffect, useState } from 'react';
import { errText } from '#model/errText.ts';
import { builtinTemplateMetas } from '#model/templates/builtin/catalogue.ts';
import { Check } from '#ui/kit/entry/Check.tsx';
import { Field } from '#ui/kit/entry/Field.tsx';
import { SuggestInput } from '#ui/kit/entry/SuggestInput.tsx';
import { TextArea } from '#ui/kit/entry/TextArea.tsx';
import { useLanguage } from '#ui/text/language.ts';
import { useTexts } from '#ui/text/texts.ts';
import { PermissionError } from '../provider/errors.ts';
import type { TemplateMeta } from '../provider/records.ts';
import { knownCategories } from '../templates/templateSections.ts';
import { STRINGS } from '../texts/strings.ts';
import type { DrawingSnapshot } from './editorDrawing.ts';
import { FormDialog, TitleField } from './FormDialog.tsx';
import styles from './LibraryDialog.module.css';
import type { LibraryScreen } from './libraryScreen.ts';
import { LONGEST } from './saveInput.ts';

/** The open drawing is to be published, or a template to be edited. */
export type TemplateWork = { snapshot: DrawingSnapshot } | { target: TemplateMeta };

interface TemplateFormProps {
  screen: LibraryScreen;
  work: TemplateWork;
  /** The templates of the library. */
  templates: readonly TemplateMeta[];
  /**
   * Called only on submitting an edit whose file is to be replaced.
   */
  snapshot(): Promise<DrawingSnapshot>;
  onClose(): void;
}

export function TemplateForm({ screen, work, templates, snapshot, onClose }: TemplateFormProps) {
  const text = useTexts(STRINGS);
  const words = text.templates;
  const language = useLanguage();
  const { provider } = screen;
  const target = 'target' in work ? work.target : null;
  // Computed once on mounting, so the entries don't follow a later change of work. Missing fields
  // become empty strings, because the inputs need a text as their value.
  const [entries, setEntries] = useState(() => {
    const {
      title,
      category = '',
      description = '',
    }: Partial<TemplateMeta> = target ?? {
      title: 'snapshot' in work ? work.snapshot.title : '',
    };
    return { title: title ?? '', category, description };
  });
  const [replaces, setReplaces] = useState(false);
  const [busy, setBusy] = useState(false);
  const [error, setError] = useState('');
  // The message itself tells where it belongs: the one for a missing title goes to the title
  // field, any other to the form as a whole.
  const lacksTitle = error === words.needTitle;
  // Other providers than a folder get the field only if some listed template has a description,
  // even an empty one. With an empty list there is no such field.
  const hasDescriptions = provider.kind === 'folder' || templates.some(({ description }) => description !== undefined);
  const change = (part: Partial<typeof entries>) => setEntries((now) => ({ ...now, ...part }));

  async function send() {
    const [title, category, description] = [entries.title.trim(), entries.category.trim(), entries.description.trim()];
    // Spreading false adds nothing, so where descriptions aren't offered the key is left out
    // instead of being sent as an empty text.
    const fields = { title, category, ...(hasDescriptions && { description }) };
    if ('snapshot' in work) {
      // Ends in the catch of submitTemplate, like a refusal by the provider.
      if (!provider.publishTemplate) throw new PermissionError();
      await provider.publishTemplate({ ...fields, ...fileOf(work.snapshot) });
      return words.published;
    }
    if (!provider.updateTemplate) throw new PermissionError();
    // The snapshot is taken at this moment and only if the box is ticked; otherwise the update
    // carries neither vnl nor thumbPng, just the texts.
    await provider.updateTemplate(work.target.id, { ...fields, ...(replaces && fileOf(await snapshot())) });
    return words.updated;
  }
  async function submitTemplate() {
    // A title of nothing but blanks counts as missing, and the form stops here before it turns
    // busy.
    if (entries.title.trim() === '') return setError(words.needTitle);
    setBusy(true);
    setError('');
    try {
      screen.say(await send());
      // Success leaves busy set, as the form is done with; only the catch resets it, for another
      // try.
      onClose();
      screen.reload();
    } catch (error) {
      // True says that the message is on the screen already, here in the form, so ordinary
      // failures bring no toast as well. Being offline is still noted on the screen, and an
      // AuthError from a pocketbase provider still leads back to the sign-in.
      screen.handleError(error, true);
      setError(errText(error) || text.errorGeneric);
      setBusy(false);
    }
  }

  return (
    <FormDialog
      title={target ? words.editTitle : words.publishTitle}
      label={target ? words.submitEdit : words.submitPublish}
      busyLabel={words.busy}
      busy={busy}
      error={lacksTitle ? '' : error}
      onSubmit={submitTemplate}
      onClose={onClose}
    >
      {'snapshot' in work && (
        <>
          <p className={styles.hint}>{words.publishHint}</p>
          <Preview png={work.snapshot.thumbPng} label={words.thumb} />
        </>
      )}
      <TitleField
        label={words.name}
        value={entries.title}
        error={lacksTitle ? error : ''}
        onChange={(title) => {
          change({ title });
          // Typing a title withdraws whatever message stands, also one from a failed sending.
          setError('');
        }}
      />
      <Field label={`${words.category} (${words.categoryHint})`}>
        <SuggestInput
          value={entries.category}
          suggestions={knownCategories(templates, builtinTemplateMetas(language))}
          onType={(category) => change({ category })}
        />
      </Field>
      {hasDescriptions && (
        <Field label={words.description}>
          <TextArea
            rows={3}
            maxLength={LONGEST.description}
            value={entries.description}
            placeholder={words.descriptionPlaceholder}
            onChange={({ target }) => change({ description: target.value })}
          />
        </Field>
      )}
      {target && (
        <Check checked={replaces} onChange={setReplaces}>
          <span>
            {words.replaceFile} <small className={styles.hint}>— {words.replaceHint}</small>
          </span>
        </Check>
      )}
    </FormDialog>
  );
}

/**
 * Takes just the file's two members. It is spread after the entered fields, so passing the whole
 * snapshot would overwrite the entered title with the drawing's.
 */
const fileOf = ({ vnl, thumbPng }: DrawingSnapshot) => ({ vnl, thumbPng });

/**
 * Shows the bytes through an object URL, which exists only after the effect has run; until then,
 * or without a thumbnail, nothing is drawn.
 */
function Preview({ png, label }: { png: Uint8Array<ArrayBuffer> | undefined; label: string }) {
  const [url, setUrl] = useState<string>();
  useEffect(() => {
    if (!png) return;
    const made = URL.createObjectURL(new Blob([png], { type: 'image/png' }));
    setUrl(made);
    // An object URL keeps its blob in memory until it is revoked, so each one is given back when
    // the picture changes or the form goes.
    return () => URL.revokeObjectURL(made);
  }, [png]);
  return url && <img src={url} alt={label} className={styles.preview} />;
}
