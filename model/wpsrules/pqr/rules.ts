// The procedure against the values of its qualification test. What the test doesn't tell is not compared.
import type { Messages, WpsRule } from '../wpsRule.ts';
import { PQR_FILLER_MESSAGES, pqrANumber, pqrFillerIso, pqrFNumber } from './fillerRules.ts';
import { PQR_GAS_MESSAGES, pqrGas } from './gasRules.ts';
import { PQR_HEAT_MESSAGES, pqrCurrentType, pqrHeatInput, pqrPwht } from './heatRules.ts';
import { PQR_JOINT_MESSAGES, pqrBackingDeleted, pqrMaterialGroup, pqrPassesPerSide } from './jointRules.ts';
import { PQR_PROCESS_MESSAGES, pqrElectrodes, pqrProcessChange, pqrTransfer } from './processRules.ts';

export const PQR_RULES: readonly WpsRule[] = [
  pqrProcessChange,
  pqrHeatInput,
  pqrCurrentType,
  pqrPwht,
  pqrFNumber,
  pqrANumber,
  pqrFillerIso,
  pqrGas,
  pqrTransfer,
  pqrPassesPerSide,
  pqrElectrodes,
  pqrBackingDeleted,
  pqrMaterialGroup,
];

export const PQR_MESSAGES = {
  ...PQR_PROCESS_MESSAGES,
  ...PQR_HEAT_MESSAGES,
  ...PQR_FILLER_MESSAGES,
  ...PQR_GAS_MESSAGES,
  ...PQR_JOINT_MESSAGES,
} satisfies Messages;
