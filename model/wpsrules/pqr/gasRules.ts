// Shielding and backing gas of the procedure against those of its qualification test.
import { citationsOf } from '#model/citation.ts';
import { toIso } from '#model/wps/processes.ts';
import type { WpsRuleInput } from '../ruleInput.ts';
import { atRow, type Messages, passLabel, type RuleFinding, type WpsRule } from '../wpsRule.ts';

const ISO = citationsOf('ISO15614-1');
const ASME = citationsOf('ASME-IX');

const C_GAS_13 = ISO(
  '8.5.2',
  'Madde 8.5.2 · 13x proseslerinde koruyucu gaz, testteki gazın ISO 14175 sembolüyle sınırlıdır. Metal transfer türleri ayrı ayrı değerlendirilir.',
  'Clause 8.5.2 · For the processes 13x the shielding gas is restricted to the ISO 14175 symbol of the gas used in the test. Metal transfer modes are treated separately.',
);
const C_GAS_14 = ISO(
  '8.5.3',
  'Madde 8.5.3 · 14x proseslerinde koruyucu gaz, testteki gazın ISO 14175 sembolüyle sınırlıdır.',
  'Clause 8.5.3 · For the processes 14x the shielding gas is restricted to the ISO 14175 symbol of the gas used in the test.',
);
const C_GAS_15 = ISO(
  '8.5.4',
  'Madde 8.5.4 · 15 prosesinde plazma gazı ve koruyucu gaz, testteki gaz sembolüyle sınırlıdır.',
  'Clause 8.5.4 · For process 15 the plasma gas and the shielding gas are restricted to the gas symbol of the test.',
);
const C_BACKING_GAS = ISO(
  '8.5.6',
  'Madde 8.5.6 · Kök gazıyla yapılan test kök gazsız kaynağı kapsamaz. Kök gazı, testteki gaz sembolüyle sınırlıdır.',
  'Clause 8.5.6 · A test with backing gas does not qualify welding without it. The backing gas is restricted to the gas symbol of the test.',
);
const QW408_2 = ASME(
  'QW-408.2',
  'QW-408.2 · Tek gazın, gaz karışımının veya karışım bileşiminin değişmesi temel değişkendir.',
  'QW-408.2 · A change of the single gas, of the gas mixture or of the composition of the mixture is an essential variable.',
);
const QW408_9 = ASME(
  'QW-408.9',
  'QW-408.9 · Kök gazının kaldırılması veya bileşiminin değişmesi temel değişkendir (GTAW, PAW, GMAW).',
  'QW-408.9 · Deleting the backing gas or changing its composition is an essential variable (GTAW, PAW, GMAW).',
);

const SYMBOL = /^[A-Z]\d{0,2}\b/;

/** "M21 Ar + 18 % CO2" is M21; a text without a symbol stands for itself. */
function gasSymbol(text: string): string {
  const typed = text.trim().toUpperCase();
  return SYMBOL.exec(typed)?.[0] ?? typed;
}
const gasText = (text: string): string => text.toUpperCase().replace(/\s/g, '');

function gasClause(process: string) {
  const number = toIso(process).trim();
  if (number.startsWith('14')) return C_GAS_14;
  return number.startsWith('15') ? C_GAS_15 : C_GAS_13;
}

/** One finding for each gas and process, at the first pass that has them. */
function shieldingFindings({ regime, rows, pqr }: WpsRuleInput): RuleFinding[] {
  const keyOf = regime === 'ISO' ? gasSymbol : gasText;
  const tested = pqr?.gas?.trim() ?? '';
  if (tested === '') return [];
  const passed = new Set(['', keyOf(tested)]);
  const reported = new Set<string>();
  return rows.flatMap((row) => {
    const gas = row.gas?.trim() ?? '';
    const key = keyOf(gas);
    const change = `${key} ${row.process}`;
    if (passed.has(key) || reported.has(change)) return [];
    reported.add(change);
    return {
      ruleId: 'pqr-gas-change',
      severity: 'error',
      field: 'rows.gas',
      ...atRow(row),
      params: () => ({ pass: passLabel(row), value: gas, pqr: tested }),
      citation: regime === 'ISO' ? () => gasClause(row.process) : undefined,
    };
  });
}

function backingFindings({ regime, joint, pqr }: WpsRuleInput): RuleFinding[] {
  const tested = pqr?.backingGas?.trim();
  if (!tested || joint.backingGas?.trim() !== '') return [];
  return [
    {
      ruleId: 'pqr-backing-gas-deleted',
      severity: 'error',
      field: 'gas.backing',
      params: () => ({ pqr: tested }),
      citation: () => (regime === 'ISO' ? C_BACKING_GAS : QW408_9),
    },
  ];
}

export const pqrGas: WpsRule = {
  id: 'pqr-gas',
  regimes: ['ISO', 'ASME'],
  citations: { ISO: C_GAS_13, ASME: QW408_2 },
  check: (input) => [...shieldingFindings(input), ...backingFindings(input)],
};

export const PQR_GAS_MESSAGES = {
  'pqr-gas-change': {
    tr: "Paso {pass}: koruyucu gaz {value}, PQR'daki {pqr} ile aynı değil. Gaz değişimi yeniden yeterlilik gerektirir.",
    en: 'Pass {pass}: shielding gas {value} differs from {pqr} on the PQR. A change of gas requires requalification.',
  },
  'pqr-backing-gas-deleted': {
    tr: "PQR'da kök gazı ({pqr}) kullanılmış, WPS'te kök gazı yok. Kök gazının kaldırılması yeniden yeterlilik gerektirir.",
    en: 'Backing gas ({pqr}) was used on the PQR but the WPS has none. Deleting the backing gas requires requalification.',
  },
} satisfies Messages;
