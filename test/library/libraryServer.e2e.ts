import { readFile } from 'node:fs/promises';
import { crc32 } from 'node:zlib';
import { afterAll, describe, expect, test } from 'vitest';
import { startLibraryServer } from '../app/libraryServer.ts';
import { newId } from './Database.ts';
import { startPocketBase } from './pocketBase.ts';
import { describedCollections } from './scripts.ts';

const [standIn, real] = await Promise.all([startLibraryServer(), startPocketBase()]);
afterAll(() => Promise.all([standIn.end(), real?.end()]));
const servers = { 'the stand-in': standIn.url, ...(real && { PocketBase: real.url }) };

type Values = Readonly<Record<string, unknown>>;
type Row = [
  by: 'guest' | 'ada' | 'bora',
  ask: string,
  gives: Values | null,
  status: number,
  answer?: object,
  name?: string,
];

const TIME = expect.stringMatching(/^\d{4}-\d\d-\d\d \d\d:\d\d:\d\d\.\d{3}Z$/);
const NO_DETAILS = { status: 400, data: {} };
const none = { items: [], totalItems: 0 };
const run = newId();
const id = newId();
const account = { password: 'password1', passwordConfirm: 'password1', role: 'editor' };
const ada = { ...account, name: 'Ada', email: `ada.${run}@firma.com` };
const bora = { ...account, name: 'Bora', email: `bora.${run}@firma.com` };
/** A password of more bytes than the server takes. */
const LONG = 'ş'.repeat(40);
const drawing = {
  id,
  title: `Flanş 50% "${run}"`,
  tags: '["DN 50","TIG"]',
  standard: 'ISO',
  vnl: '{"a":1}',
  thumb: 'PNG',
};
const fault = (field: string, code: unknown = expect.any(String)) => ({ status: 400, data: { [field]: { code } } });
const mine = `title ~ "${run}"`;

// One request to a row, in the order of a day with the library. "$first.updated" is what the answer named "first" holds.
// biome-ignore format: a table is read by columns
const ROWS: Row[] = [
  ['guest', 'POST users', { ...ada, role: 'admin' }, 400, NO_DETAILS],
  ['guest', 'POST users', { ...ada, password: 'short', passwordConfirm: 'short' }, 400, fault('password')],
  ['guest', 'POST users', { ...ada, email: '' }, 400, fault('email', 'validation_required')],
  ['guest', 'POST users', { ...ada, passwordConfirm: 'password2' }, 400, fault('passwordConfirm')],
  ['guest', 'POST users', { ...ada, password: LONG, passwordConfirm: LONG }, 400, NO_DETAILS],
  ['guest', 'POST users', ada, 200, { name: 'Ada', role: 'editor' }],
  ['guest', 'POST users', ada, 400, fault('email', 'validation_not_unique')],
  ['guest', 'POST users', bora, 200],
  ['guest', 'POST users/auth-with-password', { identity: ada.email, password: 'wrong' }, 400, NO_DETAILS],
  ['guest', 'POST users/auth-with-password', { identity: ada.email, password: 'password1' }, 200, { token: expect.any(String) }, 'ada'],
  ['guest', 'POST users/auth-with-password', { identity: bora.email, password: 'password1' }, 200, {}, 'bora'],
  ['guest', 'POST users/auth-refresh', {}, 401],
  ['ada',   'POST users/auth-refresh', {}, 200, { record: { name: 'Ada', email: ada.email } }],
  ['ada',   'PATCH users/$ada.record.id', { role: 'admin' }, 404],
  ['ada',   'PATCH users/$ada.record.id', { password: 'password2', passwordConfirm: 'password2' }, 400, fault('oldPassword')],

  ['guest', 'POST drawings', { ...drawing, owner: '$ada.record.id' }, 400, NO_DETAILS],
  ['bora',  'POST drawings', { ...drawing, owner: '$ada.record.id' }, 400, NO_DETAILS],
  ['ada',   'POST drawings', { ...drawing, owner: '$ada.record.id', revNote: 'ilk' }, 200, { id, tags: ['DN 50', 'TIG'], deleted: false, created: TIME, updated: TIME }, 'first'],
  ['ada',   'POST drawings', { ...drawing, owner: '$ada.record.id' }, 400, fault('id', 'validation_not_unique')],
  ['ada',   'POST drawings', { ...drawing, id: '', standard: 'AS', owner: '$ada.record.id' }, 400, fault('standard')],
  ['guest', `GET drawings/${id}`, null, 404],
  ['guest', 'GET drawings', null, 200, none],
  ['guest', 'GET nowhere', null, 404],
  ['bora',  'GET drawings', { filter: mine, expand: 'owner,updatedBy' }, 200, { page: 1, totalItems: 1, totalPages: 1, items: [{ id, expand: { owner: { name: 'Ada' }, updatedBy: { name: 'Ada' } } }] }],
  ['bora',  'GET drawings', { filter: `${mine} && tags ~ "\\"DN 50\\""`, fields: 'id', skipTotal: 1 }, 200, { totalItems: -1, items: [{ id }] }],
  ['bora',  'GET drawings', { filter: `${mine} && (tags ~ "DN 5\\"" || id = "${run}")` }, 200, none],
  ['bora',  'GET drawings', { filter: `${mine} && title ~ "fLAN"` }, 200, { totalItems: 1 }],
  ['bora',  'GET drawings', { filter: `${mine} && title ~ "FLANŞ"` }, 200, none],
  ['bora',  'GET drawings', { filter: `${mine} && title ~ "Fl%50%"` }, 200, { totalItems: 1 }],
  ['bora',  'GET drawings', { filter: `${mine} && title ~ "%Fl%50\\%"` }, 200, none],
  ['bora',  'GET drawings', { filter: `${mine} && created > "$first.created"` }, 200, none],
  ['bora',  'GET drawings', { filter: `${mine} && created > "2025-03-07 10:00:00.123Z"` }, 200, { totalItems: 1 }],
  ['bora',  'GET drawings', { filter: 'title ~ ' }, 400, NO_DETAILS],
  ['bora',  'GET drawings', { filter: 'colour = 1' }, 400, NO_DETAILS],
  ['bora',  'GET drawings', { sort: '-colour' }, 400, NO_DETAILS],
  ['bora',  'GET drawings', { filter: `${mine} || id = "${'x'.repeat(3500)}"` }, 400, NO_DETAILS],

  ['bora',  `PATCH drawings/${id}`, { title: 'Benim' }, 404],
  ['ada',   `PATCH drawings/${id}`, { 'owner+': '$bora.record.id' }, 404],
  ['ada',   `PATCH drawings/${id}`, { vnl: '{"a":2}', revNote: 'boy', baseUpdated: '$first.updated' }, 200, { title: drawing.title, updated: TIME }, 'second'],
  ['ada',   `PATCH drawings/${id}`, { vnl: '{"a":3}', baseUpdated: '$first.updated' }, 409, { data: { updated: { code: expect.any(String), message: '$second.updated.' } } }],
  ['bora',  'GET revisions', { filter: `drawing = "${id}"`, sort: '-rev', expand: 'editedBy' }, 200, { items: [{ rev: 2, note: 'boy', expand: { editedBy: { name: 'Ada' } } }, { rev: 1, note: 'ilk' }] }],
  ['ada',   'POST revisions', { drawing: id, rev: 9 }, 403],

  ['bora',  'POST favorites', { user: '$bora.record.id', drawing: id }, 200, {}, 'star'],
  ['bora',  'POST favorites', { user: '$bora.record.id', drawing: id }, 400],
  ['ada',   'GET favorites', { filter: `drawing = "${id}"` }, 200, none],
  ['ada',   'DELETE favorites/$star.id', null, 404],
  ['bora',  'DELETE favorites/$star.id', null, 204],

  ['bora',  'POST comments', { drawing: id, author: '$ada.record.id', text: 'Selam' }, 400, NO_DETAILS],
  ['bora',  'POST comments', { drawing: id, author: '$bora.record.id', text: 'Selam' }, 200, {}, 'comment'],
  ['bora',  'POST notifications', { user: '$ada.record.id', actor: '$bora.record.id', kind: 'comment', drawing: id, comment: '$comment.id', text: 'Selam', read: false }, 200, {}, 'notice'],
  ['bora',  'GET notifications', { filter: 'read = false' }, 200, none],
  ['ada',   'GET notifications', { filter: 'read = false', expand: 'actor,drawing' }, 200, { items: [{ expand: { actor: { name: 'Bora' }, drawing: { id } } }] }],
  ['ada',   'PATCH notifications/$notice.id', { read: true }, 200, { read: true }],
  ['ada',   'DELETE comments/$comment.id', null, 404],
  ['bora',  'DELETE comments/$comment.id', null, 204],
  ['ada',   'GET notifications', { filter: 'id = "$notice.id"' }, 200, none],
  ['ada',   'POST chat_messages', { channel: 'genel', author: '$ada.record.id', text: '', drawings: [id], image: 'PNG' }, 200, { drawings: [id], image: expect.stringMatching(/^image_\w+\.png$/) }, 'message'],
  ['bora',  'GET chat_messages', { filter: 'channel = "genel"', perPage: 1, sort: '-created', expand: 'author,drawings,drawings.owner' }, 200, { items: [{ expand: { author: { name: 'Ada' }, drawings: [{ id, expand: { owner: { name: 'Ada' } } }] } }] }],

  ['guest', 'GET templates', { sort: 'category,title' }, 200, { items: expect.any(Array) }],
  ['ada',   'POST templates', { title: 'T', vnl: '{}' }, 400, NO_DETAILS],
  ['guest', 'GET releases', { sort: '-created' }, 200],
  ['guest', 'POST installs', { id: run, installId: run, secret: 'a'.repeat(48), lastSeen: '2026-01-01T10:00:00.000Z' }, 200, { lastSeen: '2026-01-01 10:00:00.000Z' }],
  ['guest', `PATCH installs/${run}`, { secret: 'b'.repeat(48), opens: 2 }, 404],
  ['guest', `PATCH installs/${run}`, { secret: 'a'.repeat(48), opens: 2 }, 200, { opens: 2 }],
  ['ada',   'GET installs', null, 200, none],
  ['guest', 'POST error_reports', { installId: run, message: 'x', count: 1 }, 200],

  ['ada',   `PATCH drawings/${id}`, { deleted: true }, 200, { deleted: true }],
  ['ada',   `PATCH drawings/${id}`, { vnl: '{"a":4}' }, 404],
  ['bora',  `GET drawings/${id}`, null, 200, { deleted: true }],
];

/** The value with what earlier answers hold, and anything in an expected object that is not named there left open. */
function filled(value: unknown, seen: Values): unknown {
  if (typeof value === 'string')
    return value.replace(/\$(\w+)((?:\.\w+)+)/g, (_, name, path) => {
      const found = path
        .slice(1)
        .split('.')
        .reduce((at: Values, key: string) => at[key] as Values, seen[name] as Values);
      return `${found}`;
    });
  if (Array.isArray(value)) return value.map((one) => filled(one, seen));
  if (value?.constructor !== Object) return value;
  return Object.fromEntries(Object.entries(value).map(([name, one]) => [name, filled(one, seen)]));
}

const PNG = new Uint8Array([0x89, 0x50, 0x4e, 0x47, 0x0d, 0x0a, 0x1a, 0x0a]);

/** What holds files goes as a form, everything else as JSON. */
function bodyOf(values: Values): FormData | string {
  if (!['vnl', 'thumb', 'image'].some((name) => name in values)) return JSON.stringify(values);
  const form = new FormData();
  for (const [name, value] of Object.entries(values))
    for (const one of [value].flat()) {
      if (one === 'PNG') form.append(name, new File([PNG], `${name}.png`, { type: 'image/png' }));
      else if (name === 'vnl') form.append(name, new File([`${one}`], 'drawing.vnl', { type: 'application/json' }));
      else form.append(name, `${one}`);
    }
  return form;
}

describe.each(Object.entries(servers))('%s', (_, url) => {
  const seen: Record<string, { token: string }> = {};

  test.each<Row>(ROWS)('%s: %s', async (by, ask, gives, status, answer = {}, name = '') => {
    const [method = '', path = ''] = `${filled(ask, seen)}`.split(' ');
    const [collection, rest] = path.split('/');
    const address = new URL(
      `/api/collections/${collection}/${rest?.startsWith('auth') ? '' : 'records/'}${rest ?? ''}`.replace(/\/$/, ''),
      url,
    );
    const values = filled(gives ?? {}, seen) as Values;
    const isRead = method === 'GET';
    if (isRead) for (const [key, value] of Object.entries(values)) address.searchParams.set(key, `${value}`);
    const body = isRead || !gives ? undefined : bodyOf(values);
    const headers = new Headers({ Authorization: seen[by]?.token ?? '' });
    if (typeof body === 'string') headers.set('Content-Type', 'application/json');
    const response = await fetch(address, { method, headers, body });
    const text = await response.text();
    expect([response.status, text]).toEqual([status, expect.any(String)]);
    const content = text && JSON.parse(text);
    if (status !== 204) expect(content).toMatchObject(filled(answer, seen) as object);
    if (name) seen[name] = content;
  });

  test('it tells that its hooks are there', async () => {
    expect((await fetch(`${url}/api/library-hooks`)).status).toBe(204);
  });

  test('a file is read by its stored name, without signing in', async () => {
    const headers = { Authorization: seen.bora?.token ?? '' };
    const answer = await fetch(`${url}/api/collections/drawings/records/${id}`, { headers });
    const { vnl } = (await answer.json()) as { vnl: string };
    expect(await (await fetch(`${url}/api/files/drawings/${id}/${vnl}`)).text()).toBe('{"a":2}');
  });
});

test.each([
  ['import-comments.json', ['comments', 'notifications']],
  ['import-chat.json', ['chat_messages']],
])('what administrators import from %s is what the migration makes', async (file, names) => {
  const imported = JSON.parse(await readFile(new URL(`../../server/${file}`, import.meta.url), 'utf8'));
  const described = describedCollections().filter(({ name }) => names.includes(name));
  // The panel takes only fields that have an id: the one that the server itself gives them.
  for (const { fields } of described)
    for (const field of fields) Object.assign(field, { id: field.type + crc32(field.name) });
  expect(imported).toEqual(described);
});
