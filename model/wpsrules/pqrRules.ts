// The procedure against the values of its qualification test.
import type { Messages, WpsRule } from './wpsRule.ts';

export const PQR_RULES: readonly WpsRule[] = [];

export const PQR_MESSAGES: Messages = {};
