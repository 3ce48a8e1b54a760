/*
 * Shows the built-in templates beside those of the library, and opens the one that is picked.
 * Picking passes open a function that calls readTemplate, which takes a built-in from the
 * catalogue and any other from the provider. Editing and removing are handed to the grid only if
 * mayManageTemplates agrees. GuestTemplates uses the same grid and reading, but with an empty
 * library list and no such actions.
 */
import { errText } from '#model/errText.ts';
import { BUILTIN_PREFIX, builtinTemplateFile, builtinTemplateMetas } from '#model/templates/builtin/catalogue.ts';
import type { LibraryItem } from '#ui/drawing/files/openedDocument.ts';
import { Button } from '#ui/kit/actions/Button.tsx';
import { confirm } from '#ui/kit/surfaces/confirm.ts';
import { Tabs } from '#ui/kit/surfaces/Tabs.tsx';
import { currentLanguage, useLanguage } from '#ui/text/language.ts';
import { useTexts } from '#ui/text/texts.ts';
import { PermissionError } from '../provider/errors.ts';
import type { LibraryProvider } from '../provider/provider.ts';
import type { TemplateMeta } from '../provider/records.ts';
import { TemplateGrid } from '../templates/TemplateGrid.tsx';
import { STRINGS } from '../texts/strings.ts';
import styles from './LibraryDialog.module.css';
import type { LibraryScreen } from './libraryScreen.ts';
import { mayManageTemplates, type Templates } from './useTemplates.ts';

interface TemplatesTabProps {
  screen: LibraryScreen;
  templates: Templates;
  /**
   * Gets a function instead of the item, so that the reading and its failures belong to whoever
   * carries out the opening.
   */
  open(fetch: () => Promise<LibraryItem>): Promise<void>;
  onEdit(template: TemplateMeta): void;
}

/** The ready-made joints, and the templates of the library. */
export function TemplatesTab({ screen, templates, open, onEdit }: TemplatesTabProps) {
  const text = useTexts(STRINGS);
  const builtins = builtinTemplateMetas(useLanguage());
  const { provider, say, reload } = screen;

  async function removeTemplate({ id, title }: TemplateMeta) {
    const { deleteTitle, deleteBody, remove: ok, deleted } = text.templates;
    const question = { title: deleteTitle, subject: title || text.untitled, text: deleteBody };
    // Everything but a confirmation ends it here, before the provider is asked.
    if (!(await confirm({ ...question, ok, cancel: text.cancel, danger: true }))) return;
    try {
      if (!provider.removeTemplate) throw new PermissionError();
      await provider.removeTemplate(id);
      say(deleted);
      // Only a successful removal has the lists read again; a failure goes straight to the catch.
      reload();
    } catch (error) {
      // Passing true keeps handleError from a toast of its own for ordinary failures, since the
      // next line shows the message. It still records that the library is offline.
      screen.handleError(error, true);
      say(errText(error) || text.errorGeneric, true);
    }
  }
  return (
    <TemplateGrid
      builtins={builtins}
      library={templates.list}
      failed={templates.failed}
      onPick={({ id }) => open(() => readTemplate(provider, id))}
      {...(mayManageTemplates(screen) && { onEdit, onRemove: removeTemplate })}
    />
  );
}

async function readTemplate(provider: LibraryProvider, id: string): Promise<LibraryItem> {
  // The prefix of the id alone decides the source, so a built-in needs no request to the provider.
  const isOurs = id.startsWith(BUILTIN_PREFIX);
  // This runs outside of rendering, where a hook can't be called; the language is the one at the
  // time of reading.
  const { vnl, meta } = isOurs ? builtinTemplateFile(id, currentLanguage()) : await provider.getTemplate(id);
  // openItem looks for the template key to tell a template from a saved drawing, and then fits its
  // frame into the window.
  return { vnl, template: meta };
}

interface GuestTemplatesProps extends Pick<TemplatesTabProps, 'screen' | 'open'> {
  onSignIn(): void;
}

/** What nobody has to sign in for. */
export function GuestTemplates({ screen, open, onSignIn }: GuestTemplatesProps) {
  const text = useTexts(STRINGS);
  return (
    <Tabs
      label={text.title}
      tabs={[{ value: 'templates', label: text.tabs.templates }]}
      value="templates"
      aside={
        <Button size={28} onClick={onSignIn}>
          {text.templates.backToLogin}
        </Button>
      }
      className={styles.tabs}
      onChange={() => {}}
    >
      <TemplateGrid
        builtins={builtinTemplateMetas(useLanguage())}
        library={[]}
        onPick={({ id }) => open(() => readTemplate(screen.provider, id))}
      />
    </Tabs>
  );
}
