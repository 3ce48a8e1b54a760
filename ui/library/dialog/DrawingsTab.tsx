/*
 * Shows one tab of drawings as a grid of cards, with a tag filter above and a pager below. The
 * filter lives in the caller: tags and pages go up as update functions, come back as the wanted
 * prop, and the drawings hook turns them into a result. Copying and deleting run against the
 * provider and then have the screen reload, so the list is not edited by hand here. Comment counts
 * are fetched separately for the drawings on the page and also travel through the caller, which
 * merges them and hands them back.
 */
import { CircleAlert, FolderOpen, X } from 'lucide-react';
import { useEffect, useEffectEvent } from 'react';
import { Btn } from '#ui/kit/actions/Btn.tsx';
import { Button } from '#ui/kit/actions/Button.tsx';
import { Options } from '#ui/kit/entry/Options.tsx';
import { Empty } from '#ui/kit/states/Empty.tsx';
import { confirm } from '#ui/kit/surfaces/confirm.ts';
import { keepTileFocus } from '#ui/page/tileFocus.ts';
import { useTexts } from '#ui/text/texts.ts';
import type { CommentsRequest } from '../connection/libNotify.ts';
import type { DrawingMeta, DrawingPage } from '../provider/records.ts';
import { STRINGS } from '../texts/strings.ts';
import { type CardActs, DrawingCard } from './DrawingCard.tsx';
import styles from './LibraryDialog.module.css';
import type { LibraryScreen } from './libraryScreen.ts';
import { type DrawingsTabId, isFiltered, shownDrawings, useDrawings, type Wanted } from './useDrawings.ts';

export interface DrawingsTabProps {
  screen: LibraryScreen;
  tab: DrawingsTabId;
  wanted: Wanted;
  /** How many comments the drawings have, by their ids. */
  counts: ReadonlyMap<string, number>;
  /**
   * Takes an id and not a meta, so that the same function also serves callers that know no more
   * than the id.
   */
  openDrawing(id: string): Promise<void>;
  onWanted(change: (now: Wanted) => Wanted): void;
  onCounts(counts: ReadonlyMap<string, number>): void;
  onRevisions(drawing: DrawingMeta): void;
  onComments(drawing: CommentsRequest): void;
}

/**
 * Keys into the texts, one for each tab, for when nothing is found and no filter is set; with a
 * filter set, a common text is shown instead.
 */
const EMPTY = { mine: 'emptyMine', all: 'emptyAll', favorites: 'emptyFav' } as const;
/**
 * React keys of the empty tiles that stand in for the first result. Their number is that of the
 * tiles shown.
 */
const PLACEHOLDERS = ['a', 'b', 'c', 'd', 'e', 'f', 'g', 'h'];

export function DrawingsTab({ tab, wanted, counts, ...props }: DrawingsTabProps) {
  const text = useTexts(STRINGS);
  const { screen, openDrawing, onWanted, onRevisions, onComments } = props;
  const { provider, tags, mayManage } = screen;
  // Changes the page and leaves the other filters alone. The drawings hook gets it too, so a page
  // can also be set from there.
  const toPage = (page: number) => onWanted((now) => ({ ...now, page }));
  // The grid can show an earlier result while loading is true: it is then dimmed and not replaced
  // by placeholders, which appear only as long as there is no result at all.
  const { result, failure, loading, star } = useDrawings(screen, tab, wanted, toPage);
  useCommentCounts(screen, result, props.onCounts);

  /** Begins at once, also while another drawing is being copied or deleted. */
  const act = (job: Promise<unknown>, done: string) =>
    job.then(() => {
      // Reached only when the job has succeeded. The error handler is the second argument of then,
      // so it takes the failure of the job but not one thrown by these two calls.
      screen.say(done);
      screen.reload();
    }, screen.handleError);
  // Asks first, and does nothing unless the answer is yes. The question names the drawing, or
  // calls it untitled if its title is empty.
  async function remove({ id, title }: DrawingMeta) {
    const question = { title: text.deleteTitle, subject: title || text.untitled, text: text.deleteBody };
    if (!(await confirm({ ...question, ok: text.remove, cancel: text.cancel, danger: true }))) return;
    await act(provider.remove(id), text.deleted);
  }
  // One object for all cards. Where the provider cannot list comments, the comments entry is
  // undefined, and the cards then leave out both the badge and the menu entry.
  const acts: CardActs = {
    open: ({ id }) => openDrawing(id),
    star,
    duplicate: ({ id }) => act(provider.duplicate(id), text.duplicated),
    revisions: onRevisions,
    comments: provider.listComments && onComments,
    remove,
    notify: screen.say,
  };

  // Before the first result there are no items and exact is undefined, so no card is marked. The
  // card is later found by identity (meta === exact), which needs exact to be the very object from
  // items.
  const { items, exact } = result ? shownDrawings(result, wanted.query) : { items: [] };
  return (
    <div className={styles.shelf}>
      {tags.length > 0 && (
        <div className={styles.tags}>
          {wanted.tag !== null && (
            <Btn
              icon={X}
              size={24}
              label={text.clearTag}
              onClick={() => onWanted((now) => ({ ...now, tag: null, page: 1 }))}
            />
          )}
          <Options
            aria-label={text.tagsFilter}
            options={tags}
            value={wanted.tag ?? ''}
            onChange={(tag) => onWanted((now) => ({ ...now, tag: tag || null, page: 1 }))}
          />
        </div>
      )}
      <div aria-busy={loading} className={styles.content}>
        {!result && loading && (
          <div role="status" aria-label={text.loading} className={styles.grid}>
            {PLACEHOLDERS.map((key) => (
              <div key={key} className={styles.placeholder} />
            ))}
          </div>
        )}
        {items.length > 0 && (
          <div ref={keepTileFocus} data-dim={loading || undefined} className={styles.grid}>
            {items.map((meta) => (
              <DrawingCard
                key={meta.id}
                provider={provider}
                meta={meta}
                isExact={meta === exact}
                comments={counts.get(meta.id)}
                mayRemove={mayManage(meta.ownerId)}
                acts={acts}
              />
            ))}
          </div>
        )}
        {!result && !loading && <Empty icon={CircleAlert} text={failure} />}
        {result && items.length === 0 && (
          <Empty icon={FolderOpen} text={isFiltered(wanted) ? text.emptyFiltered : text[EMPTY[tab]]} />
        )}
      </div>
      {result && result.totalPages > 1 && (
        <Pager result={result} page={wanted.page} loading={loading} toPage={toPage} />
      )}
    </div>
  );
}

interface PagerProps {
  result: DrawingPage;
  /** The one that is asked for. */
  page: number;
  /**
   * Blocks both buttons, so that no second step is taken before the first has been answered.
   */
  loading: boolean;
  toPage(page: number): void;
}

/**
 * The buttons count from the page asked for, the text tells the page that has arrived. With page 2
 * of 3 asked for, back leads to 1 and next to 3; at page 3 next is disabled.
 */
function Pager({ result, page, loading, toPage }: PagerProps) {
  const text = useTexts(STRINGS);
  return (
    <div className={styles.pager}>
      <span className={styles.total}>{text.total({ n: result.totalItems })}</span>
      <Button size={28} disabled={loading || page <= 1} onClick={() => toPage(page - 1)}>
        {text.prev}
      </Button>
      <span aria-live="polite">{text.pageOf({ p: result.page, n: result.totalPages })}</span>
      <Button size={28} disabled={loading || page >= result.totalPages} onClick={() => toPage(page + 1)}>
        {text.next}
      </Button>
    </div>
  );
}

/** Asks once for each new page. */
function useCommentCounts(
  { provider }: LibraryScreen,
  result: DrawingPage | null,
  onCounts: DrawingsTabProps['onCounts'],
) {
  // Lets the effect call the newest callback without having it as a dependency; otherwise a
  // callback made anew by the caller would cause a new request at each render.
  const apply = useEffectEvent(onCounts);
  // Joined into one string so that the effect compares contents: a reload that brings the same ids
  // in the same order, such as "a1,b2", asks no second time. It is empty, and nothing is asked,
  // without a result, for an empty page and for one from the cache. Splitting it again relies on
  // ids without commas.
  const ids = result && !result.fromCache ? result.items.map(({ id }) => id).join() : '';
  useEffect(() => {
    if (!ids || !provider.commentCounts) return;
    let isOver = false;
    provider.commentCounts(ids.split(',')).then(
      (counts) => isOver || apply(counts),
      () => {}, // the cards show without
    );
    // Runs when the ids or the provider change and on unmount. A late answer for the former page
    // is then dropped.
    return () => {
      isOver = true;
    };
  }, [provider, ids]);
}
