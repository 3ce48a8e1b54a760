// The tests that the test piece needs.
import type { Messages, WpsRule } from './wpsRule.ts';

export const TEST_RULES: readonly WpsRule[] = [];

export const TEST_MESSAGES: Messages = {};
