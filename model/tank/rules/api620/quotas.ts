// How many spots API 620 asks for on so many millimetres of completed joint (7.17.3).
import { wholeUp } from '../places.ts';

/** Each welder's first stretch has a spot of its own. */
export const FT10_620 = 3048;
export const FT50_620 = 15_240;
export const FT100_620 = 30_480;
/** 1¼ in.: thicker joints are examined along their whole length. */
export const T_FULL_620 = 31.75;

const extra = (length: number, step: number): number => (length <= FT10_620 ? 0 : wholeUp((length - FT10_620) / step));

export const api620LongExtra = (length: number): number => extra(length, FT50_620);
export const api620CircExtra = (length: number): number => extra(length, FT100_620);
