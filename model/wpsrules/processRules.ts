// Polarity, wire feed speed and thermal efficiency of each pass.
import type { Messages, WpsRule } from './wpsRule.ts';

export const PROCESS_RULES: readonly WpsRule[] = [];

export const PROCESS_MESSAGES: Messages = {};
