import { expect, test } from 'vitest';
import { startFullPage } from '../app/fullPage.ts';
import { startLibraryServer } from '../app/libraryServer.ts';
import { until } from '../app/until.ts';

test('an error of the page reaches the administrator, without the name of the file', async () => {
  const server = await startLibraryServer();
  const { identity, password } = server.addUser('Ada', 'admin');
  process.env.TRIVANE_TELEMETRY_URL = server.url;
  const app = await startFullPage();
  await app.js(`api.library.setConfig({ mode: 'pocketbase', serverUrl: '${server.url}' })`);
  await app.reload();

  // What the switch in the settings does once more sends what waits.
  await app.js(`useStore.setState({ filePath: '/belge/Gizli Köprü.velkor' })`);
  await app.js(`void setTimeout(() => { throw new RangeError('Gizli Köprü has no side 7'); })`);
  await until(async () => (await app.js<{ pendingErrors: number }>('api.telemetry.state()')).pendingErrors === 1);
  await app.js('api.telemetry.setEnabled(true)');
  const reports = server.database.records('error_reports');
  await until(() => reports.size === 1);
  const [report] = reports.values();
  expect(report).toMatchObject({ message: 'RangeError: <ad> has no side 7', process: 'renderer', view: '1' });

  await app.js(`getProvider().then((provider) => provider.login('${identity}', '${password}'))`);
  await app.js('useStore.getState().setLibraryOpen(true)');
  await app.js('useStore.getState().setLibraryOpen(false)');
  await app.click('button', 'İstatistik');
  await app.click('[role=dialog] tbody tr');
  const text = await app.js<string>(`document.querySelector('[role=dialog]').textContent`);
  expect(text).toMatch(/Toplam kurulum1.*renderer RangeError: <ad> has no side 7.*Temizlenmiş yığın/s);
  await app.key('Escape');

  await app.js('useStore.getState().setSettingsOpen(true)');
  await app.click('[role=checkbox]');
  await until(async () => !(await app.js<{ enabled: boolean }>('api.telemetry.state()')).enabled);
  await app.click('button', 'Gönderilenleri göster');
  const details = `document.querySelector('[aria-modal=true]')?.textContent ?? ''`;
  await until(async () => (await app.js<string>(details)).includes('Kapalı: hiçbir bilgi gönderilmez'));
  await app.end();
  await server.end();
});
