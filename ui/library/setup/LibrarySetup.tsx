/*
 * Shows the dialog that chooses between no library, a shared folder and a server, and stores the
 * choice. The outer component loads the stored configuration whenever the dialog opens and mounts
 * the form only once it is there. The form keeps a draft; testing and saving both go through run,
 * which checks the draft, blocks the buttons meanwhile and shows the outcome.
 */
import { FolderOpen } from 'lucide-react';
import { useEffect, useRef, useState } from 'react';
import { api } from '#bridge/api.ts';
import { DEFAULT_SERVER_URL, type LibraryConfig } from '#bridge/library.ts';
import { errText } from '#model/errText.ts';
import { useStore } from '#ui/drawing/store.ts';
import { showToast } from '#ui/feedback/toast.ts';
import { Button } from '#ui/kit/actions/Button.tsx';
import { Field } from '#ui/kit/entry/Field.tsx';
import { Input } from '#ui/kit/entry/Input.tsx';
import { Segmented } from '#ui/kit/entry/Segmented.tsx';
import { Note } from '#ui/kit/states/Note.tsx';
import { Dialog } from '#ui/kit/surfaces/Dialog.tsx';
import { type InUse, useTexts } from '#ui/text/texts.ts';
import { resetProvider } from '../connection/getProvider.ts';
import { loadConfig } from '../connection/libraryConfig.ts';
import { saveConfig } from '../connection/saveConfig.ts';
import styles from './LibrarySetup.module.css';
import { testConnection } from './testConnection.ts';
import { SETUP } from './texts.ts';

type Texts = InUse<typeof SETUP>;
type State = { tone: 'info' | 'ok' | 'bad'; message: string } | null;

/** Where the team keeps its drawings. */
export function LibrarySetup() {
  const open = useStore((state) => state.librarySetupOpen);
  const [config, setConfig] = useState<LibraryConfig | null>(null);
  useEffect(() => {
    if (!open) return;
    // Set when the dialog closes before the configuration has arrived, so that a late answer does
    // not fill the state again.
    let isOver = false;
    const show = (config: LibraryConfig) => isOver || setConfig(config);
    loadConfig().then(show, (error) => {
      showToast(errText(error), true);
      // Closing after a failure lets the next opening try to load again; otherwise the store would
      // say open with nothing to see.
      useStore.getState().setLibrarySetupOpen(false);
    });
    return () => {
      isOver = true;
      // Dropping the configuration makes the next opening wait for a fresh one instead of starting
      // the form from an old one.
      setConfig(null);
    };
  }, [open]);
  return open && config && <Setup stored={config} />;
}

function Setup({ stored }: { stored: LibraryConfig }) {
  const text = useTexts(SETUP);
  // The stored configuration is only the starting value; later changes of the prop would not reach
  // the draft.
  const [config, setConfig] = useState(stored);
  const [state, setState] = useState<State>(null);
  const [isBusy, setBusy] = useState(false);
  /** Counts the changes: a test tells nothing of what was entered after it began. */
  const changes = useRef(0);
  const close = () => useStore.getState().setLibrarySetupOpen(false);
  const { mode } = config;
  // Used for checking, testing and saving, while the inputs show the untrimmed draft. Trimming the
  // draft itself would swallow the space typed between two names.
  const trimmed = { ...config, serverUrl: config.serverUrl.trim(), userName: config.userName.trim() };

  // Clears the message as well, since it spoke of the former entries.
  function change(part: Partial<LibraryConfig>) {
    setConfig((now) => ({ ...now, ...part }));
    setState(null);
    changes.current++;
  }

  /** Runs what takes its time, unless the entries can't be right. */
  async function run(work: () => Promise<State>) {
    // Checked before the buttons are blocked, so wrong entries are answered at once and without
    // any request.
    const wrong = whatIsWrong(trimmed, text);
    if (wrong) return setState({ tone: 'bad', message: wrong });
    setBusy(true);
    // If a test begins at 3 changes and the user types one more letter, the count is 4 when the
    // answer comes, and the answer is dropped. The buttons are released either way.
    const begin = changes.current;
    // A rejection becomes a message, so the line that ends the busy state is always reached once
    // the work settles.
    const next = await work().catch((error): State => ({ tone: 'bad', message: errText(error) }));
    setBusy(false);
    if (changes.current === begin) setState(next);
  }

  const test = () =>
    run(async () => {
      // Set directly and not through change, so it does not count as a change and the result can
      // replace it.
      setState({ tone: 'info', message: text.testing });
      const message = await testConnection(trimmed);
      return message === null ? { tone: 'ok', message: text.works } : { tone: 'bad', message };
    });

  const save = () =>
    run(async () => {
      // The order matters: the provider is reset only after the new configuration is stored, and
      // the library opens after both. If saving fails, none of the following steps runs and the
      // dialog stays open with the error.
      await saveConfig(trimmed);
      resetProvider();
      close();
      if (mode !== 'none') useStore.getState().setLibraryOpen(true);
      return null;
    });

  return (
    <Dialog
      open
      width={520}
      title={text.title}
      closeLabel={text.close}
      onClose={close}
      footer={
        <>
          <Button onClick={close}>{text.cancel}</Button>
          <Button kind="primary" disabled={isBusy} onClick={save}>
            {text.save}
          </Button>
        </>
      }
    >
      <div className={styles.form}>
        <p>{text.intro}</p>
        <Field label={text.mode}>
          <Segmented
            full
            value={mode}
            options={[
              { value: 'none', label: text.off },
              { value: 'folder', label: text.folder },
              { value: 'pocketbase', label: text.server },
            ]}
            onChange={(mode) => change({ mode })}
          />
        </Field>
        {mode === 'folder' && <FolderFields config={config} text={text} onChange={change} />}
        {mode === 'pocketbase' && (
          <>
            <Field label={text.address}>
              <Input
                value={config.serverUrl}
                placeholder={DEFAULT_SERVER_URL}
                onChange={({ target }) => change({ serverUrl: target.value })}
              />
            </Field>
            <p className={styles.note}>{text.serverNote}</p>
          </>
        )}
        {mode !== 'none' && (
          <Button className={styles.test} disabled={isBusy} onClick={test}>
            {text.test}
          </Button>
        )}
        <div role="status" className={styles.state}>
          {state && <Note tone={state.tone}>{state.message}</Note>}
        </div>
      </div>
    </Dialog>
  );
}

interface FolderFieldsProps {
  config: LibraryConfig;
  text: Texts;
  onChange(part: Partial<LibraryConfig>): void;
}

function FolderFields({ config, text, onChange }: FolderFieldsProps) {
  async function browse() {
    const folderPath = await api.library.pickFolder();
    // Without a chosen path the former folder stays. The input is read-only, so this is how a path
    // gets into the draft.
    if (folderPath) onChange({ folderPath });
  }
  return (
    <>
      <div className={styles.folder}>
        <Field label={text.folder}>
          <Input readOnly value={config.folderPath} title={config.folderPath} placeholder={text.folderExample} />
        </Field>
        <Button icon={FolderOpen} onClick={browse}>
          {text.browse}
        </Button>
      </div>
      <Field label={text.name}>
        <Input
          value={config.userName}
          maxLength={200}
          placeholder={text.namePlaceholder}
          onChange={({ target }) => onChange({ userName: target.value })}
        />
      </Field>
      <p className={styles.note}>{text.folderNote}</p>
    </>
  );
}

/**
 * Gives the message for entries that cannot work, or null. With the mode 'none' nothing is
 * checked, and what was entered for the other mode does not matter.
 */
function whatIsWrong({ mode, folderPath, serverUrl }: LibraryConfig, text: Texts): string | null {
  if (mode === 'folder' && folderPath === '') return text.pickFirst;
  // The address needs http or https, in upper or lower case, and at least one character after the
  // slashes; a bare host name or the scheme alone is refused.
  return mode === 'pocketbase' && !/^https?:\/\/./i.test(serverUrl) ? text.badAddress : null;
}
