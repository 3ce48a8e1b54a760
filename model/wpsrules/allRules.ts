// Every rule, in the order in which screens list the findings, and their sentences. Only this file knows the families.
import { ASME_MESSAGES, ASME_RULES } from './asmeFillerRules.ts';
import { AWS_MESSAGES, AWS_RULES } from './awsRules.ts';
import { BRANCH_MESSAGES, BRANCH_RULES } from './branchRules.ts';
import { POSITION_MESSAGES, POSITION_RULES } from './positionRules.ts';
import { PQR_MESSAGES, PQR_RULES } from './pqrRules.ts';
import { efficiencyNotApplied, PROCESS_MESSAGES, PROCESS_RULES } from './processRules.ts';
import { TEST_MESSAGES, TEST_RULES } from './testRules.ts';
import { THERMAL_MESSAGES, THERMAL_RULES } from './thermalRules.ts';
import { THICKNESS_MESSAGES, THICKNESS_RULES } from './thicknessRules.ts';
import type { Messages, WpsRule } from './wpsRule.ts';

export const ALL_RULES: readonly WpsRule[] = [
  ...PROCESS_RULES,
  ...POSITION_RULES,
  ...THICKNESS_RULES,
  ...TEST_RULES,
  ...THERMAL_RULES,
  ...ASME_RULES,
  ...AWS_RULES,
  ...BRANCH_RULES,
  ...PQR_RULES,
  efficiencyNotApplied,
];

export const MESSAGES: Messages = {
  ...PROCESS_MESSAGES,
  ...POSITION_MESSAGES,
  ...THICKNESS_MESSAGES,
  ...TEST_MESSAGES,
  ...THERMAL_MESSAGES,
  ...ASME_MESSAGES,
  ...AWS_MESSAGES,
  ...BRANCH_MESSAGES,
  ...PQR_MESSAGES,
};
