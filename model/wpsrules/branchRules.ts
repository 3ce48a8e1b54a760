// How a branch connection is qualified.
import type { Messages, WpsRule } from './wpsRule.ts';

export const BRANCH_RULES: readonly WpsRule[] = [];

export const BRANCH_MESSAGES: Messages = {};
