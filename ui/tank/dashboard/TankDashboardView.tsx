/*
 * Puts the dashboard of one tank together, from key figures and progress down to open work, rules
 * and segments. tankDashboard derives the lists and totals from the rule model, and the view hands
 * them on to the sections. Sections that can lead to a seam or segment get onFocus, which carries
 * the chosen key back up. The list of tanks appears only for a project with more than one, and the
 * segment table only when there are segments.
 */
import { inPercent } from '#model/rounding.ts';
import { tankDashboard } from '#model/tank/dashboard/tankDashboard.ts';
import { erectedCount } from '#model/tank/erection/effectiveErection.ts';
import type { TankRuleModel } from '#model/tank/plan/tankRuleModel.ts';
import type { WeldLogProject } from '#model/weldlog/record/project.ts';
import { tanksOf } from '#model/weldlog/tankViews.ts';
import { StatTiles } from '#ui/kit/states/StatTiles.tsx';
import { useLanguage } from '#ui/text/language.ts';
import { useTexts } from '#ui/text/texts.ts';
import { Approvals, Todo } from './OpenWork.tsx';
import { ProgressTable } from './ProgressTable.tsx';
import { RuleSummary } from './RuleSummary.tsx';
import { Section } from './Section.tsx';
import { SegmentTable } from './SegmentTable.tsx';
import styles from './TankDashboardView.module.css';
import { TankList } from './TankList.tsx';
import { TEXTS } from './texts.ts';

interface TankDashboardViewProps {
  model: TankRuleModel;
  /** The project for which the model was made. */
  project: WeldLogProject;
  /** Gets the key of a seam or segment. */
  onFocus(key: string): void;
}

/** How far a tank has come, and what is to be done next. */
export function TankDashboardView({ model, project, onFocus }: TankDashboardViewProps) {
  const text = useTexts(TEXTS);
  // KeyFigures derives its totals from the model in the same way, so it has to get the same model;
  // otherwise the tiles and the lists below would disagree.
  const { byUnit, byType, todo, approvals, segments } = tankDashboard(model);
  return (
    <div className={styles.dashboard}>
      {tanksOf(project).length > 1 && <TankList project={project} shown={model.t.id} />}
      <KeyFigures model={model} />
      <Section title={text.progress.byUnit} note={text.progress.byUnitHint}>
        <ProgressTable of="units" rows={byUnit} onFocus={onFocus} />
      </Section>
      <Section title={text.progress.byType}>
        <ProgressTable of="types" rows={byType} onFocus={onFocus} />
      </Section>
      <div className={styles.pair}>
        <Todo todo={todo} onFocus={onFocus} />
        <Approvals approvals={approvals} onFocus={onFocus} />
      </div>
      <RuleSummary model={model} onFocus={onFocus} />
      {segments.length > 0 && <SegmentTable segments={segments} onFocus={onFocus} />}
    </div>
  );
}

/**
 * Sums the tank up in tiles. The totals and list lengths come from the dashboard figures, while
 * the progress of erection is counted separately from `model.er`.
 */
function KeyFigures({ model }: { model: TankRuleModel }) {
  const text = useTexts(TEXTS).figures;
  const language = useLanguage();
  const { totals, todo, approvals } = tankDashboard(model);
  // Gives the erected courses, the total, and those in fit-up, which get a line of their own.
  const courses = erectedCount(model.er);
  // Courses, films and accepted tests are shown as a reached number over a planned one: 3 erected
  // of 8 courses read "3/8". The welded share goes through inPercent for the wording of the
  // language, and the last two tiles are plain list lengths. With no course in fit-up the line
  // below the first tile is false rather than a text that tells of zero.
  return (
    <StatTiles
      stats={[
        {
          ...{ label: text.courses, value: `${courses.erected}/${courses.total}` },
          sub: courses.fitup > 0 && text.fitup({ count: courses.fitup }),
        },
        { label: text.welded, value: inPercent(totals.welded, language), sub: text.active(totals) },
        {
          ...{ label: text.films, value: `${totals.rtTaken}/${totals.rtPlan}` },
          sub: text.otherFilms({
            ...{ taken: totals.rtJunctionTaken, planned: totals.rtJunction },
            ...{ done: totals.rtFullDone, full: totals.rtFull },
          }),
        },
        {
          ...{ label: text.accepted, value: `${totals.ndtAccepted}/${totals.ndtRequired}` },
          sub: text.repairs({ count: totals.repairs }),
        },
        { label: text.approvals, value: approvals.length },
        { label: text.todo, value: todo.length, sub: text.pending },
      ]}
    />
  );
}
