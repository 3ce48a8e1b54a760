// What the rows of objects and of groups have in common.
import { GripVertical, Lock, LockOpen, MoveHorizontal } from 'lucide-react';
import type { MouseEvent, ReactNode } from 'react';
import type { DrawingObject, Part } from '#model/drawing/objects.ts';
import { oncePerRecord } from '#model/perRecord.ts';
import { TableCheck } from '#ui/kit/tables/TableCheck.tsx';
import { Preview } from '../../canvas/tiles/Preview.tsx';
import styles from './LayerRow.module.css';
import { toggleLock, toggleVisible } from './layerEdits.ts';
import { type LayerCell, VIEW_COLUMNS } from './layerRows.ts';

export interface RowState {
  index: number;
  /** In px, from the top of the list. */
  top: number;
  isSelected: boolean;
  /** Another row is dragged over it. */
  isOver: boolean;
  /** The cell that the keyboard is at, if it is in this row, and the id of that cell. */
  at: LayerCell | undefined;
  atId: string;
}

interface LayerRowProps extends RowState {
  level: 1 | 2;
  isOpen?: boolean;
  /** What the lock and the ticks stand for. */
  objects: readonly DrawingObject[];
  /** None: the sign of dimensions and annotations. */
  picture: Part | undefined;
  kind: string;
  lockLabel: string;
  /** Opens and closes the row. */
  fold?: ReactNode;
  name: ReactNode;
  /** The cells between the name and the lock. */
  children?: ReactNode;
}

export function LayerRow(props: LayerRowProps) {
  const { level, isOpen, objects, picture, kind, lockLabel, fold, name, children, ...state } = props;
  const isLocked = objects.every(({ locked }) => locked);
  const Padlock = isLocked ? Lock : LockOpen;
  return (
    <tr
      draggable
      aria-rowindex={state.index + 1}
      aria-level={level}
      aria-expanded={isOpen}
      aria-selected={state.isSelected}
      data-over={state.isOver || undefined}
      className={styles.row}
      style={{ top: state.top }}
    >
      <Cell cell="name" {...state}>
        <GripVertical size={12} strokeWidth={1.75} aria-hidden className={styles.grip} />
        {fold}
        <span className={styles.picture}>
          {picture ? (
            <Preview objects={wholePart(picture)} size={34} height={28} />
          ) : (
            <MoveHorizontal size={22} strokeWidth={1.25} aria-hidden />
          )}
        </span>
        {name}
      </Cell>
      {children}
      <Cell cell="lock" {...state}>
        <button
          id={idAt('lock', state)}
          type="button"
          tabIndex={-1}
          title={lockLabel}
          aria-label={lockLabel}
          aria-pressed={isLocked}
          className={styles.button}
          onClick={() => toggleLock(objects)}
        >
          <Padlock size={14} strokeWidth={1.75} aria-hidden />
        </button>
      </Cell>
      {VIEW_COLUMNS.map(({ view, sign }) => {
        const shown = objects.filter(({ visible }) => visible[view]).length;
        const checked = shown === objects.length || (shown > 0 && 'mixed');
        return (
          <Cell key={view} cell={`${view}`} {...state} onPress={() => toggleVisible(objects, view)}>
            <TableCheck quiet id={idAt(`${view}`, state)} checked={checked} label={`${kind} ${sign}`} />
          </Cell>
        );
      })}
    </tr>
  );
}

/**
 * The id of a cell's control: a screen reader then tells what it is, and whether it is on. A cell without one bears the
 * id itself.
 */
export const idAt = (cell: LayerCell, { at, atId }: Pick<RowState, 'at' | 'atId'>): string | undefined =>
  cell === at ? atId : undefined;

interface CellProps extends Pick<RowState, 'at' | 'atId'> {
  cell: LayerCell;
  children: ReactNode;
  /** Beside what stands in the cell, too. */
  onPress?(): void;
}

export function Cell({ cell, at, atId, children, onPress }: CellProps) {
  const isAt = cell === at;
  const hasText = cell === 'name' || cell === 'mask';
  return (
    // biome-ignore lint/a11y/useKeyWithClickEvents: the list takes the keys
    <td
      id={isAt && hasText ? atId : undefined}
      data-at={isAt || undefined}
      data-cell={cell}
      className={styles.cell}
      onClick={
        onPress &&
        ((event) => {
          event.stopPropagation(); // the rest of the row selects
          onPress();
        })
      }
    >
      {children}
    </td>
  );
}

export function Label({ children }: { children: ReactNode }) {
  /** Tells the whole name where there is too little room for it. */
  const tellWhole = ({ currentTarget: label }: MouseEvent<HTMLElement>) => {
    label.title = label.scrollWidth > label.clientWidth ? (label.textContent ?? '') : '';
  };
  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: a screen reader reads all of it
    <span className={styles.label} onMouseEnter={tellWhole}>
      {children}
    </span>
  );
}

/** Whatever a view or a mask hides of it. Moving the part leaves its picture as it is. */
const wholePart = oncePerRecord(
  (part: Part): Part =>
    Object.freeze({ ...part, x: 0, y: 0, mask: undefined, visible: { 1: true, 2: true, '3d': true } }),
);
