/*
 * Draws the head above a tank's maps: the bar of tanks, a title with a line of design facts, and a
 * chip that sums up the erection beside the erection steps. The view supplies the list of tanks,
 * while the tank in the title, its layout and its erection entries are read from the rule model.
 * Nothing is changed from here; the controls sit in the child components.
 */
import { Hammer } from 'lucide-react';
import { wholeText } from '#model/rounding.ts';
import { erectedCount } from '#model/tank/erection/effectiveErection.ts';
import type { TankRuleModel } from '#model/tank/plan/tankRuleModel.ts';
import { courseLabel } from '#model/tank/record/courseNumbers.ts';
import { ruleSetLabel } from '#model/tank/record/ruleSetLabel.ts';
import { type TankView, tanksOf } from '#model/weldlog/tankViews.ts';
import { Chip } from '#ui/kit/states/Chip.tsx';
import { useLanguage } from '#ui/text/language.ts';
import { useTexts } from '#ui/text/texts.ts';
import { nextCourse } from '../state/tankFigures.ts';
import { ErectionSteps } from './ErectionSteps.tsx';
import styles from './TankHead.module.css';
import { TEXTS } from './texts.ts';
import { UnitsBar } from './UnitsBar.tsx';

/** Which tank is shown, how it is built and how far it has come. */
export function TankHead({ view, model }: { view: TankView; model: TankRuleModel }) {
  const text = useTexts(TEXTS);
  const language = useLanguage();
  const { t, layout } = model;
  // The title names the number of tanks only from two on, so a project with a single tank shows
  // just its tag.
  const count = tanksOf(view).length;
  const facts = [
    ruleSetLabel(t, language),
    `Ø ${wholeText(t.diameter, language)} mm`,
    text.courses({ count: t.courses.length }),
    `H ${wholeText(layout.shellHeight, language)} mm`,
    t.build === 'jacking' ? text.jacking : text.classic,
    t.numbering === 'top' ? text.fromTop : text.fromBottom,
  ];
  return (
    <div className={styles.head}>
      <UnitsBar view={view} />
      <header className={styles.title}>
        <h2>
          {text.title({ tag: t.tag })}
          {count > 1 && <small> · {text.unitCount({ count })}</small>}
        </h2>
        <p>{facts.join(' · ')}</p>
      </header>
      <div className={styles.erection}>
        <ErectionSummary model={model} />
        <ErectionSteps model={model} />
      </div>
    </div>
  );
}

function ErectionSummary({ model }: { model: TankRuleModel }) {
  const text = useTexts(TEXTS).erection;
  const language = useLanguage();
  const { erected, total, fitup } = erectedCount(model.er);
  const next = nextCourse(model);
  // Parts that do not apply become false and are filtered out before joining: with 3 of 8 erected,
  // none in fit-up and no next course, only "Erection: 3/8 erected" remains. The next course is
  // tested against undefined, so a 0 would still be named.
  const parts = [
    text.erected({ erected, all: total }),
    fitup > 0 && text.fitup({ count: fitup }),
    next !== undefined && text.next({ course: courseLabel(model.t, next, language) }),
  ];
  return (
    <Chip tone="info" icon={Hammer} title={text.tip}>
      {parts.filter(Boolean).join(' · ')}
    </Chip>
  );
}
