/*
 * Compares the tanks of a project in one table, with a line for each. For every tank a rule model
 * is built and summed up, and the number of its welds is added; the columns then turn these
 * figures into text. The tank that the dashboard shows is marked in its name and passed to the
 * table as the open row.
 */
import { useMemo } from 'react';
import { inPercent } from '#model/rounding.ts';
import { type TankSummary, tankSummary } from '#model/tank/dashboard/tankSummary.ts';
import { tankRuleModelFor } from '#model/tank/plan/tankRuleModel.ts';
import type { WeldLogProject } from '#model/weldlog/record/project.ts';
import { tanksOf, tankWelds } from '#model/weldlog/tankViews.ts';
import { DataTable } from '#ui/kit/tables/DataTable.tsx';
import type { TableColumn } from '#ui/kit/tables/tableColumn.ts';
import { useLanguage } from '#ui/text/language.ts';
import { useTexts } from '#ui/text/texts.ts';
import { Section } from './Section.tsx';
import { TEXTS } from './texts.ts';

interface TankLine extends TankSummary {
  id: string;
  tag: string;
  welds: number;
}
const keyOf = ({ id }: TankLine) => id;

/** All tanks of a site. `shown`: the id of the one that the dashboard is about. */
export function TankList({ project, shown }: { project: WeldLogProject; shown: string }) {
  const text = useTexts(TEXTS).tanks;
  const language = useLanguage();
  // Building a rule model for every tank is the costly part, so the rows depend on the project
  // alone: another language or another shown tank reuses them. This needs a changed project to
  // arrive as a new object.
  const rows = useMemo(
    () =>
      tanksOf(project).map((tank): TankLine => {
        const { id, tag } = tank;
        // `welds` is set after the summary is spread, so the count made here wins over a member of
        // that name.
        return { id, tag, ...tankSummary(tankRuleModelFor(project, tank)), welds: tankWelds(project, tank).length };
      }),
    [project],
  );
  const columns = useMemo((): TableColumn<TankLine>[] => {
    // Takes finished text instead of a number, because the columns mix fractions such as "3/8",
    // percentages and plain counts.
    const number = (key: string, label: string, value: (row: TankLine) => string) => ({
      ...{ key, label, width: 96, kind: 'number' as const, text: value },
    });
    return [
      {
        ...{ key: 'unit', label: text.unit, width: 160, kind: 'name' },
        // The mark is part of the cell text, which is why `shown` is among the dependencies of the
        // columns.
        text: ({ id, tag }) => (id === shown ? `${tag} (${text.selected})` : tag),
      },
      number('courses', text.courses, ({ erected, courses }) => `${erected}/${courses}`),
      number('welded', text.welded, ({ welded }) => inPercent(welded, language)),
      number('ndt', 'NDT', ({ ndt }) => inPercent(ndt, language)),
      number('accepted', text.accepted, ({ accepted }) => inPercent(accepted, language)),
      number('welds', text.welds, ({ welds }) => `${welds}`),
    ];
  }, [text, language, shown]);
  return (
    <Section title={text.title} count={rows.length}>
      <DataTable framed label={text.title} rows={rows} rowKey={keyOf} columns={columns} open={shown} />
    </Section>
  );
}
