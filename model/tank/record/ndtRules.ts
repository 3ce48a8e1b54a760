// What the inspection to API 650 may choose for a tank. It is kept as the user left it and read with the defaults below it.
import { choice, flagOr, type RecordOf, record } from '#model/record.ts';

const rules = record({
  /** Double-welded or with an inspected backing; or with a backing that stays and is not inspected. */
  annularJoint: choice(['double', 'backing'], 'backing'),
  /** Vacuum box or tracer gas. */
  bottomTest: choice(['VB', 'LT'], 'VB'),
  /** LT: diesel or penetrating oil. VB: a right-angle vacuum box. */
  shellBottom: choice(['MT', 'PT', 'LT', 'VB'], 'MT'),
  roofGasTight: flagOr(true),
  /** LT: air from within, with soap bubbles. */
  roofTest: choice(['LT', 'VB', 'PT'], 'LT'),
});
export interface NdtRuleOptions extends RecordOf<typeof rules> {}
export type TankNdtRules = Partial<NdtRuleOptions>;

/** What a tank has not chosen is the default. */
export const rulesOf = ({ ndtRules }: { ndtRules?: TankNdtRules | undefined }): NdtRuleOptions => rules(ndtRules);
