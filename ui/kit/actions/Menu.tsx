import { Menu as Base } from '@base-ui/react/menu';
import { clsx } from 'clsx';
import type { FocusEvent, ReactElement, ReactNode, UIEvent } from 'react';
import { InBar } from './Bar.tsx';
import { hearsFastKeys } from './fastKeys.ts';
import popup from './popup.module.css';

interface MenuProps {
  /** The button that opens the menu. */
  trigger: ReactElement;
  align?: 'start' | 'end';
  /** `MenuItem`s and what may stand between them. */
  children: ReactNode;
}

/** Actions behind a button. */
export function Menu({ trigger, align = 'start', children }: MenuProps) {
  return (
    <Base.Root modal={false}>
      <Base.Trigger render={trigger} />
      <Base.Portal>
        <Base.Backdrop className={popup.catcher} data-popover-keep />
        <Base.Positioner sideOffset={4} align={align} className={popup.float}>
          <MenuSheet>{children}</MenuSheet>
        </Base.Positioner>
      </Base.Portal>
    </Base.Root>
  );
}

interface ContextMenuProps {
  /** Where on the screen it opens, and what for. Given a height, it stands below or above that. Null: closed. */
  at: { x: number; y: number; height?: number } | null;
  /** Which of its sides stands there. */
  align?: 'start' | 'end';
  /** Selects the buttons that open it. A press on one is left to it, be it to close the menu or to move it. */
  openers?: string;
  /** What the menu is for, as a screen reader says it. */
  label: string;
  /** The keyboard begins on the first item, and not before it. */
  enter?: boolean;
  children: ReactNode;
  onClose(): void;
}

/** Beside the pointer a menu moves up as far as it needs to show all its items. */
const AT_POINT = {
  side: 'right',
  collisionAvoidance: { side: 'flip', align: 'shift', fallbackAxisSide: 'none' },
} as const;

/** Actions on the thing under the pointer. Whoever opens it stops the event, or the system's own menu comes too. */
export function ContextMenu({ at, align = 'start', openers, label, enter, children, onClose }: ContextMenuProps) {
  const anchor = at && { getBoundingClientRect: () => new DOMRect(at.x, at.y, 0, at.height) };
  const isOpener = ({ target }: Event) =>
    openers !== undefined && target instanceof Element && target.closest(openers) !== null;
  return (
    <Base.Root
      modal={false}
      open={at !== null}
      onOpenChange={(open, { event }) => open || isOpener(event) || onClose()}
    >
      <Base.Portal>
        {openers === undefined && (
          <Base.Backdrop
            className={popup.catcher}
            data-popover-keep
            onContextMenu={(event) => {
              event.preventDefault();
              onClose();
            }}
          />
        )}
        <Base.Positioner anchor={anchor} align={align} className={popup.float} {...(openers === undefined && AT_POINT)}>
          <MenuSheet full label={label} onFocus={enter ? enterFirst : undefined}>
            {children}
          </MenuSheet>
        </Base.Positioner>
      </Base.Portal>
    </Base.Root>
  );
}

/** The sheet gets the focus, and its first item takes it over. */
function enterFirst({ target, currentTarget, relatedTarget }: FocusEvent<HTMLElement>): void {
  const isEntered = target === currentTarget && !currentTarget.contains(relatedTarget);
  if (isEntered) currentTarget.querySelector<HTMLElement>('[role^=menuitem]:not([aria-disabled=true])')?.focus();
}

interface MenuSheetProps {
  label?: string;
  /** As high as the window lets it be. */
  full?: boolean;
  children: ReactNode;
  onFocus?(event: FocusEvent<HTMLElement>): void;
  onScroll?: ((event: UIEvent) => void) | undefined;
}

/** The sheet that the items of a menu stand on. */
export function MenuSheet({ label, full, children, ...rest }: MenuSheetProps) {
  return (
    <Base.Popup
      ref={hearsFastKeys}
      className={clsx(popup.popup, full && popup.full)}
      aria-label={label}
      data-popover-keep
      {...rest}
    >
      <InBar value={false}>{children}</InBar>
    </Base.Popup>
  );
}
