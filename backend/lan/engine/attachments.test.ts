import { randomUUID } from 'node:crypto';
import { mkdir, readdir, readFile, rm, writeFile } from 'node:fs/promises';
import path from 'node:path';
import { Readable } from 'node:stream';
import { expect, test, vi } from 'vitest';
import { sha256Hex } from '#backend/files/digest.ts';
import { exists } from '#backend/files/missingFile.ts';
import { listFiles } from '#backend/files/verifiedCopy.ts';
import { dayStamp } from '#model/days.ts';
import { as, del, newRoot, openEngine, put } from './engine.fixture.ts';

const disk = vi.hoisted(() => ({ free: 2 ** 40 }));
vi.mock('node:fs/promises', async (load) => ({
  ...(await load<typeof import('node:fs/promises')>()),
  statfs: async () => ({ bavail: disk.free, bsize: 1 }),
}));

const CONTENT = 'Röntgen raporu';
const SHA = sha256Hex(CONTENT);
const ID = randomUUID();
const RK = `att.meta|${ID}`;
const META = { id: ID, scope: 'ndt', name: 'IMG_1.JPG', sha256: SHA, size: 15 };
const stream = (...chunks: string[]) => Readable.from(chunks.map((chunk) => Buffer.from(chunk)));

test('content comes first, then its record; the file follows both ways', async () => {
  const { engine, store } = await openEngine(await newRoot());
  const file = path.join(store.attachDir, 'ndt', ID, 'IMG_1.JPG');
  const [early] = await engine.applyOps([put(RK, 0, META)], as('can'));
  expect(early).toMatchObject({ status: 'invalid', reason: 'Ek içeriği sunucuda yok (önce yüklenmeli).' });

  await engine.putBlob(SHA, stream('Röntgen', ' raporu'));
  expect(await engine.applyOps([put(RK, 0, META)], as('can'))).toMatchObject([{ status: 'ok' }]);
  expect(await readFile(file, 'utf8')).toBe(CONTENT);

  await rm(path.join(store.dataDir, 'lan', 'bloblar'), { recursive: true }); // only the file itself is left
  expect(await engine.blobPath(SHA)).toBe(file);
  await engine.applyOps([del(RK, 1)], as('can'));
  const aside = path.join(store.attachDir, '_kaldırılan', dayStamp(), `ndt_${ID}`);
  expect([await exists(file), await readdir(aside)]).toEqual([false, ['IMG_1.JPG']]);
  expect(await engine.blobPath(SHA)).toBeUndefined();
  expect(await engine.applyOps([put(RK, 2, {})], as('can'))).toMatchObject([{ status: 'ok' }]);
  expect(await readFile(file, 'utf8')).toBe(CONTENT);
});

test('nobody gets into the folder of another attachment', async () => {
  const { engine } = await openEngine(await newRoot());
  await engine.putBlob(SHA, stream(CONTENT));
  const id = ID.toUpperCase();
  const [, twin] = await engine.applyOps([put(RK, 0, META), put(`att.meta|${id}`, 0, { ...META, id })], as('can'));
  expect(twin?.reason).toBe('Geçersiz ek kimliği.');
});

// biome-ignore format: a table is read by columns
test.each<[reason: string | undefined, change: object]>([
  [undefined,                 {}],
  [undefined,                 { name: 'çizim 2.Pdf' }],
  ['Geçersiz ek kimliği.',    { id: randomUUID() }],
  ['Geçersiz ek kapsamı.',    { scope: '../x' }],
  ['Geçersiz dosya adı.',     { name: '../a.pdf' }],
  ['Geçersiz dosya adı.',     { name: '..' }],
  ['Geçersiz dosya adı.',     { name: 'aux.tar.gz' }],
  ['Geçersiz dosya adı.',     { name: 'a\n.pdf' }],
  ['Geçersiz dosya adı.',     { name: 'a.tmp' }],
  ['Geçersiz SHA-256.',       { sha256: SHA.toUpperCase() }],
  ['Geçersiz boyut.',         { size: 104_857_601 }],
])('the record of an attachment: %s %j', async (reason, change) => {
  const { engine } = await openEngine(await newRoot());
  await engine.putBlob(SHA, stream(CONTENT));
  const [result] = await engine.applyOps([put(RK, 0, { ...META, ...change })], as('can'));
  expect(result?.reason).toBe(reason);
});

test('content that is not what it should be leaves nothing behind', async () => {
  const { engine, store } = await openEngine(await newRoot());
  const mega = Buffer.alloc(1024 * 1024);
  const endless = Readable.from(Array.from({ length: 102 }, () => mega));
  await expect(engine.putBlob(SHA, endless)).rejects.toMatchObject({ code: 'TOO_LARGE' });
  expect(endless.destroyed).toBe(false); // a request has to be answered yet
  await expect(engine.putBlob(SHA, stream('x'))).rejects.toMatchObject({ code: 'BAD_HASH' });
  await expect(engine.putBlob('../x', stream('x'))).rejects.toThrow('Geçersiz SHA-256.');
  disk.free = 1_000_000_000; // the records need it
  await expect(engine.putBlob(SHA, stream(CONTENT))).rejects.toMatchObject({ code: 'DISK_FULL' });
  disk.free *= 2;
  expect(await listFiles(path.join(store.dataDir, 'lan', 'bloblar'))).toEqual([]);
  await engine.putBlob(SHA, stream(CONTENT));
  await engine.putBlob(SHA, stream('sent again'));
  expect(await readFile((await engine.blobPath(SHA)) ?? '', 'utf8')).toBe(CONTENT);
});

test('files from before the LAN get their records, and records their files', async () => {
  const { engine, store } = await openEngine(await newRoot());
  await engine.putBlob(SHA, stream(CONTENT));
  await engine.applyOps([put(RK, 0, META)], as('can'));
  await rm(path.join(store.attachDir, 'ndt'), { recursive: true }); // the disk was full when it was copied
  const old = randomUUID();
  for (const place of [`welders/${old}/Sertifika.PDF`, `_kaldırılan/${randomUUID()}/a.pdf`, 'welders/x/a.pdf']) {
    await mkdir(path.dirname(path.join(store.attachDir, place)), { recursive: true });
    await writeFile(path.join(store.attachDir, place), 'x');
  }
  expect(await engine.registerExistingAttachments()).toBe(1);
  expect(engine.history(`att.meta|${old}`)).toMatchObject([
    { d: { id: old, scope: 'welders', name: 'Sertifika.PDF', sha256: sha256Hex('x'), size: 1 } },
  ]);
  expect(await readFile(path.join(store.attachDir, 'ndt', ID, 'IMG_1.JPG'), 'utf8')).toBe(CONTENT);
  expect(await engine.registerExistingAttachments()).toBe(0);
});

test('an old content that no record names goes, and nothing is lost with it', async () => {
  let now = Date.now();
  const { engine, store } = await openEngine(await newRoot(), { now: () => now });
  const names = ['never attached', 'named', 'never named', 'removed', 'lost'] as const;
  const metas = names.map((name) => ({ ...META, id: randomUUID(), sha256: sha256Hex(name), size: name.length }));
  const [, named, , removed, lost] = metas;
  for (const name of names) await engine.putBlob(sha256Hex(name), stream(name));
  const rk = (meta?: typeof META) => `att.meta|${meta?.id}`;
  const attached = metas.slice(1).map((meta) => put(rk(meta), 0, meta));
  const docs = [{ ref: `ndt/${named?.id}/${META.name}` }];
  await engine.applyOps([...attached, put('wd.welder|a', 0, { id: 'a', docs })], as('can'));
  await engine.applyOps([del(rk(removed), 1), del(rk(lost), 1)], as('can'));
  const aside = path.join(store.attachDir, '_kaldırılan', dayStamp(new Date(now)));
  await rm(path.join(aside, `ndt_${lost?.id}`), { recursive: true });

  const left = async () => {
    await engine.registerExistingAttachments();
    const there = await listFiles(path.join(store.dataDir, 'lan', 'bloblar'));
    return names.filter((name) => there.some((file) => file.endsWith(sha256Hex(name))));
  };
  expect(await left()).toEqual(names);
  now += 31 * 86_400_000;
  expect(await left()).toEqual(['named', 'lost']);
  expect(await readFile((await engine.blobPath(sha256Hex('never named'))) ?? '', 'utf8')).toBe('never named');
  expect(await engine.applyOps([put(rk(removed), 2, {})], as('can'))).toMatchObject([{ status: 'ok' }]);
});

test('a removed attachment comes back with a record file that names it', async () => {
  const { engine, store } = await openEngine(await newRoot());
  await engine.putBlob(SHA, stream(CONTENT));
  await engine.applyOps([put(RK, 0, META), put('wd.welder|a', 0, { id: 'a' })], as('can'));
  await engine.applyOps([del(RK, 1)], as('can'));
  await engine.flush();
  const docs = [{ ref: `ndt/${ID}/IMG_1.JPG` }];
  await writeFile(store.file('welders'), JSON.stringify({ welders: [{ id: 'a', docs }] }));
  await engine.reconcileFromDisk();
  expect(engine.history(RK).at(-1)?.d).toEqual(META);
  expect(await readFile(path.join(store.attachDir, 'ndt', ID, 'IMG_1.JPG'), 'utf8')).toBe(CONTENT);
});
