/*
 * Draws one chat message with its author, time, words, picture and drawings. It holds no state:
 * which drawing is being opened, and whether the message may be removed, come from the parent, and
 * each click goes back there with an id or a URL. `memo` compares the props one by one, so the
 * parent must pass the same message object and the same callbacks for a bubble to be skipped.
 */
import { FileText, Trash2 } from 'lucide-react';
import { memo } from 'react';
import { Btn } from '#ui/kit/actions/Btn.tsx';
import { Button } from '#ui/kit/actions/Button.tsx';
import { Avatar } from '#ui/kit/states/Avatar.tsx';
import { moment } from '#ui/text/clock.ts';
import { useLanguage } from '#ui/text/language.ts';
import { useTexts } from '#ui/text/texts.ts';
import { IdBadge } from '../comments/IdBadge.tsx';
import { RefText } from '../comments/RefText.tsx';
import type { ChatDrawingRef, ChatMessage } from '../provider/records.ts';
import styles from './Bubble.module.css';
import { CHAT } from './texts.ts';

interface BubbleProps {
  message: ChatMessage;
  /** How long ago it was written. */
  time: string;
  /**
   * An own message goes without avatar and author name, and carries data-own for the styles.
   */
  isOwn: boolean;
  mayRemove: boolean;
  /** The one of its drawings that is being opened. */
  opening: string | undefined;
  /**
   * Called both from a reference within the words and from the button of an attached drawing.
   */
  onOpenDrawing(id: string): void;
  onImage(url: string): void;
  onRemove(id: string): void;
}

/** One message. Only a message that changes is drawn anew, also among a thousand. */
export const Bubble = memo(function Bubble({ message, time, isOwn, mayRemove, opening, ...acts }: BubbleProps) {
  const text = useTexts(CHAT);
  const { id, authorName, text: words, imageUrl, drawings, created } = message;
  // `|| undefined` leaves the attribute out for false; React would otherwise write
  // data-own="false", which a selector for the bare attribute still matches.
  return (
    <li data-own={isOwn || undefined} className={styles.message}>
      {!isOwn && <Avatar name={authorName} letters={1} />}
      <div className={styles.column}>
        <div className={styles.head}>
          {!isOwn && <b className={styles.author}>{authorName}</b>}
          <time dateTime={created} title={moment(created, useLanguage())}>
            {time}
          </time>
          {mayRemove && <Btn icon={Trash2} size={24} label={text.del} onClick={() => acts.onRemove(id)} />}
        </div>
        <div className={styles.bubble}>
          {words && <RefText text={words} onOpenRef={acts.onOpenDrawing} />}
          {imageUrl && (
            <button type="button" className={styles.image} onClick={() => acts.onImage(imageUrl)}>
              <img src={imageUrl} alt={text.imageAlt} loading="lazy" draggable={false} />
            </button>
          )}
          {drawings.map((drawing) => (
            <DrawingTag
              key={drawing.id}
              drawing={drawing}
              isOpening={drawing.id === opening}
              onOpen={acts.onOpenDrawing}
            />
          ))}
        </div>
      </div>
    </li>
  );
});

interface DrawingTagProps {
  drawing: ChatDrawingRef;
  isOpening: boolean;
  onOpen(id: string): void;
}

/**
 * A drawing marked as missing keeps its title and id but says it is deleted and has no button.
 * While it is being opened the button is disabled, so a second click does not ask again.
 */
function DrawingTag({ drawing, isOpening, onOpen }: DrawingTagProps) {
  const text = useTexts(CHAT);
  // Without the mark a drawing counts as present. An empty title shows as a dash, and without an
  // owner name the line for it stays empty.
  const { id, title, ownerName, missing = false } = drawing;
  return (
    <div data-missing={missing || undefined} className={styles.drawing}>
      <FileText size={16} strokeWidth={1.75} aria-hidden />
      <div className={styles.about}>
        <b title={title}>{title || '—'}</b>
        <IdBadge id={id} />
        <span>{missing ? text.deleted : ownerName && text.by({ name: ownerName })}</span>
      </div>
      {!missing && (
        <Button size={24} disabled={isOpening} onClick={() => onOpen(id)}>
          {text.openDrawing}
        </Button>
      )}
    </div>
  );
}
