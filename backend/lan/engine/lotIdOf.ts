import { isRecord, type Stored } from '#model/read.ts';

/** Undefined for an inspection that belongs to no lot. */
export function lotIdOf(inspection: Stored | null): string | undefined {
  const lot = inspection?.lot;
  return isRecord(lot) && typeof lot.id === 'string' && lot.id !== '' ? lot.id : undefined;
}
