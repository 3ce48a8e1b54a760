import { useDeferredValue, useMemo } from 'react';
import { layoutOf } from '#model/tank/layout/layoutOf.ts';
import type { TankDefinition } from '#model/tank/record/tank.ts';
import { texts, useTexts } from '#ui/text/texts.ts';
import { IssueText } from '../../look/IssueText.tsx';
import { useSome } from '../../look/useSome.ts';
import styles from './IssueList.module.css';

const TEXTS = texts({ title: { tr: 'Yerleşim bulguları', en: 'Layout findings' } });

interface IssueListProps {
  tank: TankDefinition;
  /** All kinds, unless some are named. */
  kinds?: readonly string[];
  /** The list is what the step is about. */
  tall?: boolean;
}

/** What is wrong with the tank as it would be built. */
export function IssueList({ tank, kinds, tall }: IssueListProps) {
  const shown = useDeferredValue(tank);
  const text = useTexts(TEXTS);
  const issues = useMemo(
    () => layoutOf(shown).issues.filter(({ kind }) => !kinds || kinds.includes(kind)),
    [shown, kinds],
  );
  const { some, onScroll } = useSome(issues);
  if (issues.length === 0) return null;
  return (
    <ul
      aria-label={text.title}
      // biome-ignore lint/a11y/noNoninteractiveTabindex: the keyboard scrolls it
      tabIndex={0}
      data-tall={tall || undefined}
      className={styles.list}
      onScroll={onScroll}
    >
      {some.map((issue, place) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: the issues of a layout are made anew together
        <li key={place}>
          <IssueText issue={issue} />
        </li>
      ))}
    </ul>
  );
}
