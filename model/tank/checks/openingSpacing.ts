/*
 * Picks the spacing check that belongs to the tank's standard and hands it the tank, courses and
 * seams unchanged.
 */
import type { LayoutCourse, LayoutIssue, LayoutSeam } from '../plates/tankLayout.ts';
import type { TankDefinition } from '../record/tank.ts';
import { api620Spacing } from './api620Spacing.ts';
import { api650Spacing } from './api650Spacing.ts';
import { en14015Spacing } from './en14015Spacing.ts';

/**
 * Indexed directly by the tank's standard, so a new standard needs an entry here with the same
 * parameters.
 */
const SPACING = { API650: api650Spacing, EN14015: en14015Spacing, API620: api620Spacing } as const;

/** What the tank's standard says of where its shell openings lie. */
export const openingSpacingIssues = (
  tank: TankDefinition,
  courses: readonly LayoutCourse[],
  seams: readonly LayoutSeam[],
): LayoutIssue[] => SPACING[tank.standard](tank, courses, seams);
