import { Tabs as Base } from '@base-ui/react/tabs';
import { clsx } from 'clsx';
import type { LucideIcon } from 'lucide-react';
import type { ReactNode } from 'react';
import styles from './Tabs.module.css';

interface Tab {
  value: string;
  label: string;
  icon?: LucideIcon;
  /** Stands after the label: a `Count`. */
  badge?: ReactNode;
}

interface TabsProps {
  tabs: readonly Tab[];
  value: string;
  /** Whether the tabs lie inside a page that has tabs itself. */
  inner?: boolean;
  /** What the tabs are of, as a screen reader says it. */
  label?: string;
  /** The arrow keys choose at once: for pages that cost nothing to show. */
  quick?: boolean;
  /** Many names take a second line in a narrow window. Without it they scroll. */
  wraps?: boolean;
  /** Stands at the right end of the strip. */
  aside?: ReactNode;
  className?: string;
  /** What the chosen tab shows. It takes the room that is left. */
  children: ReactNode;
  onChange(value: string): void;
}

/** Pages that take turns, under the strip of their names. */
export function Tabs({
  tabs,
  value: chosen,
  inner,
  label,
  quick,
  wraps,
  aside,
  className,
  children,
  onChange,
}: TabsProps) {
  return (
    <Base.Root
      value={chosen}
      data-inner={inner || undefined}
      data-wraps={wraps || undefined}
      className={clsx(styles.tabs, className)}
    >
      <div className={styles.strip}>
        <Base.List aria-label={label} className={styles.list}>
          {tabs.map(({ value, label, icon: Icon, badge }) => (
            <Base.Tab
              key={value}
              value={value}
              className={styles.tab}
              onClick={() => onChange(value)}
              onFocus={() => quick && value !== chosen && onChange(value)}
            >
              {Icon && <Icon size={16} strokeWidth={1.75} aria-hidden />}
              <span className={styles.label} data-text={label}>
                {label}
              </span>
              {badge}
            </Base.Tab>
          ))}
        </Base.List>
        {aside}
      </div>
      <Base.Panel value={chosen} className={styles.body}>
        {children}
      </Base.Panel>
    </Base.Root>
  );
}
