// The thicknesses and diameters that the test piece covers.
import type { Messages, WpsRule } from './wpsRule.ts';

export const THICKNESS_RULES: readonly WpsRule[] = [];

export const THICKNESS_MESSAGES: Messages = {};
