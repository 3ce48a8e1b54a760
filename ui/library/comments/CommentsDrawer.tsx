/*
 * Shows the comments on one drawing in a drawer, with a form below them for writing another.
 * useComments holds the list and the reason why it may be hindered; its add is given to the form,
 * and its remove is reached through the button of a single comment. The text being written lives
 * outside these components, under a key made of user and drawing, so closing the drawer doesn't
 * lose it. Changes of the list come back as new props and scroll the end into view.
 */
import { CloudOff, MessageSquare, Trash2 } from 'lucide-react';
import { type KeyboardEvent, type Ref, useLayoutEffect, useRef, useState } from 'react';
import { Btn } from '#ui/kit/actions/Btn.tsx';
import { BusyButton } from '#ui/kit/actions/BusyButton.tsx';
import { Button } from '#ui/kit/actions/Button.tsx';
import { TextArea } from '#ui/kit/entry/TextArea.tsx';
import { Avatar } from '#ui/kit/states/Avatar.tsx';
import { Chip } from '#ui/kit/states/Chip.tsx';
import { Count } from '#ui/kit/states/Count.tsx';
import { Empty } from '#ui/kit/states/Empty.tsx';
import { Note } from '#ui/kit/states/Note.tsx';
import { Drawer } from '#ui/kit/surfaces/Drawer.tsx';
import { moment } from '#ui/text/clock.ts';
import { useLanguage } from '#ui/text/language.ts';
import { useTexts } from '#ui/text/texts.ts';
import type { CommentsRequest } from '../connection/libNotify.ts';
import type { LibraryProvider } from '../provider/provider.ts';
import type { LibraryComment, LibraryUser } from '../provider/records.ts';
import { STRINGS } from '../texts/strings.ts';
import styles from './CommentsDrawer.module.css';
import { IdBadge } from './IdBadge.tsx';
import { RefText } from './RefText.tsx';
import { relativeTimeShort } from './relativeTime.ts';
import { idOfDraft, useUnsent, withoutSent } from './unsent.ts';
import { useComments } from './useComments.ts';

/** Characters. */
const MAX_LEN = 2000;
/**
 * Keys of the grey rows that stand in for comments during a first loading; their number is the
 * number of rows.
 */
const PLACEHOLDERS = ['a', 'b', 'c'];
/**
 * One constant object, because useUnsent returns it as the draft as long as nothing is stored
 * under the key. The draft thus stays the same object from one render to the next.
 */
const NOTHING = { text: '' };

interface CommentsDrawerProps {
  provider: LibraryProvider;
  user: LibraryUser | null;
  drawing: CommentsRequest;
  /** How many comments the drawing has now. */
  onCount(drawingId: string, count: number): void;
  /**
   * Gets the errors that the drawer doesn't show itself: unexpected ones from loading and adding,
   * and whatever goes wrong in deleting.
   */
  onError(error: unknown): void;
  /** Opens a drawing that a comment names. */
  onOpenRef(id: string): void;
  notify(text: string, error?: boolean): void;
  onClose(): void;
}

/** What people say about one drawing, the oldest first. */
export function CommentsDrawer({
  provider,
  user,
  drawing,
  notify,
  onOpenRef,
  onClose,
  ...events
}: CommentsDrawerProps) {
  const text = useTexts(STRINGS);
  // ownerId is compared with the author of each comment. An empty authorId is ruled out first, or
  // else a comment without an author would be marked as the owner's when ownerId is empty too.
  const { id, title, ownerId } = drawing;
  // What is left of the props, onCount and onError, goes to the hook as events.
  const { comments, loading, hindrance, load, add, remove } = useComments(provider, id, events);
  const field = useRef<HTMLTextAreaElement>(null);
  // Stands on the element around both list and form, so aligning its lower edge brings the last
  // comment and the field into view together.
  const end = useRef<HTMLDivElement>(null);
  // biome-ignore lint/correctness/useExhaustiveDependencies(comments): the last one comes into view
  useLayoutEffect(() => void end.current?.scrollIntoView({ block: 'end' }), [comments]);

  async function removeOne(comment: LibraryComment) {
    // On a failure remove has already told onError, and the comment is still listed, so there is
    // nothing to announce.
    if (!(await remove(comment.id))) return;
    notify(text.comments.removed);
    field.current?.focus(); // the button that had it is gone
  }
  // The list has separate looks for null (placeholders while loading) and for empty (a hint,
  // unless something hinders). A hindrance doesn't hide comments that were loaded before; its note
  // stands beneath them. Only 'unavailable' or a missing user disables the form: while offline,
  // sending may still be tried. A comment can be deleted by its author and by an admin.
  return (
    <Drawer
      open
      initialFocus={field}
      title={text.comments.title}
      note={
        <>
          {comments && comments.length > 0 && <Count>{comments.length}</Count>}
          <span title={title} className={styles.title}>
            {title || text.untitled}
          </span>
          <IdBadge id={id} notify={notify} />
        </>
      }
      closeLabel={text.comments.closeDrawer}
      className={styles.drawer}
      onClose={onClose}
    >
      <div ref={end} className={styles.content}>
        {comments?.length === 0 && !hindrance && (
          <Empty icon={MessageSquare} text={text.comments.empty} className={styles.empty} />
        )}
        <ul aria-live="polite" aria-busy={loading} className={styles.list}>
          {!comments && loading && PLACEHOLDERS.map((key) => <li key={key} className={styles.placeholder} />)}
          {comments?.map((comment) => (
            <Comment
              key={comment.id}
              comment={comment}
              isOwn={comment.authorId === user?.id}
              isOwner={comment.authorId !== '' && comment.authorId === ownerId}
              onOpenRef={onOpenRef}
              onRemove={
                user && (comment.authorId === user.id || user.role === 'admin') ? () => removeOne(comment) : undefined
              }
            />
          ))}
        </ul>
        <div className={styles.foot}>
          {hindrance && (
            <Note
              role="status"
              tone="wait"
              icon={hindrance === 'offline' ? CloudOff : undefined}
              action={
                hindrance === 'offline' && (
                  <Button size={24} busy={loading} onClick={load}>
                    {text.retry}
                  </Button>
                )
              }
            >
              {text.comments[hindrance]}
            </Note>
          )}
          <CommentForm
            ref={field}
            place={`${user?.id}/${id}`}
            disabled={user === null || hindrance === 'unavailable'}
            onSend={add}
          />
        </div>
      </div>
    </Drawer>
  );
}

interface CommentProps {
  comment: LibraryComment;
  isOwn: boolean;
  /** Whether the comment is by the owner of the drawing. */
  isOwner: boolean;
  onOpenRef(id: string): void;
  /** Absent for who may not. */
  onRemove?(): void;
}

/**
 * One row of the list. data-own is undefined rather than false for the comments of others, since
 * React would write false out as an attribute value and a style that asks for the attribute would
 * match every row.
 */
function Comment({ comment, isOwn, isOwner, onOpenRef, onRemove }: CommentProps) {
  const text = useTexts(STRINGS);
  // The default covers a missing name, so Avatar gets a string; the empty string then falls
  // through to the text for an unknown owner.
  const { authorName = '', createdAt } = comment;
  // useLanguage is a hook called inside this markup, so no early return may be put before it.
  return (
    <li data-own={isOwn || undefined} className={styles.comment}>
      <Avatar name={authorName} letters={1} />
      <div className={styles.head}>
        <b className={styles.author}>{isOwn ? text.comments.you : authorName || text.unknownOwner}</b>
        {isOwner && <Chip>{text.owner}</Chip>}
        <time dateTime={createdAt} title={moment(createdAt, useLanguage())} className={styles.time}>
          {relativeTimeShort(createdAt, text)}
        </time>
        {onRemove && <Btn icon={Trash2} size={24} label={text.comments.remove} onClick={onRemove} />}
      </div>
      <RefText text={comment.text} onOpenRef={onOpenRef} />
    </li>
  );
}

interface CommentFormProps {
  /**
   * Belongs to the drawer, which focuses the field on opening and after a deletion.
   */
  ref: Ref<HTMLTextAreaElement>;
  /** Whose it is and where it goes. */
  place: string;
  /** Nothing can be written now. What is written already can still be copied. */
  disabled: boolean;
  /** Answers whether it has arrived. */
  onSend(text: string, newId: string): Promise<boolean>;
}

function CommentForm({ ref, place, disabled, onSend }: CommentFormProps) {
  const text = useTexts(STRINGS).comments;
  // The prefix keeps these drafts apart from others in the same store.
  const [draft, setDraft] = useUnsent(`comment/${place}`, NOTHING);
  const [sending, setSending] = useState(false);
  const isBlank = draft.text.trim() === '';

  async function send() {
    // The button is disabled in these cases, but the keyboard shortcut calls send directly, so
    // they are checked again here. This also stops a second sending while the first is under way.
    if (isBlank || sending || disabled) return;
    setSending(true);
    // The id hangs on the draft object, so trying again with an unchanged draft sends the same id.
    // The field stays usable while waiting; therefore only the sent part is taken away afterwards.
    // If "Check bolt" was sent and the field now holds "Check bolt and nut", "and nut" remains. On
    // failure the draft is left as it is.
    if (await onSend(draft.text.trim(), idOfDraft(draft)))
      setDraft((now) => ({ text: withoutSent(now.text, draft.text) }));
    // Reached after a failure too, because add answers false for it instead of throwing.
    setSending(false);
  }
  function sendByKey(event: KeyboardEvent) {
    // Enter alone makes a new line; with Ctrl or the Command key it sends.
    if (event.key !== 'Enter' || !(event.ctrlKey || event.metaKey)) return;
    event.preventDefault();
    void send();
  }
  // The hint gives way to a counter in the last 200 characters: at 1800 it is still the hint, at
  // 1801 it reads "1801 / 2000".
  return (
    <form
      className={styles.form}
      onSubmit={(event) => {
        // Without this the browser would submit the form itself and load the page anew.
        event.preventDefault();
        void send();
      }}
    >
      <TextArea
        ref={ref}
        rows={2}
        maxLength={MAX_LEN}
        aria-label={text.placeholder}
        placeholder={text.placeholder}
        value={draft.text}
        disabled={disabled && isBlank}
        onChange={({ target }) => setDraft(() => ({ text: target.value }))}
        onKeyDown={sendByKey}
      />
      <span className={styles.hint}>
        {draft.text.length > MAX_LEN - 200 ? `${draft.text.length} / ${MAX_LEN}` : text.hint}
      </span>
      <BusyButton
        kind="primary"
        size={28}
        type="submit"
        busy={sending}
        disabled={disabled || isBlank}
        label={text.send}
        busyLabel={text.sending}
      />
    </form>
  );
}
