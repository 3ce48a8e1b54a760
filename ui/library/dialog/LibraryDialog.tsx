/*
 * Holds together the whole library window: sign-in or guest view, the tabs of drawings, the drawer
 * beside them and the form for saving. State that must outlast a change of tab or user (filter,
 * counts, open drawer, snapshot to be saved) lives here, and the parts get it as props with
 * callbacks. Opening anything takes one path: fetch the item, hand it to the editor, then close.
 * Saving takes a snapshot first, shows the form for it, and afterwards links the result to the
 * editor and reloads the list.
 */
import { LogOut, Upload } from 'lucide-react';
import { useRef, useState } from 'react';
import { ownMember } from '#model/read.ts';
import type { LibraryItem } from '#ui/drawing/files/openedDocument.ts';
import type { LibraryRef } from '#ui/drawing/state/library.ts';
import { Btn } from '#ui/kit/actions/Btn.tsx';
import { Button } from '#ui/kit/actions/Button.tsx';
import { Dialog } from '#ui/kit/surfaces/Dialog.tsx';
import { useTexts } from '#ui/text/texts.ts';
import { CommentsDrawer } from '../comments/CommentsDrawer.tsx';
import type { AuthMode, CommentsRequest } from '../connection/libNotify.ts';
import type { LibraryProvider } from '../provider/provider.ts';
import type { DrawingMeta, LibraryUser } from '../provider/records.ts';
import { STRINGS } from '../texts/strings.ts';
import { Browse, type BrowseTab } from './Browse.tsx';
import type { DrawingSnapshot, StoredSave } from './editorDrawing.ts';
import styles from './LibraryDialog.module.css';
import { useLibraryScreen } from './libraryScreen.ts';
import { NameBar, rememberName } from './NameBar.tsx';
import { RevisionsDrawer } from './RevisionsDrawer.tsx';
import { SaveForm } from './SaveForm.tsx';
import { SignIn } from './SignIn.tsx';
import { GuestTemplates } from './TemplatesTab.tsx';
import { EVERYTHING, type Wanted } from './useDrawings.ts';

/**
 * The props that begin with initial are read once, for the first state; a later change of them has
 * no effect.
 */
interface LibraryDialogProps {
  provider: LibraryProvider;
  /** The open drawing's place in the library. */
  current: LibraryRef | null;
  initialTab?: BrowseTab;
  /** A drawing whose comments are shown at once. */
  initialComments?: CommentsRequest | null;
  /** Which form a guest finds. */
  initialAuth?: AuthMode | null;
  /** Takes the open drawing to be saved. */
  snapshot(): Promise<DrawingSnapshot>;
  /**
   * Called after a save has gone through, before the form disappears and the list reloads.
   */
  onSaved(save: StoredSave): void;
  /** Done when it is open, or when the user has decided to keep the drawing that is. */
  onOpen(item: LibraryItem): Promise<void>;
  onClose(): void;
}

/** What lies beside the list: never both. */
type Beside = { revisions: DrawingMeta } | { comments: CommentsRequest } | null;

/** Where a team finds, opens and improves its drawings and templates. */
export function LibraryDialog({
  provider,
  current,
  initialTab = 'mine',
  initialComments = null,
  initialAuth = null,
  snapshot,
  onSaved,
  onOpen,
  onClose,
}: LibraryDialogProps) {
  const text = useTexts(STRINGS);
  // Shared by the parts of the dialog: the provider, the user, the busy state and the ways to
  // report something.
  const screen = useLibraryScreen(provider);
  const { user, busy, run } = screen;
  const [tab, setTab] = useState(initialTab);
  const [wanted, setWanted] = useState<Wanted>(EVERYTHING);
  // Null stays null through the &&, so without a request no drawer is open at first.
  const [beside, setBeside] = useState<Beside>(initialComments && { comments: initialComments });
  // Kept here and not in the tab, so that the counts survive a change of tab and the comments
  // drawer can correct them.
  const [counts, setCounts] = useState<ReadonlyMap<string, number>>(new Map());
  // The drawing as it was when the button was pressed. While it is set, the save form exists.
  const [saving, setSaving] = useState<DrawingSnapshot | null>(null);
  // Counts only while nobody is signed in where an account is needed: it then swaps the sign-in
  // form for the templates.
  const [isGuest, setGuest] = useState(false);
  const box = useRef<HTMLDivElement>(null);
  // Without it the focus would go back to the last form that was open in the dialog.
  const [focused] = useState(() => document.activeElement as HTMLElement | null);
  // Only this kind of provider demands an account. With others a null user may still browse, and
  // sees the name bar above the list. While it is true, saving is disabled and the list and the
  // comments are not shown.
  const isOut = provider.kind === 'pocketbase' && user === null;

  // The common path for drawings, revisions and templates. If the fetch fails, neither onOpen nor
  // onClose is reached and the dialog stays. It also closes when the user decides to keep the
  // present drawing, since onOpen resolves then too.
  const open = (fetch: () => Promise<LibraryItem>) =>
    run(async () => {
      const item = await fetch();
      if (!screen.isOpen()) return; // closed meanwhile: the user has thought better of it
      await onOpen(item);
      onClose();
    });
  const openDrawing = (id: string) => open(() => provider.get(id));
  // Merges into a new map, with the newer number winning: {a: 2} and {a: 3, b: 1} give {a: 3, b:
  // 1}. Counts of earlier pages are kept, and the new object is what makes React render again.
  const addCounts = (next: ReadonlyMap<string, number>) => setCounts((known) => new Map([...known, ...next]));

  // The snapshot is awaited before the form appears, so the form starts with its title and tags.
  const startSave = () => run(async () => setSaving(await snapshot()));
  function finishSave(save: StoredSave) {
    onSaved(save);
    setSaving(null);
    // The queued mark is optional; the comparison turns a missing one into false, so a save that
    // went straight through also ends the offline state.
    screen.setOffline(save.queued === true);
    screen.reload();
  }

  // Goes on after a failed logout and asks the provider who is signed in now, instead of assuming
  // nobody is. For a folder the remembered name is emptied as well; otherwise the next opening of
  // the library would sign in with it again.
  async function signOut() {
    await provider.logout().catch(screen.handleError);
    screen.setUser(provider.currentUser());
    if (provider.kind === 'folder') rememberName('');
  }

  return (
    <Dialog
      ref={box}
      initialFocus={isOut ? undefined : box}
      finalFocus={() => focused !== document.body && focused}
      open
      flush
      tall
      width={1100}
      title={text.title}
      closeLabel={text.close}
      aside={
        <div className={styles.head}>
          {user && <Account user={user} onSignOut={signOut} />}
          <Button kind="primary" icon={Upload} disabled={busy || isOut} onClick={startSave}>
            {text.save}
          </Button>
        </div>
      }
      onClose={onClose}
    >
      <div className={styles.body}>
        {isOut && isGuest && <GuestTemplates screen={screen} open={open} onSignIn={() => setGuest(false)} />}
        {isOut && !isGuest && <SignIn screen={screen} initialMode={initialAuth} onGuest={() => setGuest(true)} />}
        {!isOut && (
          <>
            {user === null && <NameBar screen={screen} />}
            <Browse
              key={user?.id}
              {...{ screen, tab, wanted, counts, snapshot, open, openDrawing }}
              onTab={(next) => {
                setTab(next);
                // Page 4 of one tab may not exist in the next. The search, the tag and the
                // standard are kept.
                setWanted((now) => ({ ...now, page: 1 }));
              }}
              onWanted={setWanted}
              onCounts={addCounts}
              onRevisions={(revisions) => setBeside({ revisions })}
              onComments={(comments) => setBeside({ comments })}
            />
          </>
        )}
      </div>
      {beside && 'revisions' in beside && (
        <RevisionsDrawer
          screen={screen}
          drawing={beside.revisions}
          onOpen={(id) =>
            open(async () => {
              // A revision comes with its own meta, and the title is taken from the drawing whose
              // list is open.
              const { vnl, meta } = await provider.getRevision(id);
              return { vnl, revision: meta, title: beside.revisions.title };
            })
          }
          onClose={() => setBeside(null)}
        />
      )}
      {beside && 'comments' in beside && !isOut && (
        <CommentsDrawer
          provider={provider}
          user={user}
          drawing={beside.comments}
          onCount={(id, count) => addCounts(new Map([[id, count]]))}
          onError={screen.handleError}
          onOpenRef={openDrawing}
          notify={screen.say}
          onClose={() => setBeside(null)}
        />
      )}
      {saving && (
        <SaveForm
          key={saving.revision}
          // Whoever has to sign in first finds the entries again.
          open={!isOut}
          screen={screen}
          snapshot={saving}
          current={current}
          onSaved={finishSave}
          onClose={() => setSaving(null)}
        />
      )}
    </Dialog>
  );
}

function Account({ user, onSignOut }: { user: LibraryUser; onSignOut(): void }) {
  const text = useTexts(STRINGS);
  // A role without a text of its own is shown as it is.
  const { name, role } = user;
  return (
    <div className={styles.account}>
      <span className={styles.name} title={name}>
        {name}
      </span>
      <span className={styles.hint}>{ownMember(text.roles, role) ?? role}</span>
      <Btn icon={LogOut} label={text.login.logout} onClick={onSignOut} />
    </div>
  );
}
