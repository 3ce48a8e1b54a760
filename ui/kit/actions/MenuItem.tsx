import { Menu as Base } from '@base-ui/react/menu';
import { Check, ChevronRight, type LucideIcon } from 'lucide-react';
import type { ReactNode, UIEvent } from 'react';
import { MenuSheet } from './Menu.tsx';
import styles from './MenuItem.module.css';
import popup from './popup.module.css';

interface MenuItemProps {
  icon?: LucideIcon;
  /** The shortcut that does the same. */
  keys?: string;
  danger?: boolean;
  /** Given at all, the item keeps a state: on or off. */
  checked?: boolean;
  disabled?: boolean;
  /** Why it can't be chosen now. Given, the item is disabled and tells it. */
  reason?: string;
  title?: string;
  children: ReactNode;
  onPick(): void;
}

export function MenuItem({
  icon: Icon,
  keys,
  danger,
  checked,
  disabled = false,
  reason,
  title,
  children,
  onPick,
}: MenuItemProps) {
  const own = {
    disabled: disabled || Boolean(reason),
    title: reason || title,
    'aria-description': reason || undefined,
    'data-danger': danger || undefined,
    className: [popup.row, styles.item].join(' '),
    onClick: onPick,
    children: (
      <>
        {checked !== undefined && (
          <span className={styles.sign}>{checked && <Check size={16} strokeWidth={1.75} aria-hidden />}</span>
        )}
        {Icon && <Icon size={16} strokeWidth={1.75} aria-hidden />}
        <span className={styles.text}>{children}</span>
        {keys && <kbd className={styles.keys}>{keys}</kbd>}
      </>
    ),
  };
  return checked === undefined ? <Base.Item {...own} /> : <Base.CheckboxItem closeOnClick checked={checked} {...own} />;
}

export function MenuSeparator() {
  return <Base.Separator className={styles.separator} />;
}

/** Says in bold what the items below are about. */
export function MenuHeading({ children }: { children: ReactNode }) {
  return (
    <div role="presentation" className={styles.heading}>
      {children}
    </div>
  );
}

interface SubMenuProps {
  label: string;
  icon?: LucideIcon;
  children: ReactNode;
  /** Lets a menu grow as somebody scrolls to its end. */
  onScroll?(event: UIEvent): void;
}

/** An item that opens a further menu beside it. */
export function SubMenu({ label, icon: Icon, children, onScroll }: SubMenuProps) {
  return (
    <Base.SubmenuRoot>
      <Base.SubmenuTrigger className={[popup.row, styles.item].join(' ')}>
        {Icon && <Icon size={16} strokeWidth={1.75} aria-hidden />}
        <span className={styles.text}>{label}</span>
        <ChevronRight size={14} strokeWidth={1.75} aria-hidden />
      </Base.SubmenuTrigger>
      <Base.Portal>
        <Base.Positioner alignOffset={-4} className={popup.float}>
          <MenuSheet onScroll={onScroll}>{children}</MenuSheet>
        </Base.Positioner>
      </Base.Portal>
    </Base.SubmenuRoot>
  );
}
