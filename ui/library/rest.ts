// How the page talks to a library server: over the paths of its collections, with the sign-in's bare token.
import { OfflineError } from './provider/errors.ts';
import { jsonOf } from './provider/jsonOf.ts';
import { libText } from './provider/libText.ts';

/** The whole answer has to be there by then. */
const REQUEST_TIMEOUT_MS = 15_000;
const UPLOAD_TIMEOUT_MS = 60_000;

export interface RestRequest {
  method?: 'GET' | 'POST' | 'PATCH' | 'DELETE';
  /** What has no value is left out. */
  query?: Readonly<Record<string, string | number | undefined>>;
  /** A form is sent as one, anything else as JSON. */
  body?: FormData | object;
  /** The token of the sign-in at this very server. */
  token?: string | null;
  /** Time limit in ms; without one it depends on the body. */
  timeout?: number;
  signal?: AbortSignal;
}

export interface RestAnswer {
  status: number;
  ok: boolean;
  /** The body. Text that is no JSON reads as undefined. */
  json(): Promise<unknown>;
  text(): Promise<string>;
  bytes(): Promise<Uint8Array<ArrayBuffer>>;
}

export const withoutSlash = (address: string): string => address.trim().replace(/\/+$/, '');

/** Answers whatever the server answers, also a refusal. Only a missing answer fails, as an `OfflineError`. */
export async function ask(base: string, path: string, request: RestRequest = {}): Promise<RestAnswer> {
  const { method = 'GET', body, token } = request;
  const isForm = body instanceof FormData;
  const timeout = request.timeout ?? (isForm ? UPLOAD_TIMEOUT_MS : REQUEST_TIMEOUT_MS);
  const limit = AbortSignal.timeout(timeout);
  const headers = new Headers(token ? { Authorization: token } : {});
  if (body && !isForm) headers.set('Content-Type', 'application/json');
  /** The connection can also be lost while the body is on its way. */
  const online = async <Result>(job: Promise<Result>): Promise<Result> => {
    try {
      return await job;
    } catch (cause) {
      throw new OfflineError(limit.aborted ? libText('timeout', { s: timeout / 1000 }) : undefined, { cause });
    }
  };
  const answer = await online(
    fetch(withoutSlash(base) + path + queryText(request.query), {
      method,
      headers,
      body: isForm ? body : body && JSON.stringify(body),
      signal: request.signal ? AbortSignal.any([limit, request.signal]) : limit,
    }),
  );
  return {
    status: answer.status,
    ok: answer.ok,
    json: async () => jsonOf(await online(answer.text())),
    text: () => online(answer.text()),
    bytes: () => online(answer.bytes()),
  };
}

function queryText(values: RestRequest['query'] = {}): string {
  const given = Object.entries(values).flatMap(([name, value]) =>
    value === undefined || value === '' ? [] : [[name, `${value}`]],
  );
  return given.length > 0 ? `?${new URLSearchParams(given)}` : '';
}

/** The records of a collection, or one of them. */
export const recordsPath = (collection: string, id?: string): string =>
  `/api/collections/${collection}/records${id === undefined ? '' : `/${segment(id)}`}`;

/** A file of a record, by the name under which the server stores it. */
export const filePath = (collection: string, id: string, name: string): string =>
  `/api/files/${segment(collection)}/${segment(id)}/${segment(name)}`;

/** Names come from the server, and from what others have written: none may lead to another path. */
const segment = (name: string): string => (/^\.{0,2}$/.test(name) ? '-' : encodeURIComponent(name));
