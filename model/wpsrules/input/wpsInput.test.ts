/*
 * Checks the input that the rules get from a procedure and from a test weld. Procedures go through
 * `fromWpsData`, some with the rows of a test weld as their PQR, and test welds go through
 * `sessionInput`. The builders below start from the defaults and replace whole members. One test
 * writes a PQR from a procedure and reads it back, so writer and reader must change together.
 */
import { expect, test } from 'vitest';
import { newPass } from '#model/field/fieldPass.ts';
import { type FieldSession, newSession } from '#model/field/fieldSession.ts';
import { setTimerValue } from '#model/field/passTimer.ts';
import { emptyFiller, emptyGas, emptyPqrRef, emptyPwht, emptyTechnique } from '#model/wps/emptySections.ts';
import { pqrVariablesFromWps } from '#model/wps/pqrFromWps.ts';
import { defaultWps, newWpsMaterial, type WpsRecord } from '#model/wps/wps.ts';
import { newWpsRow } from '#model/wps/wpsRows.ts';
import { pqrHeatFromRows } from '../rowHeat.ts';
import { testedPolarities } from './pqrValues.ts';
import { sessionInput, sessionRows } from './sessionInput.ts';
import { fromWpsData } from './wpsInput.ts';

/**
 * 200 A at 25 V are 5 kJ/s, and 30 cm/min are 5 mm/s: 1 kJ/mm of arc energy, or 0.8 with the ISO
 * factor of 0.8 for process 135.
 */
const MAG = { process: '135', current: '200', voltage: '25', travel: '30' };
/**
 * The merge is shallow, so a test that changes one value of a section has to spread the default
 * section itself.
 */
const wps = (members: Partial<WpsRecord>): WpsRecord => ({ ...defaultWps(), ...members });

const session = (members: Partial<FieldSession>): FieldSession => ({ ...newSession(), ...members });
/**
 * The timer is stopped at the given time, so the result doesn't depend on when the test runs.
 */
const timed = (number: number, seconds: number, values: object) => ({
  ...newPass(number),
  ...values,
  timer: setTimerValue({ startedAt: null, accumulatedMs: 0, laps: [] }, seconds * 1000),
});

test('the procedure as the rules read it', () => {
  // The second row and the level are cast because their types forbid them, though a stored file
  // may hold such values.
  const record = wps({
    rows: [newWpsRow({ id: 'a', ...MAG, lengthMm: '254' }), { id: 'b', gas: 'C1', filler: 7 } as never],
    materials: [newWpsMaterial({ id: 'm', group: '1.2', thickness: '0.5' })],
    size: { ...defaultWps().size, a: '0,25' },
    gas: { ...emptyGas(), shielding: ' M21 ', backing: 'I1' },
    technique: { ...emptyTechnique(), electrodes: 'multi' },
    filler: { ...emptyFiller(), designation: 'E7018', fNo: 'F-No. 4' },
    qualification: { level: 3 as never, impactRequired: true, pwht: true },
  });
  const input = fromWpsData(record, 'ISO', true);
  // In inches, a length of 254 mm reads as 10, and a throat of 0.25 in becomes 6.35 mm. The gas of
  // the procedure, trimmed, fills only the row that names none.
  expect(input).toMatchObject({
    regime: 'ISO',
    imperial: true,
    rows: [
      { id: 'a', gas: 'M21', lengthMm: '10' },
      { id: 'b', layer: '2', gas: 'C1', filler: '7', process: '', interpass: '' },
    ],
    joint: { throatMm: 6.35, electrodes: 'multiple', backingGas: 'I1', layers: null },
    materials: [{ id: 'm', group: '1.2', thickness: '0.5' }],
    filler: { designation: 'E7018', fNo: 4 },
    impactRequired: true,
    thermal: { pwht: { applied: true } },
  });
  // 3 is no known level, so it is dropped while the other conditions stay.
  expect(input.level).toBeUndefined();
  expect(input.pqr).toBeUndefined();
});

test('a test weld stands in for rows that the PQR lacks', () => {
  const pqrRef = { ...emptyPqrRef(), process: '135', heatInputMin: '0.5', interpass: '200-250' };
  const passes = [newPass(1), newPass(2)].map((pass) => ({ ...pass, ...MAG }));
  const pqrSessionRows = sessionRows(session({ passes }));
  const input = fromWpsData(wps({ pqrRef }), 'ISO', false, { pqrSessionRows });
  // The stated minimum of 0.5 is kept; only the missing maximum comes from the passes, at 0.8.
  expect(input.pqr).toMatchObject({ process: '135', heatInputMin: 0.5, heatInputMax: 0.8, rows: pqrSessionRows });
  // The very same array, not an equal copy.
  expect(input.aws?.pqrRows).toBe(input.pqr?.rows);
  // The procedure sets no limits, so those of the PQR count: the upper end of "200-250", and no
  // preheat, as none is named.
  expect(input.thermal).toEqual({ interpassMax: 250 });
});

test('a measured arc energy counts in the tested heat input, too', () => {
  const passes = [{ ...newPass(1), ...MAG, lengthMm: '100', arcEnergyJ: '150000' }];
  const input = fromWpsData(wps({}), 'ASME', false, { pqrSessionRows: sessionRows(session({ passes })) });
  // 150,000 J over 100 mm are 1.5 kJ/mm, taken without a factor under ASME. Current, voltage and
  // travel would have given 1.0.
  expect(input.pqr).toMatchObject({ heatInputMin: 1.5, heatInputMax: 1.5 });
});

test('a test weld is checked by itself', () => {
  // The first pass has both time and length, so its travel can be worked out. The second has
  // neither and keeps the range that was typed.
  const passes = [
    { ...timed(1, 65, { lengthMm: '300' }), layerIdx: 0 },
    timed(2, 0, { travel: '30-35', lengthMm: ' ' }),
  ];
  const header = {
    ...newSession().header,
    group: '1.2',
    thicknessMm: '12',
    preheatMin: '80 °C',
    interpassMax: ' 250 ',
  };
  const input = sessionInput(session({ passes, header, qualification: { pwht: true } }));
  // 300 mm in 65 s, rounded as the drawing's row will have it.
  expect(input.rows[0]).toMatchObject({ id: 'pass-1', pass: 1, layer: '1', travel: '27.7', timeSec: '65' });
  // Without a `layerIdx`, the pass number 2 names the layer.
  expect(input.rows[1]).toMatchObject({ id: 'pass-2', layer: '2', travel: '30-35' });
  // A blank text leaves no member behind, so the rules see a missing value, not an empty one.
  expect(input.rows[1]).not.toHaveProperty('lengthMm');
  expect(input.rows[1]).not.toHaveProperty('timeSec');
  // The ticked heat treatment has to join the typed limit, not replace it.
  expect(input).toMatchObject({
    regime: 'ISO',
    materials: [{ id: 'm1', group: '1.2', thickness: '12' }],
    thermal: { interpassMax: 250, pwht: { applied: true } },
  });
});

test.each([
  ['ISO', false],
  ['ASME', true],
] as const)('a PQR written from a procedure holds what the rules read of it (%s, inches %s)', (regime, imperial) => {
  const record = wps({
    rows: [
      newWpsRow({ ...MAG, polarity: 'DC−', preheat: '79.4', interpass: '148.9-176.7' }),
      newWpsRow({ ...MAG, polarity: 'DC+', preheat: '93.3', lengthMm: '254', arcEnergyJ: '300000' }),
    ],
    materials: ['1.2', '8.1'].map((group) => newWpsMaterial({ group })),
    pwht: { ...emptyPwht(), required: 'yes', temp: '580-620', time: '60' },
  });
  // `pqr` and `thermal` are split off so that the heat below is worked out from the procedure's
  // rows alone.
  const { pqr, thermal, ...input } = fromWpsData(
    { ...record, pqrRef: pqrVariablesFromWps(record, imperial, regime) },
    regime,
    imperial,
  );
  const heat = pqrHeatFromRows(input, input.rows);
  // Two decimals are compared, so rounding in the written text does no harm.
  expect(pqr?.heatInputMin).toBeCloseTo(heat?.min ?? 0, 2);
  expect(pqr?.heatInputMax).toBeCloseTo(heat?.max ?? 0, 2);
  expect(testedPolarities(pqr?.polarity)).toEqual(['DC−', 'DC+']);
  expect([pqr?.groupA, pqr?.groupB]).toEqual(input.materials.map(({ group }) => group));
  // The lowest preheat and the highest interpass temperature of the two rows.
  expect(thermal).toMatchObject({ preheatMin: 79.4, interpassMax: 176.7 });
  expect(pqr?.pwht?.temperature).toBe(thermal?.pwht?.temperature);
});

// Where `requiredPositions` is absent, the PQR's position is ignored and the procedure's own one
// stays. ISO turns 3G into PF, while AWS keeps the name and only puts "1g" in capitals.
test.each([
  ['ISO', 'PA', '3G / PG', { position: 'PA', requiredPositions: ['PF', 'PG'] }],
  ['ISO', 'PG', '3G / PG', { position: 'PG', requiredPositions: ['PF', 'PG'] }],
  ['AWS', '1g', '3G', { position: '1G', requiredPositions: ['3G'] }],
  ['ASME', '1G', '3G', { position: '3G' }], // a test in any position qualifies all of them
  ['ISO', '', 'PG', { position: 'PG' }],
  ['ISO', 'PC + PF', 'PE', { position: 'PE' }], // two test pieces
] as const)('%s: a PQR in %j, a procedure for %j', (regime, tested, position, expected) => {
  const record = wps({ joint: { ...defaultWps().joint, position }, pqrRef: { ...emptyPqrRef(), position: tested } });
  const { joint } = fromWpsData(record, regime, false);
  // `toEqual` treats an undefined member as absent, so the shorter rows also prove that no
  // positions are required.
  expect({ position: joint.position, requiredPositions: joint.requiredPositions }).toEqual(expected);
});

test('a material line with two thicknesses is that of both parts, with one group', () => {
  const materials = [newWpsMaterial({ group: '1.2', thickness: '6 / 20' }), newWpsMaterial({ group: '8.1' })];
  const input = fromWpsData(wps({ materials }), 'ISO', false);
  // The second part has an empty group, so 1.2 isn't counted as the group of two materials, and
  // 8.1 still follows as a line of its own.
  expect(input.materials.map(({ group, thickness }) => [group, thickness])).toEqual([
    ['1.2', '6'],
    ['', '20'],
    ['8.1', ''],
  ]);
});
