import { expect, test } from 'vitest';
import { newWpsRow } from '#model/wps/wpsRows.ts';
import { usesFlux, usesTungsten } from './sectionFields.ts';

// biome-ignore format: a table is read by columns
test.each([
  ['141',       true,  false],
  [' gtaw',     true,  false],
  ['15',        true,  false],
  ['121',       false, true],
  ['SAW tandem', false, true],
  ['14',        false, false],
  ['135',       false, false],
])('%s', (process, tungsten, flux) => {
  const rows = [newWpsRow(), newWpsRow({ process })];
  expect([usesTungsten(rows), usesFlux(rows)]).toEqual([tungsten, flux]);
});
