import type { TankDefinition } from '#model/tank/record/tank.ts';

export type EditTank = (change: (tank: TankDefinition) => TankDefinition) => void;

/** What a step of the wizard works on. */
export interface StepProps {
  /** The tank as it was worked out so far. */
  tank: TankDefinition;
  /** The stored tank that is being changed. Absent: a new one. */
  opened: TankDefinition | undefined;
  edit: EditTank;
}
