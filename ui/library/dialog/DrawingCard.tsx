/*
 * Draws one drawing of the library as a tile: identity strip, preview, title line with menu, tags,
 * owner and age. It holds no state and changes nothing itself; what the user does goes out through
 * the acts object, nearly always with the whole meta, and comes back as new props. The tile opens
 * on a double click or Enter, but it also contains buttons, so both handlers first check that the
 * event belongs to the tile and not to one of them.
 */
import { Clock, CopyPlus, Ellipsis, FolderOpen, MessageSquare, Star, Trash2 } from 'lucide-react';
import type { KeyboardEvent, MouseEvent } from 'react';
import { Btn } from '#ui/kit/actions/Btn.tsx';
import { Menu } from '#ui/kit/actions/Menu.tsx';
import { MenuItem, MenuSeparator } from '#ui/kit/actions/MenuItem.tsx';
import { Chip } from '#ui/kit/states/Chip.tsx';
import { comeIntoSight } from '#ui/page/comeIntoSight.ts';
import { TILE } from '#ui/page/tileFocus.ts';
import { useTexts } from '#ui/text/texts.ts';
import { IdBadge } from '../comments/IdBadge.tsx';
import { relativeTimeShort } from '../comments/relativeTime.ts';
import type { LibraryProvider } from '../provider/provider.ts';
import type { DrawingMeta } from '../provider/records.ts';
import { STRINGS } from '../texts/strings.ts';
import { CardThumb } from './CardThumb.tsx';
import styles from './DrawingCard.module.css';

/** More are only counted. */
const TAGS = 4;

/**
 * What a card can ask for. The list builds one such object and hands it to its cards, which is why
 * the acts take the drawing as an argument instead of being bound to one.
 */
export interface CardActs {
  open(meta: DrawingMeta): void;
  star(meta: DrawingMeta): void;
  duplicate(meta: DrawingMeta): void;
  revisions(meta: DrawingMeta): void;
  /** Absent where the library has no comments. */
  comments?(meta: DrawingMeta): void;
  remove(meta: DrawingMeta): void;
  /**
   * Shows a short message; here it is passed on to the id badge and not called by the card itself.
   */
  notify(text: string, error?: boolean): void;
}

interface DrawingCardProps {
  provider: LibraryProvider;
  meta: DrawingMeta;
  /** Its whole id is what is searched for. */
  isExact: boolean;
  /**
   * Left out while the count is not known. It then falls back to 0, which hides the badge but
   * leaves the menu entry.
   */
  comments?: number;
  /**
   * Decides whether the menu ends with the separator and the remove entry; the card does not work
   * out the right itself.
   */
  mayRemove: boolean;
  acts: CardActs;
}

export function DrawingCard({ provider, meta, isExact, comments = 0, mayRemove, acts }: DrawingCardProps) {
  const text = useTexts(STRINGS);
  const { id, tags, standard, favorite = false } = meta;
  // The fallback also covers an empty title, not just a missing one, because || is used and not
  // ??. The same holds for the owner below.
  const title = meta.title || text.untitled;
  const owner = meta.ownerName || text.unknownOwner;
  // Shared by the badge and the menu entry. With 3 comments both speak the text with the number;
  // with 0 there is no badge and the menu entry has the plain text.
  const commentsLabel = comments > 0 ? text.comments.menuCount({ n: comments }) : text.comments.menu;

  // True if the nearest button or focusable element around the target is the tile itself. A double
  // click on the title climbs to the tile, which has a tabIndex, and opens the drawing; one on the
  // star stops at that button and does not. Without it, Enter on the focused menu button would
  // open the drawing as well. The instanceof check is there because an EventTarget need not have
  // closest.
  const isOfCard = ({ target, currentTarget }: MouseEvent | KeyboardEvent) =>
    target instanceof Element && target.closest('button, [tabindex]') === currentTarget;
  return (
    // biome-ignore lint/a11y/useSemanticElements: it is one thing to open, with buttons of its own
    <div
      {...TILE}
      ref={isExact ? comeIntoSight : undefined}
      role="group"
      tabIndex={-1}
      aria-label={`${title} #${id}`}
      aria-current={isExact || undefined}
      className={styles.card}
      onDoubleClick={(event) => isOfCard(event) && acts.open(meta)}
      onKeyDown={(event) => event.key === 'Enter' && isOfCard(event) && acts.open(meta)}
    >
      <div className={styles.strip}>
        {standard && <Chip>{standard}</Chip>}
        <IdBadge id={id} notify={acts.notify} />
        <Btn
          icon={Star}
          size={24}
          label={favorite ? text.unfavorite : text.favorite}
          aria-pressed={favorite}
          tabIndex={-1}
          className={styles.star}
          onClick={() => acts.star(meta)}
        />
      </div>
      <CardThumb provider={provider} meta={meta} />
      <div className={styles.line}>
        <span title={title} className={styles.title}>
          {title}
        </span>
        {acts.comments && comments > 0 && (
          <button
            type="button"
            tabIndex={-1}
            title={text.comments.badge({ n: comments })}
            aria-label={commentsLabel}
            className={styles.comments}
            onClick={() => acts.comments?.(meta)}
          >
            <MessageSquare size={13} strokeWidth={1.75} aria-hidden /> {comments}
          </button>
        )}
        <Menu align="end" trigger={<Btn icon={Ellipsis} size={24} label={`${text.menu}: ${title}`} tabIndex={-1} />}>
          <MenuItem icon={FolderOpen} onPick={() => acts.open(meta)}>
            {text.open}
          </MenuItem>
          <MenuItem icon={CopyPlus} onPick={() => acts.duplicate(meta)}>
            {text.duplicate}
          </MenuItem>
          <MenuItem icon={Clock} onPick={() => acts.revisions(meta)}>
            {text.revisions}
          </MenuItem>
          {acts.comments && (
            <MenuItem icon={MessageSquare} onPick={() => acts.comments?.(meta)}>
              {commentsLabel}
            </MenuItem>
          )}
          {mayRemove && (
            <>
              <MenuSeparator />
              <MenuItem icon={Trash2} danger onPick={() => acts.remove(meta)}>
                {text.remove}
              </MenuItem>
            </>
          )}
        </Menu>
      </div>
      <div className={styles.tags}>
        {tags.slice(0, TAGS).map((tag) => (
          <span key={tag} title={tag} className={styles.tag}>
            {tag}
          </span>
        ))}
        {tags.length > TAGS && <span className={styles.more}>+{tags.length - TAGS}</span>}
      </div>
      <div className={styles.foot}>
        <span title={owner} className={styles.owner}>
          {owner}
        </span>
        <span className={styles.time}>· {relativeTimeShort(meta.updatedAt, text)}</span>
      </div>
    </div>
  );
}
