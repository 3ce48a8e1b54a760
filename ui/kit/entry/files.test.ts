import { expect, test } from 'vitest';
import { isAccepted } from './files.ts';

test.each([
  ['', 'liste.txt', 'text/plain', true],
  ['.xlsx, .csv', 'LİSTE.XLSX', '', true],
  ['.xlsx,.csv', 'liste.xlsx.exe', '', false],
  ['image/*,application/pdf', 'logo.svg', 'image/svg+xml', true],
  ['image/*,application/pdf', 'logo.txt', 'text/plain', false],
])('"%s" lets %s in: %#', (accept, name, type, accepted) => {
  expect(isAccepted({ name, type }, accept)).toBe(accepted);
});
