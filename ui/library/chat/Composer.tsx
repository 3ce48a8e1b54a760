/*
 * Lets a user write a message with text, one picture and tagged drawings, and hands it to
 * `onSend`. The draft lives in the store of unsent texts, while `picking` says whether a drawing
 * is being looked for and feeds its query to the search. Keys in the text go to the picker first,
 * and only those that it leaves can send the message. A choice made before the search has answered
 * waits in `due` and is carried out with the answer.
 */
import { AtSign, Camera, ImagePlus } from 'lucide-react';
import {
  type ChangeEvent,
  type ClipboardEvent,
  type KeyboardEvent,
  type RefObject,
  useEffect,
  useEffectEvent,
  useId,
  useState,
} from 'react';
import { flushSync } from 'react-dom';
import { showToast } from '#ui/feedback/toast.ts';
import { Btn } from '#ui/kit/actions/Btn.tsx';
import { Button } from '#ui/kit/actions/Button.tsx';
import { chooseFiles } from '#ui/kit/entry/files.ts';
import { TextArea } from '#ui/kit/entry/TextArea.tsx';
import { useTexts } from '#ui/text/texts.ts';
import { useUnsent, withoutSent } from '../comments/unsent.ts';
import { CHAT_DRAWINGS_MAX, CHAT_IMAGE_TYPES, CHAT_TEXT_MAX } from '../provider/chatInput.ts';
import type { LibraryProvider } from '../provider/provider.ts';
import type { DrawingMeta, LibraryUser } from '../provider/records.ts';
import { Attachments } from './Attachments.tsx';
import styles from './Composer.module.css';
import { activeMention, type ChatDraft, isSendable, NO_DRAFT, removeMention } from './chatDraft.ts';
import { isSound, pictureOfDrawing } from './chatImage.ts';
import { DrawingPicker, optionId } from './DrawingPicker.tsx';
import { COMPOSER } from './texts.ts';
import { useDrawingSearch } from './useDrawingSearch.ts';

interface ComposerProps {
  field: RefObject<HTMLTextAreaElement | null>;
  provider: LibraryProvider;
  user: LibraryUser;
  /** Answers whether the message has arrived. */
  onSend(draft: ChatDraft): Promise<boolean>;
}

/** How a drawing is looked for: by an "@" in the text, or in a field of its own. */
type Picking = { by: 'mention' | 'button'; query: string };
/** Enter or Tab was pressed before the drawings were found that it means. */
type Due = { picking: Picking; sends: boolean };

/** Where a message is written. What fails to be sent stays. */
export function Composer({ field, provider, user, onSend }: ComposerProps) {
  const text = useTexts(COMPOSER);
  // The user's id is part of the key, so users do not share a draft.
  const [draft, setDraft] = useUnsent(`chat/${user.id}`, NO_DRAFT);
  const [sending, setSending] = useState(false);
  const [picking, setPicking] = useState<Picking | null>(null);
  const search = useDrawingSearch(provider, picking?.query);
  const list = useId();
  const [due, setDue] = useState<Due>();
  const takeDue = useEffectEvent(() => {
    setDue(undefined);
    if (!due || due.picking !== picking) return; // typing went on
    if (search.marked) tag(search.marked);
    else if (due.sends) void send();
  });
  // Runs when the search becomes answered, not with each change of draft or picking. As an effect
  // event, `takeDue` still sees the latest values of both.
  useEffect(() => {
    if (search.isAnswered) takeDue();
  }, [search.isAnswered]);

  async function send() {
    // Enter comes here without passing the button, so a second press during sending has to be
    // stopped here.
    if (sending || !isSendable(draft)) return;
    setPicking(null);
    setSending(true);
    const hasArrived = await onSend(draft);
    setSending(false);
    if (!hasArrived) return;
    // The draft may have changed while the message was on its way, so only what was sent is taken
    // out. If drawing A was sent and B was tagged meanwhile, B stays; a picture chosen meanwhile
    // stays as well.
    setDraft((now) => ({
      text: withoutSent(now.text, draft.text),
      image: now.image === draft.image ? null : now.image,
      tags: now.tags.filter((tag) => !draft.tags.includes(tag)),
    }));
  }

  function tag({ id, title, ownerName }: DrawingMeta) {
    // Read before the update below, which changes the text and may move the caret.
    const caret = field.current?.selectionStart ?? draft.text.length;
    const cut = picking?.by === 'mention' ? removeMention(draft.text, caret) : { text: draft.text, caret };
    // A drawing that is already tagged is not added twice, and a full list takes no more. In both
    // cases the picker still closes and the typed mention is still cut out.
    const isTagged = draft.tags.some((tag) => tag.id === id);
    const isFull = !isTagged && draft.tags.length >= CHAT_DRAWINGS_MAX;
    if (isFull) showToast(text.maxTags, true);
    // The new text must be in the field before the caret is set. With a deferred update the range
    // would apply to the old text, and the later change of value could move the caret again.
    flushSync(() => {
      setPicking(null);
      setDraft((now) => ({
        ...now,
        text: cut.text,
        tags: isTagged || isFull ? now.tags : [...now.tags, { id, title, ownerName }],
      }));
    });
    field.current?.focus();
    field.current?.setSelectionRange(cut.caret, cut.caret);
  }

  /** Keys that choose among the drawings found. `takes` is whether the field is there for that alone. */
  function pickByKey(event: KeyboardEvent, takes: boolean): boolean {
    if (!picking) return false;
    const { key, shiftKey } = event;
    // In the picker's own field Tab is no choice and moves the focus as usual. With Shift held,
    // Enter remains a line break in the message.
    const isChoice = !shiftKey && (key === 'Enter' || (key === 'Tab' && !takes));
    // The order of these cases matters. Escape closes the picker from either field. While the
    // picker has its own field, the message keeps all other keys. With a mention, a choice made
    // too early is put off, but once the search has answered without a match the keys go back to
    // the text: Enter then sends a message whose "@" means no drawing.
    if (key === 'Escape') {
      setPicking(null);
      if (takes) field.current?.focus();
    } else if (!takes && picking.by === 'button') return false;
    else if (isChoice && !search.isAnswered) setDue({ picking, sends: !takes && key === 'Enter' });
    else if (!takes && !search.marked) return false;
    else if (key === 'ArrowDown' || key === 'ArrowUp') search.move(key === 'ArrowDown' ? 1 : -1);
    else if (!isChoice) return false;
    else if (search.marked) tag(search.marked);
    // Reached only when the key was used up here. That includes Enter in the picker's own field
    // with nothing marked, which does nothing.
    event.preventDefault();
    return true;
  }
  function onKey(event: KeyboardEvent) {
    // While an input method is composing, Enter confirms the characters and must not send the
    // message.
    if (event.nativeEvent.isComposing || pickByKey(event, false)) return;
    if (event.key !== 'Enter' || event.shiftKey) return;
    event.preventDefault();
    void send();
  }
  function onType({ target: { value, selectionStart } }: ChangeEvent<HTMLTextAreaElement>) {
    setDraft((now) => ({ ...now, text: value }));
    const query = activeMention(value, selectionStart);
    // Without a mention at the caret, only a picker that a mention opened is closed; one opened by
    // the button stays. A mention takes over from either.
    setPicking((now) => (query === undefined ? (now?.by === 'mention' ? null : now) : { by: 'mention', query }));
  }

  // Answers whether the picture was taken. Nothing chosen gives `false`, and a new picture
  // replaces the one before.
  const attach = (image: Blob | null | undefined) => {
    if (!image || !isSound(image)) return false;
    setDraft((now) => ({ ...now, image }));
    return true;
  };
  function onPaste(event: ClipboardEvent) {
    const image = [...event.clipboardData.files].find(({ type }) => type.startsWith('image/'));
    if (!image) return;
    // Only a paste with a picture is held back, even if `attach` then refuses it; plain text goes
    // into the field as usual.
    event.preventDefault();
    if (attach(image)) showToast(text.pasted);
  }

  return (
    <div className={styles.composer}>
      {picking && (
        <DrawingPicker
          id={list}
          search={search}
          query={picking.by === 'button' ? picking.query : undefined}
          onQuery={(query) => setPicking({ by: 'button', query })}
          onKeyDown={(event) => pickByKey(event, true)}
          onPick={tag}
        />
      )}
      <Attachments draft={draft} onChange={setDraft} />
      <TextArea
        ref={field}
        rows={2}
        maxLength={CHAT_TEXT_MAX}
        aria-label={text.placeholder}
        aria-controls={picking ? list : undefined}
        aria-activedescendant={picking?.by === 'mention' && search.marked ? optionId(list, search.marked) : undefined}
        placeholder={text.placeholder}
        value={draft.text}
        className={styles.field}
        onChange={onType}
        onKeyDown={onKey}
        onPaste={onPaste}
      />
      <div className={styles.tools}>
        <Btn
          icon={ImagePlus}
          size={28}
          label={text.attach}
          onClick={async () => attach((await chooseFiles(CHAT_IMAGE_TYPES.join()))[0])}
        />
        <Btn icon={Camera} size={28} label={text.screenshot} onClick={async () => attach(await pictureOfDrawing())} />
        <Btn
          icon={AtSign}
          size={28}
          label={text.tag}
          pressed={picking?.by === 'button'}
          onClick={() => setPicking((now) => (now?.by === 'button' ? null : { by: 'button', query: '' }))}
        />
        <Button kind="primary" size={28} busy={sending} disabled={!isSendable(draft)} onClick={send}>
          {text.send}
        </Button>
      </div>
    </div>
  );
}
