// The rules of AWS D1.1.
import type { Messages, WpsRule } from './wpsRule.ts';

export const AWS_RULES: readonly WpsRule[] = [];

export const AWS_MESSAGES: Messages = {};
