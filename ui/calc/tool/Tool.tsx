import type { ReactNode } from 'react';
import { RecordFields } from '#ui/records/fields/RecordFields.tsx';
import type { RecordField, TakeChange } from '#ui/records/fields/recordField.ts';
import { useTexts } from '#ui/text/texts.ts';
import styles from './Tool.module.css';
import { TEXTS } from './texts.ts';

interface ToolProps {
  /** `ToolEntries`, one for each subject. */
  entries: ReactNode;
  /** `ToolResult`, or several. */
  children: ReactNode;
  /** The result is a wide table: in a narrow window it stands below the entries. */
  tabled?: boolean;
}

/** A calculator: what is entered at the left, what comes out of it at the right. Each scrolls alone. */
export const Tool = ({ entries, children, tabled }: ToolProps) => (
  <div data-stepless data-tabled={tabled} className={styles.tool}>
    <div className={styles.entries}>{entries}</div>
    <div className={styles.results}>{children}</div>
  </div>
);

interface ToolEntriesProps<Entries> {
  title: string;
  /** Buttons beside the title, 28 high. */
  actions?: ReactNode;
  record: Entries;
  /** In three columns. */
  fields: readonly RecordField<Entries>[];
  onChange: TakeChange<Entries>;
  /** Above the fields. */
  lead?: ReactNode;
  /** Among the fields, after the last one: an `<output>` that follows from it. */
  beside?: ReactNode;
  /** Below the fields. */
  children?: ReactNode;
}

export function ToolEntries<Entries extends { id: string }>(props: ToolEntriesProps<Entries>) {
  const { title, actions, lead, beside, children, ...fields } = props;
  return (
    <ToolSection title={title} actions={actions}>
      {lead}
      <RecordFields size={32} className={styles.fields} {...fields}>
        {beside}
      </RecordFields>
      {children}
    </ToolSection>
  );
}

interface ToolResultProps {
  /** "Result", unless given. */
  title?: string;
  actions?: ReactNode;
  /** `StatTiles`, a `Note` in the tone "wait" for what is missing or out of range, tables, and `HowTo` at the end. */
  children: ReactNode;
}

export function ToolResult({ title, ...rest }: ToolResultProps) {
  const { result } = useTexts(TEXTS);
  return <ToolSection title={title ?? result} {...rest} />;
}

const ToolSection = ({ title, actions, children }: ToolResultProps & { title: string }) => (
  <section aria-label={title} className={styles.section}>
    <header>
      <h3>{title}</h3>
      {actions}
    </header>
    {children}
  </section>
);
