// A page of a shared folder's drawings, and a search among them, beside reading what has to be read for it.
import { mkdir, mkdtemp, rm, writeFile } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import path from 'node:path';
import { median } from './median.ts';
import { openPage } from './openPage.ts';
import { within } from './within.ts';

const [DRAWINGS, RUNS] = [10_000, 25];

const PAGE = `
  const root = ({ folderPath }) => folderPath;
  const timed = async (work) => {
    const begin = performance.now();
    await work();
    return performance.now() - begin;
  };
  globalThis.baseline = () => timed(async () => {
    const folder = root(await api.library.getConfig());
    const [index] = await Promise.all([
      api.library.fs({ op: 'readFile', path: folder + '/index.json' }),
      api.library.fs({ op: 'readdir', path: folder + '/drawings' }),
    ]);
    JSON.parse(new TextDecoder().decode(index.value));
  });
  globalThis.list = async (query) => {
    const library = await getProvider();
    return timed(() => library.list(query));
  };`;

const ASKED = [
  ['a page', {}],
  ['a search', { query: 'flanş 77', page: 2, perPage: 12 }],
] as const;

export default async function bench(): Promise<void> {
  const root = await mkdtemp(path.join(tmpdir(), 'trivane-bench-library-'));
  await fill(root);
  const page = path.join(import.meta.dirname, '../dist/kit');
  const config = { 'library/config.json': JSON.stringify({ mode: 'folder', folderPath: root, userName: 'Ayşe' }) };
  const { js, end } = await openPage({ page, start: '/dev/app.html' }, config);
  try {
    while (!(await js('globalThis.getProvider !== undefined')));
    await js(`{${PAGE}}`);
    const times = [[], ...ASKED.map((): number[] => [])] as number[][];
    for (let run = 0; run < RUNS; run++)
      for (const [place, call] of [
        'baseline()',
        ...ASKED.map(([, query]) => `list(${JSON.stringify(query)})`),
      ].entries())
        times[place]?.push(await js(call));
    const [baseline = 0, ...medians] = times.map(median);
    console.log(
      `${DRAWINGS} drawings in a folder, ms (median of ${RUNS}); its index and names alone ${baseline.toFixed(0)}`,
    );
    for (const [place, ms] of medians.entries())
      console.log(`  ${ASKED[place]?.[0].padEnd(10)}${ms.toFixed(0).padStart(5)}   ${within(ms / baseline, 1.5)}`);
  } finally {
    await end();
    await rm(root, { recursive: true });
  }
}

/** Fills a folder as `FolderProvider` leaves it. */
async function fill(root: string): Promise<void> {
  const items = Array.from({ length: DRAWINGS }, (_, place) => {
    const id = `${place}`.padStart(15, 'a');
    const at = new Date(Date.UTC(2025, 0, 1) + ((place * 7919) % DRAWINGS) * 60_000).toISOString();
    const [ownerId, updatedById] = [`Kullanıcı ${place % 40}`, `Kullanıcı ${place % 7}`];
    return {
      ...{ id, title: `Flanş ${place}`, tags: ['DN 50', 'TIG'], standard: 'ISO', ownerId, ownerName: ownerId },
      ...{ createdAt: at, updatedAt: at, deleted: false, updatedById, updatedByName: updatedById },
      thumbUrl: `${root}/drawings/${id}/thumb.png`,
    };
  });
  for (const meta of items) {
    const folder = path.join(root, 'drawings', meta.id);
    await mkdir(folder, { recursive: true });
    await writeFile(path.join(folder, 'meta.json'), JSON.stringify({ meta, revisions: [], nextRev: 1 }));
  }
  await writeFile(path.join(root, 'index.json'), JSON.stringify({ version: 1, items }));
}
