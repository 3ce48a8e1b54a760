import type { AcceptanceCode } from '../acceptance.ts';
import { API620 } from './api620.ts';
import { API650 } from './api650.ts';
import { API1104, B314, B318 } from './api1104.ts';
import { AWSD11 } from './awsD11.ts';
import { B311 } from './b311.ts';
import { B313 } from './b313.ts';
import { IX } from './ix.ts';
import { VIII1 } from './viii1.ts';

/** In the order in which they are offered. */
export const ACCEPTANCE_CODES = [B313, B311, API650, API620, VIII1, IX, API1104, B314, B318, AWSD11] as const;

/** The code with this id, or the first one when the id is unknown. */
export const findCode = (id: string): AcceptanceCode => ACCEPTANCE_CODES.find((code) => code.id === id) ?? B313;
