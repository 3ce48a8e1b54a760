/*
 * Reads the DN from the context by way of `size`, so a negative or unreadable entry becomes NaN,
 * for which `needDn` answers with the request to enter it.
 */
import { T } from './inputs.ts';
import { inc } from './missing.ts';
import { size } from './numbers.ts';
import type { CheckOutcome, Values } from './standardDef.ts';

export const dnOf = ({ dn }: Values): number => size(dn);

export const NO_DN = inc(T('Bağlamda DN girin.', 'Enter DN in the context.'));

/** Nothing when the size is there. */
export const needDn = (context: Values): CheckOutcome | undefined => (Number.isNaN(dnOf(context)) ? NO_DN : undefined);
