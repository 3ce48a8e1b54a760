import type { IncomingMessage } from 'node:http';
import { isRecord, type Stored } from '../../../model/read.ts';
import { HttpError } from '../protocol/errors.ts';

const JSON_LIMIT = 5 * 1024 * 1024; // bytes

/** The record in the request's body; an empty body is an empty one. Leaves the connection open when it refuses. */
export async function readJson(request: IncomingMessage, most = JSON_LIMIT): Promise<Stored> {
  const chunks: Buffer[] = [];
  let size = 0;
  for await (const chunk of request.iterator({ destroyOnReturn: false })) {
    size += chunk.length;
    if (size > most) throw new HttpError(413, 'İstek çok büyük.');
    chunks.push(chunk);
  }
  try {
    const body: unknown = size > 0 ? JSON.parse(Buffer.concat(chunks).toString()) : {};
    if (isRecord(body)) return body;
  } catch {
    // refused like a value that is no record
  }
  throw new HttpError(400, 'Geçersiz JSON.');
}
