import { ArrowDown, CloudOff, MessagesSquare } from 'lucide-react';
import { type Ref, type RefObject, useEffect, useImperativeHandle, useRef, useState } from 'react';
import { useStore } from 'zustand';
import { Button } from '#ui/kit/actions/Button.tsx';
import { Empty } from '#ui/kit/states/Empty.tsx';
import { Note } from '#ui/kit/states/Note.tsx';
import { useTexts } from '#ui/text/texts.ts';
import type { ChatMessage, LibraryUser } from '../provider/records.ts';
import { Bubble } from './Bubble.tsx';
import type { ChatFeed } from './ChatFeed.ts';
import styles from './ChatWindow.module.css';
import { relativeTime } from './chatTime.ts';
import { ImageViewer } from './ImageViewer.tsx';
import { CHAT } from './texts.ts';

/** So near to its end (px) the list follows new messages. */
const NEAR_END = 40;
const MINUTE = 60_000;

interface MessageListProps {
  /** Its end is at 0, and what is above it has negative places: so it stays at the end by itself. */
  ref: Ref<HTMLDivElement>;
  feed: ChatFeed;
  user: LibraryUser;
  /** The drawing that is being opened. */
  opening: string | undefined;
  onError(error: unknown): void;
  onOpenDrawing(id: string): void;
  onRemove(id: string): void;
}

export function MessageList({ ref, feed, user, opening, onError, onOpenDrawing, onRemove }: MessageListProps) {
  const text = useTexts(CHAT);
  const { messages, hasOlder, isLoaded, isOffline } = useStore(feed.shown);
  const [image, setImage] = useState<string>();
  const [isAsking, setAsking] = useState(false);
  const list = useRef<HTMLDivElement>(null);
  useImperativeHandle(ref, () => list.current as HTMLDivElement);
  const { hasNews, onScroll, toEnd } = useNews(list, messages.at(-1)?.created ?? '');
  const now = useNow();

  async function older() {
    setAsking(true);
    await feed.older().catch(onError);
    setAsking(false);
  }
  return (
    <>
      {isOffline && (
        <Note role="status" tone="wait" icon={CloudOff} className={styles.offline}>
          {text.offline}
        </Note>
      )}
      <div className={styles.middle}>
        <div ref={list} className={styles.scroller} onScroll={onScroll}>
          <div role="log" aria-busy={!isLoaded} className={styles.log}>
            {hasOlder && (
              <div className={styles.older}>
                <Button size={24} kind="quiet" busy={isAsking} onClick={older}>
                  {text.older}
                </Button>
              </div>
            )}
            {groupsOf(messages).map((group, place, groups) => (
              <ul key={groups[place + 1]?.[0]?.id ?? 'last'} className={styles.group}>
                {group.map((message) => (
                  <Bubble
                    key={message.id}
                    message={message}
                    time={relativeTime(message.created, text, now)}
                    isOwn={message.authorId === user.id}
                    mayRemove={message.authorId === user.id || user.role === 'admin'}
                    opening={message.drawings.some(({ id }) => id === opening) ? opening : undefined}
                    {...{ onOpenDrawing, onRemove }}
                    onImage={setImage}
                  />
                ))}
              </ul>
            ))}
          </div>
        </div>
        {messages.length === 0 && !isOffline && (
          <Empty icon={MessagesSquare} text={isLoaded ? text.empty : text.loading} className={styles.empty} />
        )}
        {hasNews && (
          <Button size={28} icon={ArrowDown} className={styles.news} onClick={toEnd}>
            {text.newBelow}
          </Button>
        )}
      </div>
      <ImageViewer url={image} onClose={() => setImage(undefined)} />
    </>
  );
}

/**
 * Some thirty messages each. Where one begins depends on an id, which is drawn by lot: so older and newer messages leave
 * the groups between them as they are. The first one may still grow at its beginning, and is known by its end.
 */
function groupsOf(messages: readonly ChatMessage[]): ChatMessage[][] {
  const groups: ChatMessage[][] = [];
  for (const message of messages) {
    const last = groups.at(-1);
    if (last && !message.id.endsWith('0')) last.push(message);
    else groups.push([message]);
  }
  return groups;
}

/** Whether there are new messages below what the user is reading. `newest` is when the last one was written. */
function useNews(list: RefObject<HTMLDivElement | null>, newest: string) {
  const [hasNews, setNews] = useState(false);
  const last = useRef(newest);
  const place = () => list.current?.scrollTop ?? 0;
  useEffect(() => {
    if (newest <= last.current) return;
    last.current = newest;
    setNews((list.current?.scrollTop ?? 0) <= -NEAR_END);
  }, [list, newest]);
  return {
    hasNews,
    onScroll: () => hasNews && place() > -NEAR_END && setNews(false),
    toEnd: () => list.current?.scrollTo({ top: 0 }),
  };
}

/** In ms; goes on with every minute. */
function useNow(): number {
  const [now, setNow] = useState(Date.now);
  useEffect(() => {
    const timer = setInterval(() => setNow(Date.now()), MINUTE);
    return () => clearInterval(timer);
  }, []);
  return now;
}
