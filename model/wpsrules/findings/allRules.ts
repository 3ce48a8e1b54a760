// Every rule, in the order in which screens list the findings, and their sentences. Only this file knows the families.
import { AWS_MESSAGES, AWS_RULES } from '../aws/rules.ts';
import { PQR_MESSAGES, PQR_RULES } from '../pqr/rules.ts';
import { ASME_MESSAGES, ASME_RULES } from '../procedure/asmeFillerRules.ts';
import { BRANCH_MESSAGES, BRANCH_RULES } from '../procedure/branchRules.ts';
import { POSITION_MESSAGES, POSITION_RULES } from '../procedure/positionRules.ts';
import { efficiencyNotApplied, PROCESS_MESSAGES, PROCESS_RULES } from '../procedure/processRules.ts';
import { TEST_MESSAGES, TEST_RULES } from '../procedure/testRules.ts';
import { THERMAL_MESSAGES, THERMAL_RULES } from '../procedure/thermalRules.ts';
import { THICKNESS_MESSAGES, THICKNESS_RULES } from '../procedure/thicknessRules.ts';
import type { Messages, WpsRule } from '../wpsRule.ts';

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
