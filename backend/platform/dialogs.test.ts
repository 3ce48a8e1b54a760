import { chmod, mkdtemp, rm, writeFile } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import path from 'node:path';
import { expect, onTestFinished, test, vi } from 'vitest';
import { type DialogRequest, dialogRequest, openFiles, saveFile } from './dialogs.ts';
import { osascriptAnswer, osascriptRequest } from './osascript.ts';
import type { AppWindow } from './window.ts';
import { zenityAnswer, zenityArguments } from './zenity.ts';

const drawings = { name: 'Trivane | çizimi', extensions: ['velkor', '7z'] };
const everything = { name: 'Tümü', extensions: ['*'] };
const open: DialogRequest = { kind: 'open', title: '--save', name: '', filters: [], multiple: false };

test.each([
  ['save', 'a.pdf', undefined, 'a.pdf'],
  ['save', '/d/e/a.pdf', '/d/e', 'a.pdf'],
  ['open', undefined, undefined, ''],
  ['folder', '/d/e', '/d/e', ''],
] as const)('a dialog to %s with the proposal %s', (kind, proposal, folder, name) => {
  expect(dialogRequest(kind, { proposal })).toMatchObject({ folder, name });
});

test('a dialog speaks the language of the page', () => {
  const filters = [{ name: { tr: 'Tümü', en: 'All files' }, extensions: ['*'] }];
  const request = dialogRequest('open', { title: { tr: 'Seçin', en: 'Choose' }, filters }, 'en');
  expect(request).toMatchObject({ title: 'Choose', filters: [{ name: 'All files', extensions: ['*'] }] });
});

test('zenity gets every value inside its own option', () => {
  const request = { ...open, folder: '/d', filters: [drawings, everything], multiple: true };
  expect(zenityArguments(request)).toEqual([
    '--file-selection',
    '--title=--save',
    '--filename=/d/',
    '--file-filter=Trivane / çizimi | *.[vV][eE][lL][kK][oO][rR] *.7[zZ]',
    '--file-filter=Tümü | *',
    '--multiple',
    '--separator=\x1e',
  ]);
  const save = zenityArguments({ ...open, kind: 'save', folder: '/d', name: 'a b.velkor' });
  expect(save).toEqual(expect.arrayContaining(['--filename=/d/a b.velkor', '--confirm-overwrite']));
});

test('what zenity answers', () => {
  const none = { stdout: '', stderr: '' };
  expect(zenityAnswer({ ...none, code: 0, stdout: '/d/a\nb\x1e/d/c |\n' })).toEqual(['/d/a\nb', '/d/c |']);
  expect(zenityAnswer({ ...none, code: 1 })).toBeNull();
  expect(() => zenityAnswer({ ...none, code: 1, stderr: 'Gtk-WARNING **: cannot open display: :9' })).toThrow('Ekran');
  expect(() => zenityAnswer({ ...none, code: 'ENOENT' })).toThrow('apt install zenity');
  expect(() => zenityAnswer({ ...none, code: 255, stderr: 'This option is not available.' })).toThrow('not available');
});

test('macOS restricts the choice only when no filter takes every file', () => {
  const asked = (request: Partial<DialogRequest>) => JSON.parse(osascriptRequest({ ...open, ...request }));
  const typed = { method: 'chooseFile', options: { withPrompt: '--save', ofType: ['velkor', '7z'] } };
  expect(asked({ filters: [drawings], folder: '/no/such/folder' })).toEqual(typed);
  expect(asked({ filters: [drawings, everything] }).options.ofType).toBeUndefined();
  expect(asked({ kind: 'save', name: 'a.velkor', folder: import.meta.dirname }).options).toMatchObject({
    defaultName: 'a.velkor',
    defaultLocation: import.meta.dirname,
  });
  expect(osascriptAnswer({ code: 0, stdout: '["/d/a"]\n', stderr: '' })).toEqual(['/d/a']);
  expect(osascriptAnswer({ code: 1, stdout: '', stderr: 'execution error: User canceled. (-128)' })).toBeNull();
});

test.runIf(process.platform === 'linux')(
  'the page may name what was chosen to be read, not where to save',
  async () => {
    const folder = await mkdtemp(path.join(tmpdir(), 'trivane-dialogs-'));
    onTestFinished(() => {
      vi.unstubAllEnvs();
      return rm(folder, { recursive: true });
    });
    await writeFile(
      path.join(folder, 'zenity'),
      '#!/bin/sh\ncase "$*" in *--save*) echo /d/new;; *) echo /d/a;; esac\n',
    );
    await chmod(path.join(folder, 'zenity'), 0o755);
    vi.stubEnv('PATH', `${folder}:${process.env.PATH}`);
    vi.stubEnv('DISPLAY', ':0');
    const modal = (run: () => unknown) => run();
    const language = async () => 'en';
    const window = { modal, language, once: () => {}, off: () => {}, chosen: new Set() } as unknown as AppWindow;
    expect([await openFiles(window), await saveFile(window)]).toEqual([['/d/a'], '/d/new']);
    expect([...window.chosen]).toEqual(['/d/a']);
  },
);
