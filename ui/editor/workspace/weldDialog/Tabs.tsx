import type { KeyboardEvent } from 'react';
import type { Option } from '#ui/kit/entry/option.ts';
import styles from './Tabs.module.css';

interface TabsProps<Value extends string> {
  label: string;
  tabs: readonly Option<Value>[];
  value: Value;
  /** The id of the element that shows the tab's content. */
  panel: string;
  onChange(value: Value): void;
}

/** Tab enters them once; the left and the right arrow choose among them. */
export function Tabs<Value extends string>({ label, tabs, value, panel, onChange }: TabsProps<Value>) {
  function onKeyDown(event: KeyboardEvent) {
    const step = { ArrowLeft: -1, ArrowRight: 1 }[event.key];
    if (!step) return;
    event.preventDefault();
    const place = (tabs.findIndex((tab) => tab.value === value) + step + tabs.length) % tabs.length;
    const next = tabs[place];
    if (next) onChange(next.value);
    const button = event.currentTarget.children[place];
    if (button instanceof HTMLElement) button.focus();
  }
  return (
    // A press on a tab leaves the keyboard to the drawing.
    <div
      role="tablist"
      aria-label={label}
      className={styles.tabs}
      onKeyDown={onKeyDown}
      onMouseDown={(event) => event.preventDefault()}
    >
      {tabs.map((tab) => (
        <button
          key={tab.value}
          type="button"
          role="tab"
          aria-selected={tab.value === value}
          aria-controls={panel}
          tabIndex={tab.value === value ? 0 : -1}
          className={styles.tab}
          onClick={() => onChange(tab.value)}
        >
          {tab.label}
        </button>
      ))}
    </div>
  );
}
