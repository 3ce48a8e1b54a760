// AWS D1.1, Table 6.8: with Charpy testing, the heat input of each pass against that of its test.
import { workedCitation } from '#model/citation.ts';
import { T6_8 } from '#model/qualification/aws/clauses.ts';
import { heatParams, isHotter, rowHeat } from '../rowHeat.ts';
import type { RuleRow } from '../ruleInput.ts';
import { atRow, type Messages, passLabel, type RuleFinding, type WpsRule } from '../wpsRule.ts';
import { matchPqr } from './pqrRows.ts';

const isMeasured = ({ arcEnergyJ, arcPowerW }: RuleRow): boolean => Boolean(arcEnergyJ || arcPowerW);

const HEAT_INPUT = { tr: 'Madde (10), ısı girdisi', en: 'Item (10), heat input' };
const COMPUTED_HEAT_INPUT = {
  tr: 'Madde (10), ısı girdisi, madde 6.8.5 denklem (1) ile: gerilim × akım × 60 / ilerleme hızı',
  en: 'Item (10), heat input, per 6.8.5 equation (1): volts × amps × 60 / travel speed',
};

export const awsHeatInputCvn: WpsRule = {
  id: 'aws-heat-input-cvn',
  regimes: ['AWS'],
  citations: {
    AWS: workedCitation(
      T6_8,
      HEAT_INPUT,
      {
        tr: "Charpy darbe (CVN) testi istendiğinde PQR'da yeterli kılınandan büyük ısı girdisi yeniden yeterlilik gerektirir; hesap madde 6.8.5'e göredir",
        en: 'When CVN testing is required, a heat input above that qualified on the PQR requires requalification; calculation per 6.8.5',
      },
      {
        tr: 'Kaynak sonrası tane inceltici östenitleme uygulanırsa bu sınır aranmaz',
        en: 'This does not apply when a grain-refining austenitizing heat treatment follows welding',
      },
    ),
  },
  check: (input) => {
    const { imperial, impactRequired, rows, aws } = input;
    if (!impactRequired) return [];
    const testedRow = matchPqr(aws?.pqrRows);
    return rows.flatMap((row, at): RuleFinding | [] => {
      const pqr = testedRow(row, at);
      const [own, tested] = [rowHeat(input, row), pqr && rowHeat(input, pqr)];
      if (!pqr || !own || !tested || !isHotter(input, row, own.max, tested.max)) return [];
      const heats = () => ({ ...heatParams('value', own.max, imperial), ...heatParams('pqr', tested.max, imperial) });
      return {
        ruleId: 'aws-heat-input-increase',
        severity: 'error',
        field: 'rows.travel',
        ...atRow(row),
        params: () => ({ pass: passLabel(row), ...heats() }),
        citation: () => {
          const { value_tr, value_en, pqr_tr, pqr_en } = heats();
          return workedCitation(T6_8, isMeasured(row) || isMeasured(pqr) ? HEAT_INPUT : COMPUTED_HEAT_INPUT, {
            tr: `WPS en yüksek ısı girdisi ${value_tr}, PQR ${pqr_tr} değerini aşıyor`,
            en: `WPS maximum heat input ${value_en} exceeds the PQR value ${pqr_en}`,
          });
        },
      };
    });
  },
};

export const AWS_HEAT_INPUT_MESSAGES = {
  'aws-heat-input-increase': {
    tr: "Paso {pass}: ısı girdisi {value}, PQR'daki {pqr} değerini aşıyor. Darbe testli (CVN) uygulamada bu yeniden yeterlilik gerektirir. Akımı veya gerilimi azaltın ya da ilerleme hızını artırın.",
    en: 'Pass {pass}: heat input {value} exceeds the PQR value {pqr}. In a Charpy (CVN) application this requires requalification. Reduce the current or voltage, or increase the travel speed.',
  },
} satisfies Messages;
