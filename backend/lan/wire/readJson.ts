import type { IncomingMessage } from 'node:http';
import { isRecord, type Stored } from '#model/read.ts';
import { HttpError } from '../protocol/errors.ts';

const JSON_LIMIT = 5 * 1024 * 1024; // bytes

/** The record in the request's body; an empty body is an empty one. Leaves the connection open when it refuses. */
export async function readJson(request: IncomingMessage, most = JSON_LIMIT): Promise<Stored> {
  const bytes = await bytesOf(request, most);
  try {
    const body: unknown = bytes.length > 0 ? JSON.parse(bytes.toString()) : {};
    if (isRecord(body)) return body;
  } catch {
    // refused like a value that is no record
  }
  throw new HttpError(400, 'Geçersiz JSON.');
}

/** Reads by events: to iterate over a request takes several times as long. */
function bytesOf(request: IncomingMessage, most: number): Promise<Buffer> {
  return new Promise((resolve, reject) => {
    const chunks: Buffer[] = [];
    let size = 0;
    const take = (chunk: Buffer) => {
      size += chunk.length;
      chunks.push(chunk);
      if (size <= most) return;
      request.off('data', take).pause();
      reject(new HttpError(413, 'İstek çok büyük.'));
    };
    request.on('data', take).on('error', reject);
    request.on('end', () => resolve(Buffer.concat(chunks)));
  });
}
