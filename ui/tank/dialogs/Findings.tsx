import type { ReactNode } from 'react';
import { citeLine } from '#model/tank/marks/clauses.ts';
import type { LayoutIssue } from '#model/tank/plates/tankLayout.ts';
import { Note } from '#ui/kit/states/Note.tsx';
import { useLanguage } from '#ui/text/language.ts';
import styles from './PartDialog.module.css';

interface FindingsProps {
  /** The tag of the part that they are about. */
  tag: string;
  lead: string;
  findings: readonly LayoutIssue[];
  children?: ReactNode;
}

/** What the checks of the layout say of one part. It grows and shrinks while numbers are typed, so it stands last. */
export function Findings({ tag, lead, findings, children }: FindingsProps) {
  const language = useLanguage();
  return (
    <Note tone={findings.length > 0 ? 'wait' : 'info'} lead={lead}>
      {children}
      {findings.map(({ text, cite }) => (
        <span key={text.tr} className={styles.finding}>
          ⚠ {withoutTag(text[language], tag)}{' '}
          {cite && <small>— {citeLine({ clause: cite.ref, page: cite.page }, language)}</small>}
        </span>
      ))}
    </Note>
  );
}

/** A check of two parts begins with the tag of the first one. In the dialog of the second one that has to stay. */
const withoutTag = (text: string, tag: string): string =>
  text.startsWith(`${tag}: `) ? text.slice(tag.length + 2) : text;
