import { expect, test } from 'vitest';
import { toldError } from '#model/errText.ts';
import { toldFailure } from './toldFailure.ts';

const full = Object.assign(new Error('ENOSPC: no space left on device, write'), { code: 'ENOSPC' });

test.each([
  [full, 'Diskte yer kalmadı', 'The disk is full', 'ENOSPC'],
  [new Error('Sunucuya bağlı değil.'), 'Sunucuya bağlı değil.', 'Not connected to the server.', undefined],
  [toldError('Dosya değil.', 'This is not a file.'), 'Dosya değil.', 'This is not a file.', undefined],
])('the page gets “%s” in both languages', async (failure, message, en, code) => {
  expect(await toldFailure(failure)).toMatchObject({ message, en, ...(code && { code }) });
});
