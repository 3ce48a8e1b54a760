import { Separator } from '@base-ui/react/separator';
import { clsx } from 'clsx';
import { type ComponentProps, createContext, type MouseEvent, useContext } from 'react';
import styles from './Bar.module.css';
import { columnStop, rowStop } from './oneStop.ts';

/** How the bar lies in which a control stands. Whatever opens over the page sets it back to false for what it holds. */
export const InBar = createContext<'horizontal' | 'vertical' | false>(false);

interface BarProps extends Omit<ComponentProps<'div'>, 'ref'> {
  /** What the bar is for, as a screen reader says it. */
  label: string;
  orientation?: 'horizontal' | 'vertical';
}

/** A floating row of tools. Tab enters it once, the arrow keys move inside. */
export function Bar({ label, orientation = 'horizontal', className, children, ...rest }: BarProps) {
  return (
    <div
      ref={orientation === 'vertical' ? columnStop : rowStop}
      role="toolbar"
      aria-label={label}
      aria-orientation={orientation}
      className={clsx(styles.bar, className)}
      onMouseDown={leaveKeyboard}
      {...rest}
    >
      <InBar value={orientation}>{children}</InBar>
    </div>
  );
}

/** After a press on a tool the arrow keys belong to the page, as they did before it. */
export function leaveKeyboard(event: MouseEvent): void {
  if (!event.currentTarget.contains(event.target as Node)) return; // in a menu or popover that the bar has opened
  event.preventDefault();
  if (document.activeElement instanceof HTMLElement) document.activeElement.blur(); // a field takes its entry over
}

export function BarSeparator() {
  const across = useContext(InBar) === 'vertical' ? 'horizontal' : 'vertical';
  return <Separator orientation={across} className={styles.separator} />;
}

/** The room of a tool that may still come, so that the others stay where they are. */
export const BarPlace = () => <span className={styles.place} />;
