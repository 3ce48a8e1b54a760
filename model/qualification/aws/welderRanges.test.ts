import { expect, test } from 'vitest';
import { welderPositions, wpsPositions } from './positionCoverage.ts';
import { awsRequiredToPositions, parseAwsTestPosition } from './positions.ts';
import { welderFilletRange, welderGrooveRange } from './welderRanges.ts';

test.each([
  [9.5, '', 19, ['VT', 'face-bend', 'root-bend'], 'b', 'd'],
  [10, '', 20, ['VT', 'face-bend', 'root-bend'], 'b', 'd'],
  [12, '', 24, ['VT', 'side-bend'], 'd'],
  [25, '', undefined, ['VT', 'side-bend'], 'c'],
  [20, 'EGW', 20, ['side-bend'], 'esw', 'c'],
  [38, '73', undefined, ['side-bend'], 'esw', 'c'],
])('a groove test in %d mm plate, process "%s", qualifies 3 to %s mm', (T, process, max, tests, ...notes) => {
  const range = welderGrooveRange(T, false, process);
  expect(range).toMatchObject({ min: 3, max, notes });
  expect(range?.tests.map((item) => item.test)).toEqual(tests);
  expect(range?.dihedral).toEqual(process ? undefined : { min: 30 });
});

test('a plate that is too thin qualifies nothing', () => {
  expect([9.4, 0, Number.NaN, undefined].map((T) => welderGrooveRange(T))).toEqual(Array(4).fill(null));
  expect([0.369, 0.37].map((T) => welderGrooveRange(T, true)?.max)).toEqual([undefined, 0.74]);
  expect(welderGrooveRange(2, false, 'ESW')).toBeNull();
});

test.each([
  ['3G+4G', 'groove', '3G', '4G'],
  ['4g / 3 g', 'groove', '3G', '4G'],
  ['2G+2G', 'groove', '2G'],
  ['3F & 4F,', 'fillet', '3F', '4F'],
  ['3G+3F', undefined],
  ['5G', undefined],
  ['2FR', undefined],
  ['1G 2G', undefined],
  ['', undefined],
])('"%s" is a %s test', (text, kind, ...tests) => {
  expect(parseAwsTestPosition(text)).toEqual(kind === undefined ? null : { kind, tests });
});

test.each([
  ['1G', 'F', 'FH'],
  ['3G', 'FHV', 'FHV'],
  ['4G', 'FO', 'FHO'],
  ['3G+4G', 'FHVO', 'FHVO'],
  ['2F', '', 'FH'],
  ['4F/3F', '', 'FHVO'],
])('a welder tested in %s welds grooves in "%s" and fillets in "%s"', (text, groove, fillet) => {
  const covered = welderPositions(text);
  expect([covered?.groove.join(''), covered?.fillet.join('')]).toEqual([groove, fillet]);
});

test.each([
  ['2G', 'CJP', ['FH', 'FH', 'FH']],
  ['1G+3G', 'PJP', ['', 'FV', 'FV']],
  ['2F', 'fillet', ['', '', 'FH']],
  ['2F', 'CJP', undefined],
  ['2G', 'fillet', undefined],
  ['6G', 'CJP', undefined],
] as const)('a procedure tested in %s with a %s weld covers %j', (text, weld, letters) => {
  const covered = wpsPositions(text, weld);
  expect(covered && [covered.cjp, covered.pjp, covered.fillet].map((list) => list.join(''))).toEqual(letters ?? null);
});

test.each([
  ['oh', 'O'],
  [' O ', 'O'],
  ['tümü', 'FHVO'],
  ['3G', 'V'],
  ['2 f', 'H'],
  ['5G', ''],
  ['3G+4G', ''],
  ['2', ''],
])('the required position "%s" is "%s"', (text, letters) => {
  expect(awsRequiredToPositions(text).join('')).toBe(letters);
});

test('the citations name row, values and result in both languages', () => {
  expect(welderGrooveRange(12)?.citation().detail.tr).toBe(
    'Tablo 6.12 · Kaynakçı plaka oluk testi, "3/8 < T < 1 in (10 < T < 25 mm)" satırı, T = 12 mm. Kapsanan kalınlık 3 mm ile 24 mm arası. Çarpık T bağlantıda kapsanan açı 30° ve üzeri. Testler: Gözle muayene (VT): gerekli; Yan eğme: 2 numune. Çarpık bağlantılardaki oluk kaynaklarında kalınlık sınırsızdır (dipnot d). Eğme testleri yerine test parçasının radyografik muayenesi yapılabilir (dipnot a).',
  );
  const en = [
    welderGrooveRange(0.375, true),
    welderGrooveRange(20, false, 'ESW'),
    welderFilletRange(1),
    welderPositions('3G+4G'),
    wpsPositions('2G', 'CJP'),
  ].map((range) => range?.citation().detail.en);
  expect(en).toEqual([
    'Table 6.12 · Welder plate groove test, groove row "3/8 in (10 mm)", T = 0.375 in. Thickness qualified 0.125 in to 0.75 in. Skewed T dihedral angle qualified 30° and over. Tests: Visual testing (VT): required; Face bend: 1 specimen; Root bend: 1 specimen. A side bend may replace each face and root bend (footnote b). Thickness is unlimited for groove welds in skewed joints (footnote d). Radiographic examination of the test coupon may be substituted for the bend tests (footnote a).',
    'Table 6.12 · Electroslag/electrogas (ESW/EGW) row "under 1-1/2 in (38 mm)", T = 20 mm. Thickness qualified 3 mm to 20 mm. Tests: Side bend: 2 specimens.',
    'Table 6.12 · Fillet Option 1 row (Fig. 6.23, 1/2 in (12 mm) plate). Thickness qualified 3 mm and over (no upper limit). Skewed T dihedral angle qualified 60° to 135°. Tests: Visual testing (VT): required; Macroscopic examination: 1 specimen; Fillet weld break: 1 specimen.',
    'Table 6.11 · 3G (vertical groove) + 4G (overhead groove), groove test row. The welder is qualified for groove welds in all positions (F, H, V, OH) and fillet welds in all positions (F, H, V, OH). Pipe butt welds are qualified only for 24 in (600 mm) diameter and over, with backing or backgouging (footnote b). Groove angles less than 30° are not qualified (footnote g).',
    'Table 6.1 · 2G (horizontal groove), complete joint penetration (CJP) groove test row. Production positions qualified: flat (F), horizontal (H). Covers CJP and PJP groove and fillet welds on plate, butt and fillet welds on box tube. Pipe butt welds are qualified only for outside diameter 24 in (600 mm) and over (footnote a). Tubular T-, Y-, K-connections are not qualified by plate tests.',
  ]);
});
