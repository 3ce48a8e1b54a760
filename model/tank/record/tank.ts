// The storage tanks of a project. Until their layout is worked on here, they are kept as they were stored.
import { isRecord, type Stored, textOf } from '../../read.ts';

export interface TankDefinition extends Stored {
  id: string;
}

/** Undefined for what is no tank. A tank without an id takes the given one. */
export function normalizeTank(stored: unknown, id: string): TankDefinition | undefined {
  if (!isRecord(stored)) return undefined;
  const own = textOf(stored.id);
  return own !== '' && own === stored.id ? (stored as TankDefinition) : { ...stored, id: own || id };
}

/** Widths, lengths and thicknesses of the plates to choose from. */
export const normalizeCatalog = (stored: unknown): Stored | undefined => (isRecord(stored) ? stored : undefined);
