import { readFile, rm, writeFile } from 'node:fs/promises';
import path from 'node:path';
import { isJson } from '#backend/data/recordText.ts';
import { DATA_FILE } from '#backend/data/rootNames.ts';
import { listFiles } from '#backend/files/verifiedCopy.ts';
import { decodeText } from '#bridge/fileText.ts';
import { DATA_KINDS, type DataKind } from '#bridge/records.ts';
import { chance, pick } from '../chance.ts';
import type { Version } from '../judge.ts';
import type { Page } from '../Page.ts';
import type { Site } from '../Site.ts';

const ODD = ['null', '0', '""', '[]', '{}', '[null]', '{"projects":7,"kind":"file","path":{}}', '['.repeat(1e5), 'NaN'];

const within = (bytes: Buffer) => Math.floor(Math.random() * bytes.length);

/** What happens to a file; null removes it. */
const HARMS: ((bytes: Buffer) => Buffer | null)[] = [
  () => null,
  () => Buffer.from(pick(ODD)),
  (bytes) => bytes, // of another record
  (bytes) => bytes.subarray(0, within(bytes)),
  (bytes) => Buffer.concat([bytes.subarray(bytes.length / 2), bytes]),
  (bytes) => Buffer.from(bytes).fill(Math.random() * 256, within(bytes)),
  (bytes) => Buffer.concat([Buffer.from([0xef, 0xbb, 0xbf]), bytes]),
];

/** Record files are cut, mixed up and filled with odd values: the newest copy takes their place, and the bytes are kept. */
export async function damage(site: Site): Promise<void> {
  site.largest = 200_000;
  let page = await site.open();
  for (let run = 0; run < 4; run++) {
    await page.saveAll();
    await page.saveAll();
    if (chance(0.5)) await page.close();
    else await page.kill();
    const harmed = new Map<DataKind, Harmed>();
    for (const kind of DATA_KINDS.filter(() => chance(0.6))) harmed.set(kind, await harm(site, page, kind));
    page = await site.open();
    const copies = (await listFiles(site.root)).filter((rel) => rel.includes('.bozuk-'));
    const kept = await Promise.all(copies.map((rel) => readFile(path.join(site.root, rel))));
    for (const [kind, { expected, bytes }] of harmed) {
      if (page.known(kind) !== expected) site.judge.fault(`An older copy has taken the place of ${kind}`, kind);
      if (bytes && !kept.some((copy) => copy.equals(bytes))) site.judge.fault(`The damaged ${kind} was not kept`, kind);
    }
  }
  await site.check();
}

interface Harmed {
  /** What the next start has to show; null for odd content that is sound, and stays. */
  expected: Version | null;
  /** What has to be kept. */
  bytes: Buffer | null;
}

async function harm(site: Site, page: Page, kind: DataKind): Promise<Harmed> {
  const { judge, root } = site;
  const file = path.join(root, 'Veri', DATA_FILE[kind]);
  const current = page.known(kind);
  const bytes = pick(HARMS)(Buffer.from(page.known(chance(0.3) ? pick(DATA_KINDS) : kind)?.text ?? ''));
  if (bytes) await writeFile(file, bytes);
  else await rm(file);
  judge.note(`${kind} is harmed`, kind);
  site.count('harmed files');

  const text = bytes && decodeText(bytes);
  if (current && text === current.text) return { expected: current, bytes: null };
  if (current) judge.forgive(current);
  if (text !== null && isJson(text)) {
    judge.putOdd(kind, text);
    return { expected: null, bytes: null };
  }
  const backups = (await listFiles(root)).filter((rel) => rel.endsWith(`_${kind}.json`));
  const expected = await judge.newest([`${file}.bak`, ...backups.map((rel) => path.join(root, rel))]);
  if (expected) judge.mayReturn(expected);
  return { expected, bytes };
}
