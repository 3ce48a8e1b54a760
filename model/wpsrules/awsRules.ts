// The rules of AWS D1.1, in the order in which screens list their findings.
import { AWS_ESSENTIAL_MESSAGES, awsEssentialVariables } from './awsEssentialRules.ts';
import { AWS_HEAT_INPUT_MESSAGES, awsHeatInputCvn } from './awsHeatInputRules.ts';
import { AWS_POSITION_MESSAGES, awsPositions } from './awsPositionRules.ts';
import { AWS_PREHEAT_MESSAGES, awsPreheatTable } from './awsPreheatRules.ts';
import { AWS_TEMPERATURE_MESSAGES, awsInterpassCvn, awsPreheatDecrease } from './awsTemperatureRules.ts';
import { AWS_THICKNESS_MESSAGES, awsThickness } from './awsThicknessRules.ts';
import type { Messages, WpsRule } from './wpsRule.ts';

export const AWS_RULES: readonly WpsRule[] = [
  awsThickness,
  awsPositions,
  awsPreheatTable,
  awsPreheatDecrease,
  awsInterpassCvn,
  awsEssentialVariables,
  awsHeatInputCvn,
];

export const AWS_MESSAGES = {
  ...AWS_THICKNESS_MESSAGES,
  ...AWS_POSITION_MESSAGES,
  ...AWS_PREHEAT_MESSAGES,
  ...AWS_TEMPERATURE_MESSAGES,
  ...AWS_ESSENTIAL_MESSAGES,
  ...AWS_HEAT_INPUT_MESSAGES,
} satisfies Messages;
