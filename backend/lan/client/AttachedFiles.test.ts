/*
 * Tries AttachedFiles on real files in a temporary folder, with a transport made of spies. The
 * fake `ops` answers with an accepted record, or with a refusal once `reason` is set; an accepted
 * record goes into the RecordCopy, where later calls look the attachment up. `isOnline` and
 * `reason` are read at each call, so a test can switch them midway.
 */
import { mkdir, mkdtemp, readFile, rm, writeFile } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import path from 'node:path';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { sha256Hex } from '#backend/files/digest.ts';
import type { SyncOp } from '../protocol/ops.ts';
import type { SyncTransport } from '../protocol/SyncTransport.ts';
import { AttachedFiles } from './AttachedFiles.ts';
import { RecordCopy } from './RecordCopy.ts';

const id = crypto.randomUUID();
const ref = `cert/${id}/Sertifika.pdf`;
const sha256 = sha256Hex('içerik');

let attachDir = '';
let isOnline = true;
let reason: string | undefined;
const blobHas = vi.fn(async () => false);
const blobPut = vi.fn(async () => {});
const blobGet = vi.fn((_: string, file: string) => writeFile(file, 'içerik'));
const onRefused = vi.fn();
let files: AttachedFiles;

beforeEach(async () => {
  attachDir = await mkdtemp(path.join(tmpdir(), 'trivane-files-'));
  [isOnline, reason] = [true, undefined];
  // Sets the call counts back, which the tests with toHaveBeenCalledOnce rely on.
  vi.clearAllMocks();
  const transport = {
    ...{ local: false, blobHas, blobPut, blobGet },
    // Takes the first operation alone, since AttachedFiles sends them one by one.
    async ops([op]: [SyncOp]) {
      const { opId, rk, set = {}, action, baseRev } = op;
      if (reason) return [{ opId, rk, status: 'invalid', reason }];
      const record = { rk, d: set, rev: baseRev + 1, seq: 1, at: '', by: { deviceId: '', user: '' } };
      return [{ opId, rk, status: 'ok', record: { ...record, ...(action === 'delete' && { deleted: true }) } }];
    },
  } as unknown as SyncTransport;
  const copy = new RecordCopy(undefined);
  files = new AttachedFiles({ transport, copy, attachDir, now: Date.now, isOnline: () => isOnline, onRefused });
});
afterEach(() => rm(attachDir, { recursive: true }));

test('a file is uploaded once, and downloaded where it is missing', async () => {
  await files.register(ref, sha256, 7);
  // From here the server has the content, so the second reference sends its record without an
  // upload.
  blobHas.mockResolvedValue(true);
  await files.register(`cert/${crypto.randomUUID()}/kopya.pdf`, sha256, 7);
  expect(blobPut).toHaveBeenCalledOnce();
  // The fake download writes straight to the path and makes no folder.
  await mkdir(path.join(attachDir, 'cert', id), { recursive: true });
  expect(await readFile((await files.path(ref)) ?? '', 'utf8')).toBe('içerik');
  // The first call has put the file there, so this one downloads nothing.
  await files.path(ref);
  expect(blobGet).toHaveBeenCalledOnce();
  expect(await files.path('../x/y')).toBeNull();
});

test('what the server does not take is told', async () => {
  await expect(files.register('cert/x', sha256, 7)).rejects.toThrow('Geçersiz ek.');
  reason = 'Ek içeriği sunucuda yok (önce yüklenmeli).';
  await expect(files.register(ref, sha256, 7)).rejects.toThrow(reason);
  const own = path.join(attachDir, 'own.pdf');
  await writeFile(own, 'içerik');
  // A refusal while online does not stop the takeover: it goes to onRefused under the file's base
  // name.
  await files.takeOver([ref], async () => own);
  expect(onRefused).toHaveBeenCalledWith(`own.pdf: ${reason}`);
});

test('without a connection nothing is attached or removed', async () => {
  await files.register(ref, sha256, 7);
  isOnline = false;
  await expect(files.register(ref, sha256, 7)).rejects.toThrow('ek eklenemez');
  await expect(files.remove(ref)).rejects.toThrow('ek kaldırılamaz');
  // The copy has no record of this one, so there is nothing to remove, and the connection is not
  // asked for.
  await expect(files.remove(`cert/${crypto.randomUUID()}/x`)).resolves.toBeUndefined();
});
