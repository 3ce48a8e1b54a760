import type { ReactNode } from 'react';
import { texts, useTexts } from '#ui/text/texts.ts';
import styles from './PaperPage.module.css';
import { type Paper, paperMm } from './paperMm.ts';
import type { TableRoom } from './tablePages.ts';

const TEXTS = texts({
  page: { tr: 'Sayfa {{page}} / {{pages}}', en: 'Page {{page}} / {{pages}}' },
});

/** In mm, as the style sheet has them: around the table, and above the first one. */
const [EDGE, FOOT, HEAD] = [10, 12, 13];

/** The room for a table on such pages. */
export function roomOf({ paper, landscape }: { paper: Paper; landscape: boolean }): TableRoom {
  const [width, height] = paperMm(paper, landscape);
  const room = height - EDGE - FOOT;
  return { width: width - 2 * EDGE, height: room, firstHeight: room - HEAD };
}

interface PaperPageProps {
  /** Above the first page, below the others. */
  title: string;
  /** A line under the title. Without it, the title may take two. */
  note?: string;
  /** Which page of the table it is, from 0 on. */
  at: number;
  count: number;
  /** How many pages of other things come before and behind the table in the same document. */
  before?: number;
  behind?: number;
  children: ReactNode;
}

/** A page of a long table. */
export function PaperPage({ title, note, at, count, before = 0, behind = 0, children }: PaperPageProps) {
  const text = useTexts(TEXTS);
  return (
    <article className={styles.page}>
      {at === 0 && (
        <>
          <h1>{title}</h1>
          {note && <p>{note}</p>}
        </>
      )}
      {children}
      <footer>
        <span>{at > 0 && title}</span>
        {text.page({ page: before + at + 1, pages: before + count + behind })}
      </footer>
    </article>
  );
}
