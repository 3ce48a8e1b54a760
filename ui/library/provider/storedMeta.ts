// Reads what tells of a drawing from wherever it was kept.
import { choice, flagOr, optionalText, type Reader, record, text } from '#model/record.ts';
import type { DrawingMeta } from './records.ts';

const isText = (value: unknown) => typeof value === 'string';

export const texts: Reader<string[]> = (stored) => {
  if (!Array.isArray(stored)) return [];
  return stored.every(isText) ? stored : stored.filter(isText);
};

export const readStandard = choice(['ISO', 'AWS'], null);

export const readMeta: Reader<DrawingMeta> = record({
  id: text,
  title: text,
  tags: texts,
  standard: readStandard,
  ownerId: text,
  ownerName: optionalText,
  updatedById: optionalText,
  updatedByName: optionalText,
  createdAt: text,
  updatedAt: text,
  deleted: flagOr(false),
  thumbUrl: optionalText,
});
