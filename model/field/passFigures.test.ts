/*
 * Checks what computePass makes of the texts and the stopwatch of a pass: speed, thermal
 * efficiency, heat input and the long-time mark. Each row patches a fresh pass, computes it in a
 * metric or an inch session and names just the figures it is about.
 */
import { expect, test } from 'vitest';
import { type FieldPass, newPass } from './fieldPass.ts';
import { computePass } from './passFigures.ts';
import { newTimer, setTimerValue } from './passTimer.ts';

const MM = { standard: 'ISO', units: 'mm' } as const;
/**
 * At 6 in/min, 25 V and 200 A give 25 × 200 × 60 / 6 = 50,000 J/in. The row expects 50 kJ/in with
 * k at 1, so the typed 0.7 must not count here.
 */
const INCH = { standard: 'ASME', units: 'in' } as const;
/**
 * Two minutes: 300 mm in this time is 30 cm × 0.5 = 15 cm/min.
 */
const two = setTimerValue(newTimer(), 120_000);

// biome-ignore format: a table is read by columns
test.each<[string, typeof MM | typeof INCH, Partial<FieldPass>, object]>([
  ['speed from length and time', MM,   { process: '135', voltage: '25', current: '200', lengthMm: '300', timer: two }, { travel: 15, travelDerived: true, k: 0.8, heat: 1.6 }],
  ['heat at the speed as written', MM, { process: '135', voltage: '27', current: '230', lengthMm: '300', timer: setTimerValue(newTimer(), 54_000) }, { heat: 0.895135135 }], // 33.3 cm/min
  ['inches, without k',          INCH, { voltage: '25', current: '200', travel: '6', efficiency: '0.7' },              { travel: 6, travelDerived: false, k: 1, heat: 50 }],
  ['measured energy wins',       MM,   { process: '141', arcEnergyJ: '120000', lengthMm: '200', voltage: '9' },        { heat: 0.36, heatMeasured: true }],
  ['power and time',             MM,   { process: '141', arcPowerW: '1000', lengthMm: '200', timer: two, arcEnergyJ: '0' }, { heat: 0.36, heatMeasured: true }],
  ['ranges count by the middle', MM,   { voltage: '20-30', current: '180-220', travel: '14-16' },                      { travel: 15, heat: 1.6 }],
  ['a unit is no number',        MM,   { voltage: '25', current: '200 A', travel: '15' },                              { heat: null }],
  ['a stopwatch at zero',        MM,   { voltage: '25', current: '200', lengthMm: '300' },                             { travel: null, travelDerived: false, heat: null }],
  ['a typed k of 0',             MM,   { process: '141', efficiency: '0' },                                            { k: 0.6 }],
  ['exactly two hours',          MM,   { timer: setTimerValue(newTimer(), 7_200_000) },                                { longTimer: false }],
  ['a forgotten stopwatch',      MM,   { timer: setTimerValue(newTimer(), 7_200_001) },                                { longTimer: true }],
])('%s', (_, session, pass, figures) => {
  // An instant of 0 is enough, as no timer in the table is running: the elapsed time is what has
  // been accumulated.
  const found = computePass(session, { ...newPass(1), ...pass }, 0);
  // Numbers are compared exactly, so floating-point noise is rounded off at nine decimals; a heat
  // of null passes through.
  const heat = found.heat && Math.round(found.heat * 1e9) / 1e9;
  expect({ ...found, heat }).toMatchObject(figures);
});
