// Reads a drawing file of any revision. What a file lacks or holds wrongly is mended here, so that no screen has to
// expect it; members that this version does not know stay.
import { freeze } from 'immer';
import { isFiniteNumber, isRecord, textOf } from '#model/read.ts';
import { normalizePqr } from '#model/wps/pqr.ts';
import { normalizeWps } from '#model/wps/wps.ts';
import { type DrawingDocument, normalizeViews } from './document.ts';
import { migrateDocument } from './migrateDocument.ts';
import { normalizeSettings } from './settings.ts';
import { readObjects } from './storedObjects.ts';

/** The text is no drawing. The screens that open files show a message of their own for it. */
export class DocumentFormatError extends Error {
  override name = 'DocumentFormatError';
}

/** Drawings need about ten levels. Writing a file that is nested some thousand deep would overflow the stack. */
const MOST_LEVELS = 200;
const NO_JSON = 'Geçerli bir JSON değil';

/** The document is frozen: edit it through a draft. Throws nothing but DocumentFormatError. */
export function parseDocument(text: string): DrawingDocument {
  const stored = readJson(text);
  if (typeof stored !== 'object' || stored === null) throw new DocumentFormatError('Belge boş');
  if (!isRecord(stored)) throw new DocumentFormatError('Belge alanları eksik');
  const { version, id, meta, settings, views, objects } = stored;
  if (version !== 1) {
    const found = typeof version === 'object' ? JSON.stringify(version) : String(version);
    throw new DocumentFormatError(`Desteklenmeyen belge sürümü: ${found}`);
  }
  if ([settings, views, meta].some(isMissing) || !Array.isArray(objects) || typeof id !== 'string')
    throw new DocumentFormatError('Belge alanları eksik');

  const pqr = normalizePqr(stored.pqr);
  const doc: DrawingDocument = {
    ...stored, // first, so that the members keep their order
    version,
    rev: isFiniteNumber(stored.rev) ? stored.rev : 1,
    id,
    meta: readMeta(meta),
    settings: normalizeSettings(settings),
    views: normalizeViews(views),
    objects: readObjects(objects),
    wps: normalizeWps(stored.wps),
    pqr,
  };
  if (!pqr) delete doc.pqr;
  migrateDocument(doc);
  return freeze(doc, true);
}

function readJson(text: string): unknown {
  let value: unknown;
  try {
    value = JSON.parse(text);
  } catch (cause) {
    throw new DocumentFormatError(NO_JSON, { cause });
  }
  if (isDeeperThan(MOST_LEVELS, value)) throw new DocumentFormatError(NO_JSON);
  return value;
}

function isDeeperThan(levels: number, value: unknown): boolean {
  if (typeof value !== 'object' || value === null) return false;
  return levels === 0 || Object.values(value).some((inner) => isDeeperThan(levels - 1, inner));
}

const isMissing = (value: unknown): boolean => value === undefined || value === null;
const isTime = (value: unknown): value is string => typeof value === 'string' && !Number.isNaN(Date.parse(value));

function readMeta(raw: unknown): DrawingDocument['meta'] {
  const meta = isRecord(raw) ? raw : {};
  const times = [meta.createdAt, meta.updatedAt].filter(isTime);
  const [createdAt = new Date().toISOString(), updatedAt = createdAt] = times;
  const tags = Array.isArray(meta.tags) ? meta.tags.filter((tag) => typeof tag === 'string') : [];
  return { ...meta, title: textOf(meta.title), tags, createdAt, updatedAt };
}
