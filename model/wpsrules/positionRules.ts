// The positions that the test position covers.
import type { Messages, WpsRule } from './wpsRule.ts';

export const POSITION_RULES: readonly WpsRule[] = [];

export const POSITION_MESSAGES: Messages = {};
