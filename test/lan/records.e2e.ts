/*
 * Follows records and attachments between computers that set up a server, join it, leave it and
 * start again. Most steps go through the page or its back end, and the outcome is read where it
 * counts: in what another computer shows, in files on the disk or in the server's journal of
 * changes. Because edits travel in the background, checks on another computer mostly poll. Steps
 * after which the page loads anew are wrapped in `reloaded`.
 */
import { readFile, writeFile } from 'node:fs/promises';
import path from 'node:path';
import { expect, test } from 'vitest';
import type { ImportedAttachments } from '#bridge/attachments.ts';
import type { Counts, ImportCounts } from '#bridge/lan.ts';
import { createDocument, serializeDocument } from '#model/drawing/document.ts';
import { fieldsIn } from '../app/fields.ts';
import { until } from '../app/until.ts';
import type { Computer } from './computer.ts';
import { add, choose, end, expectShown, setUpServer, signIn, start, statusOf, twoComputers } from './computers.ts';

/**
 * The raw text, so that a comparison also notices a record that was merely rewritten.
 */
const welders = (computer: Computer) => readFile(path.join(computer.folder, 'data/Veri/welders.json'), 'utf8');

test('a computer becomes the server; others join it with their own records or without any, and all work together', async () => {
  const server = await start();
  await add(server, 'A');
  await setUpServer(server);
  await expectShown(server, 'A');

  const site = await start();
  await choose(site);
  await expectShown(site, ''); // still its own
  expect(await site.reloaded(() => signIn(site))).toEqual({ ok: true });
  await expectShown(site, 'A');
  expect(await add(site, 'B')).toBe(true);
  await expectShown(server, 'A B');

  const office = await start();
  await add(office, 'C');
  // Kept from before the join. Both the backup and the records after leaving the network must
  // equal it to the letter.
  const own = await welders(office);
  await choose(office);
  // Having a record of its own, this computer isn't joined by signing in, unlike the empty one
  // above. It goes on showing C until `lan.joinWithLocal`.
  expect(await signIn(office)).toEqual({ ok: true, needsJoin: true });
  await expectShown(office, 'C');
  const preview = await office.ask<ImportCounts>('lan.joinPreview');
  expect(preview).toMatchObject({ conflicts: 0, same: 0, kinds: { welders: { added: 1 } } });
  const view = () => office.js('useStore.getState().view');
  await office.js(`useStore.getState().setView('tools')`);
  const joined = await office.reloaded(() => office.ask<Counts & { backup: string }>('lan.joinWithLocal'));
  // The join has to add just what the preview announced.
  expect(joined).toMatchObject({ added: preview.added, conflicts: 0 });
  for (const computer of [server, site, office]) await expectShown(computer, 'A B C');
  expect(await readFile(path.join(joined.backup, 'welders.json'), 'utf8')).toBe(own);

  // Leaving brings back the computer's own records from before: C alone, without the A and B of
  // the others. The open view outlasts both this reload and that of the join.
  await office.reloaded(() => office.ask('lan.setMode', 'off'));
  await expectShown(office, 'C');
  expect(await welders(office)).toBe(own);
  expect(await view()).toBe('tools');
  await office.reloaded(() => choose(office)); // it was joined before
  expect(await statusOf(office)).toMatchObject({ joined: true });
  await expectShown(office, 'A B C');

  // For the server, the shared records are its own, so nothing disappears when it turns the
  // network off.
  await server.js(`useStore.getState().setView('field')`);
  await server.reloaded(() => server.ask('lan.setMode', 'off'));
  await expectShown(server, 'A B C');
  expect(await server.js('useStore.getState().view')).toBe('field');
});

test('a file that somebody attaches opens on every computer, after the removal was undone, too', async () => {
  const [server, site] = [await start(), await start()];
  const file = path.join(server.folder, 'Sertifika Şef.pdf');
  await writeFile(file, 'of the server');
  // The file has to be dropped on the page first, because the back end takes only paths that it
  // has heard of. Until then the import adds nothing, `until` gets undefined and asks again.
  const attach = async (computer: Computer) => {
    await computer.drop('main', file);
    return until(async () => {
      const { added } = await computer.ask<ImportedAttachments>('attachments.importPaths', 'cert', [file]);
      return added[0]?.ref; // none before the back end has heard of the file
    }) as Promise<string>;
  };
  /** What the computer finds for the reference; null when there is nothing. */
  const content = async (computer: Computer, ref: string) => {
    const copy = await computer.ask<{ path: string } | null>(
      'archive.copyAttachment',
      ref,
      'Kaynakçılar/Ali/kopya.pdf',
    );
    return copy && readFile(copy.path, 'utf8');
  };
  // Attached and stored before there was a server, so the site can have it only by fetching it
  // from there.
  const old = await attach(server); // from before the LAN
  await add(server, 'A');
  await setUpServer(server);
  await choose(site);
  await site.reloaded(() => signIn(site));
  await expect.poll(() => content(site, old)).toBe('of the server');
  // The same path with other content: the reference, not the name of the file, has to decide what
  // is opened.
  await writeFile(file, 'of the site');
  const fresh = await attach(site);
  expect(await content(server, fresh)).toBe('of the site');
  // The removal and its undo are made on the site but looked up on the server, so both have to
  // take effect there.
  await site.ask('attachments.remove', fresh);
  expect(await content(server, fresh)).toBeNull();
  await site.ask('attachments.restore', fresh);
  expect(await content(server, fresh)).toBe('of the site');

  const office = await start();
  await writeFile(file, 'from the office');
  const own = await attach(office);
  // The weld carries the reference into the records that are joined. The size is that of the text:
  // "from the office" has 15 characters.
  const attachments = JSON.stringify([{ ref: own, name: path.basename(file), size: 15, addedAt: '' }]);
  await office.js(`useWeldLog.getState().load().then(() => {
    useWeldLog.getState().addProject('Depo');
    useWeldLog.getState().addWeld({ attachments: ${attachments} });
    return flushRecords();
  })`);
  await choose(office);
  await signIn(office);
  await office.reloaded(() => office.ask('lan.joinWithLocal'));
  for (const computer of [server, site, office])
    await expect.poll(() => content(computer, own)).toBe('from the office');
});

test('a corrected number reaches the records of all, and only those that bore it are sent; so it is with its undo', async () => {
  const [server, site] = await twoComputers();
  const doc = createDocument('ISO2553');
  doc.wps.header.number = 'WPS-1';
  // Prepares each case for the correction: two open welds with WPS-1 and WPS-2, an approved one
  // with WPS-1, a session that bears WPS-1, and the drawing whose number is about to change.
  await site.js(`(() => {
    const { addWeld } = useWeldLog.getState();
    const approval = { tpi: { state: 'approved' } };
    for (const weld of [{ wps: 'WPS-1' }, { wps: 'WPS-2' }, { wps: 'WPS-1', approval }]) addWeld(weld);
    const { update, sessions: [{ id, header }] } = useField.getState();
    update(id, { header: { ...header, wpsNo: 'WPS-1' } });
    openText(${JSON.stringify(serializeDocument(doc))});
    useStore.getState().setView('wps');
    return flushRecords();
  })()`);
  const named = (computer: Computer) =>
    computer.js(`[
      ...useWeldLog.getState().projects[0].welds.map(({ wps, approval }) => wps + (approval ? ' ' + approval.tpi.state : '')),
      useField.getState().sessions[0].header.wpsNo,
    ]`);
  const changes = path.join(server.folder, 'data/Veri/lan/gunluk/degisiklik-0000000001.jsonl');
  // The record key of each line in the journal, in the order of writing.
  const sent = async () =>
    (await readFile(changes, 'utf8'))
      .trim()
      .split('\n')
      .map((line) => JSON.parse(line).rk);
  async function expectNamed(number: string) {
    // The empty name belongs to the weld that was there before. The approved weld keeps WPS-1 even
    // when `number` is WPS-01, and so does WPS-2 keep its own.
    const names = ['', number, 'WPS-2', 'WPS-1 approved', number];
    for (const computer of [site, server]) await expect.poll(() => named(computer)).toEqual(names);
    return sent();
  }
  const before = await expectNamed('WPS-1');
  await fieldsIn(site, 'section').enter('WPS no', 'WPS-01');
  await site.click('button', 'Orada da düzelt');
  const corrected = await expectNamed('WPS-01');
  await site.key('Control+z');
  const undone = await expectNamed('WPS-1');
  // In alphabetical order, as the keys are sorted before they are compared. One entry more, such
  // as for the approved weld, would fail.
  const changed = [/^fd.session/, /^wl.project/, /^wl.weld/].map((rk) => expect.stringMatching(rk));
  // The journal grows at its end, so cutting off the length from before leaves what this step
  // sent. The undo is sent as changes of its own.
  expect(corrected.slice(before.length).sort()).toEqual(changed);
  expect(undone.slice(corrected.length).sort()).toEqual(changed);
});

test('who was joined is joined again after a restart, whoever starts first', async () => {
  const [server, site] = [await start(), await start()];
  await add(server, 'A');
  await setUpServer(server);
  await choose(site);
  await site.reloaded(() => signIn(site));
  await expectShown(site, 'A');
  const drawing = path.join(site.folder, 'Köşe.velkor');
  await writeFile(drawing, serializeDocument(createDocument('ISO2553', 'Köşe')));
  await site.drop('main', drawing);
  const bind = `useField.getState().bind(useField.getState().sessions[0].id, ${JSON.stringify({ kind: 'file', path: drawing })})`;
  // Ends with the flush so that the binding is saved before both computers stop.
  expect(await site.js(`${bind}; flushRecords()`)).toBe(true);
  for (const computer of [server, site]) await end(computer);

  // The site starts while no server is running: it shows the records that it has, but read-only.
  const siteAgain = await start(site.folder);
  await expectShown(siteAgain, 'A');
  // The test in the server's records still opens the drawing of this computer.
  expect(await siteAgain.ask('readDocumentAt', drawing)).toMatchObject({ path: drawing });
  expect(await statusOf(siteAgain)).toMatchObject({ active: true, readOnly: true });
  const serverAgain = await start(server.folder);
  for (const computer of [serverAgain, siteAgain]) {
    // Either state will do, as it depends on how far the connection has come. Signing in has to
    // work from both.
    await expect.poll(async () => (await statusOf(computer)).state).toMatch(/login|online/);
    expect(await signIn(computer)).toEqual({ ok: true });
  }
  await add(siteAgain, 'B');
  for (const computer of [serverAgain, siteAgain]) await expectShown(computer, 'A B');
});
