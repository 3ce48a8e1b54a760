import type { LayoutIssue } from '#model/tank/plates/tankLayout.ts';
import { IssueText } from '../../look/IssueText.tsx';
import { goto } from '../state/mapState.ts';
import { ItemList } from './ItemList.tsx';

interface LayoutChecksProps {
  label: string;
  issues: readonly LayoutIssue[];
}

/** What the checks of the layout have found. An entry shows the first thing that it is about. */
export const LayoutChecks = ({ label, issues }: LayoutChecksProps) => (
  <ItemList
    label={label}
    items={issues.map((issue, place) => {
      const [key] = issue.keys;
      return {
        id: `${place}`,
        onClick: key === undefined ? undefined : () => goto(key),
        children: <IssueText issue={issue} />,
      };
    })}
  />
);
