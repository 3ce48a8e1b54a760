import { clsx } from 'clsx';
import { citationsOf, withDetail } from '#model/citation.ts';
import { withoutMissing } from '#model/read.ts';
import { qualificationLevel, REGIME_NAME, type Regime, type WpsQualification } from '#model/wps/wps.ts';
import { C_POSITIONS, C_PWHT, T1, T2, T7 } from '#model/wpsrules/iso15614/clauses.ts';
import { Check } from '#ui/kit/entry/Check.tsx';
import { Options } from '#ui/kit/entry/Options.tsx';
import { FormCell } from '#ui/kit/forms/FormCell.tsx';
import { FormRow } from '#ui/kit/forms/FormRow.tsx';
import { useTexts } from '#ui/text/texts.ts';
import { Cite } from './Cite.tsx';
import styles from './QualificationFields.module.css';
import { TEXTS } from './texts.ts';

const C_LEVEL = citationsOf('ISO15614-1')(
  '1',
  'Madde 1 · Standart iki yeterlilik seviyesi verir: Seviye 1 ve Seviye 2. Seviyeler kapsam ve test gereklilikleri bakımından farklıdır (Seviye 1 testleri Tablo 1, Seviye 2 testleri Tablo 2). Uygulama standardında veya sözleşmede seviye belirtilmezse Seviye 2 uygulanır.',
  'Clause 1 · The standard gives two qualification levels: Level 1 and Level 2. The levels differ in range of qualification and test requirements (Level 1 tests in Table 1, Level 2 tests in Table 2). Where no level is specified by an application standard or contract, Level 2 applies.',
);
const C_IMPACT_FOOT = withDetail(
  T7,
  'Tablo 7 dipnot a · Darbe şartı varsa ve darbe testi yapılmamışsa, 3 < t ≤ 12 mm test parçasında esas malzeme kalınlığı üst sınırı 12 mm olur.',
  'Table 7 footnote a · Where impact requirements are specified but impact testing was not performed, the upper limit of the parent material thickness range for 3 < t ≤ 12 mm is 12 mm.',
  '(a)',
);

const CONDITIONS = [
  { member: 'impactRequired', label: 'impactReq', citations: [C_IMPACT_FOOT, C_POSITIONS] },
  { member: 'impactTested', label: 'impactDone', citations: [C_IMPACT_FOOT] },
  { member: 'hardnessRequired', label: 'hardnessReq', citations: [C_POSITIONS] },
  { member: 'pwht', label: 'pwht', citations: [C_PWHT] },
] as const;

interface QualificationFieldsProps {
  value: WpsQualification | undefined;
  regime: Regime;
  onChange(next: WpsQualification): void;
}

/** Under which conditions a procedure is qualified: a row of cells for a form. */
export function QualificationFields({ value = {}, regime, onChange }: QualificationFieldsProps) {
  const text = useTexts(TEXTS).qual;
  const { level, explicit } = qualificationLevel(value);
  const isIso = regime === 'ISO';
  const change = (changed: WpsQualification) => onChange(withoutMissing({ ...value, ...changed }));
  return (
    <FormRow role="group" aria-label={text.title}>
      <FormCell label={text.standard} className={styles.standard}>
        {REGIME_NAME[regime]}
      </FormCell>
      {isIso && (
        <FormCell
          label={text.level}
          cite={<Cite citations={[C_LEVEL, T1, T2]} label={text.levelCite} />}
          className={styles.level}
        >
          <Options
            options={[
              { value: '1', label: text.level1 },
              { value: '2', label: text.level2 },
            ]}
            value={String(level)}
            className={clsx(!explicit && styles.assumed)}
            // A press on the level that holds only because none was chosen chooses it.
            onChange={(chosen) => change({ level: chosen === '1' ? 1 : chosen === '2' || !explicit ? 2 : undefined })}
          />
          <small>{explicit ? text.levelSelected({ level }) : text.levelDefault}</small>
        </FormCell>
      )}
      <fieldset aria-label={text.conditions} className={styles.conditions}>
        {CONDITIONS.filter(({ member }) => member !== 'impactTested' || value.impactRequired).map(
          ({ member, label, citations }) => (
            <span key={member}>
              <Check
                checked={value[member] === true}
                onChange={(on) =>
                  change({ [member]: on, ...(member === 'impactRequired' && !on && { impactTested: undefined }) })
                }
              >
                {text[label]}
              </Check>
              {isIso && <Cite citations={citations} label={text[label]} />}
            </span>
          ),
        )}
      </fieldset>
    </FormRow>
  );
}
