// The rules of AWS D1.1, in the order in which screens list their findings.
import type { Messages, WpsRule } from '../wpsRule.ts';
import { AWS_ESSENTIAL_MESSAGES, awsEssentialVariables } from './essentialRules.ts';
import { AWS_HEAT_INPUT_MESSAGES, awsHeatInputCvn } from './heatInputRules.ts';
import { AWS_POSITION_MESSAGES, awsPositions } from './positionRules.ts';
import { AWS_PREHEAT_MESSAGES, awsPreheatTable } from './preheatRules.ts';
import { AWS_TEMPERATURE_MESSAGES, awsInterpassCvn, awsPreheatDecrease } from './temperatureRules.ts';
import { AWS_THICKNESS_MESSAGES, awsThickness } from './thicknessRules.ts';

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
