// Preheat, interpass temperature and heat treatment.
import type { Messages, WpsRule } from './wpsRule.ts';

export const THERMAL_RULES: readonly WpsRule[] = [];

export const THERMAL_MESSAGES: Messages = {};
