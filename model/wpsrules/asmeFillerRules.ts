// The groups of filler metals under ASME IX.
import type { Messages, WpsRule } from './wpsRule.ts';

export const ASME_RULES: readonly WpsRule[] = [];

export const ASME_MESSAGES: Messages = {};
