/*
 * Lists the drawings that a search has found, and adds a search field when the query is not typed
 * in the message itself. It keeps no state of its own: the Composer owns query and search, and
 * gets typing, keys and clicks back through the callbacks. The focus stays in a text field while
 * the marked drawing is announced by its id.
 */
import { Search } from 'lucide-react';
import type { KeyboardEvent } from 'react';
import { formatRef } from '#ui/drawing/drawingRef.ts';
import { entered, Input } from '#ui/kit/entry/Input.tsx';
import { comeIntoSight } from '#ui/page/comeIntoSight.ts';
import { useTexts } from '#ui/text/texts.ts';
import type { DrawingMeta } from '../provider/records.ts';
import styles from './Composer.module.css';
import { COMPOSER } from './texts.ts';
import type { useDrawingSearch } from './useDrawingSearch.ts';

/**
 * The Composer's text area names the marked option by this id, too, so both must build it here.
 * List "r1" and drawing "7" give "r17".
 */
export const optionId = (list: string, { id }: DrawingMeta): string => `${list}${id}`;

interface DrawingPickerProps {
  id: string;
  /**
   * `marked` has to be the very object from `found`, as the two are compared by identity. While
   * `found` is undefined the list counts as loading; an empty one means no match.
   */
  search: ReturnType<typeof useDrawingSearch>;
  /** The text in its own field; absent while the message itself is searched by. */
  query: string | undefined;
  onQuery(query: string): void;
  /**
   * Hears only the keys of the picker's own field; during a mention they go to the message's text
   * area instead.
   */
  onKeyDown(event: KeyboardEvent): void;
  /**
   * Called on a click. A choice by key takes the way through `onKeyDown`, and the Composer ends
   * both in the same function.
   */
  onPick(drawing: DrawingMeta): void;
}

/** The drawings that a message may tag. */
export function DrawingPicker({
  id,
  search: { found, marked },
  query,
  onQuery,
  onKeyDown,
  onPick,
}: DrawingPickerProps) {
  const text = useTexts(COMPOSER);
  return (
    <div className={styles.picker}>
      {query !== undefined && (
        <Input
          ref={entered}
          type="search"
          size={28}
          icon={Search}
          aria-label={text.searchDrawings}
          placeholder={text.searchDrawings}
          value={query}
          role="combobox"
          aria-expanded
          aria-controls={id}
          aria-activedescendant={marked && optionId(id, marked)}
          onChange={({ target }) => onQuery(target.value)}
          onKeyDown={onKeyDown}
        />
      )}
      <div id={id} role="listbox" aria-label={text.searchDrawings} className={styles.found}>
        {found?.map((drawing) => (
          <button
            key={drawing.id}
            ref={drawing === marked ? comeIntoSight : undefined}
            id={optionId(id, drawing)}
            type="button"
            role="option"
            tabIndex={-1}
            aria-selected={drawing === marked}
            onMouseDown={(event) => event.preventDefault()} // the text keeps the focus
            onClick={() => onPick(drawing)}
          >
            <b>{drawing.title || '—'}</b>
            <span>
              {formatRef(drawing.id)} {drawing.ownerName}
            </span>
          </button>
        ))}
      </div>
      {!found?.length && <p role="status">{found ? text.noDrawings : text.loading}</p>}
    </div>
  );
}
