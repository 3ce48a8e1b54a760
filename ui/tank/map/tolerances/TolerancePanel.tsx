import type { TankRuleModel } from '#model/tank/plan/tankRuleModel.ts';
import { ToleranceCounts } from './ToleranceCounts.tsx';
import { ToleranceForm } from './ToleranceForm.tsx';
import styles from './TolerancePanel.module.css';
import { ToleranceTable } from './ToleranceTable.tsx';

/** The measurements of the erected tank against the limits of its standard, and how a new one is entered. */
export const TolerancePanel = ({ model }: { model: TankRuleModel }) => (
  <>
    <p className={styles.summary}>
      <ToleranceCounts model={model} />
    </p>
    {/* The key: what is being entered is for this tank. */}
    <ToleranceForm key={model.t.id} model={model} />
    <ToleranceTable model={model} />
  </>
);
