/*
 * Lets the user set the test options of a tank and switch its marks on the map. Three plain
 * choices are described as data and drawn by RecordFields; the roof test is built by hand as a
 * child of it, because it hangs on a check box. Changes to the rules go through setRules, and the
 * card shows what it reads from the tank it is given. The switch for the marks is kept in the map
 * state instead.
 */
import { I, offered } from '#model/optionItem.ts';
import { type NdtRuleOptions, rulesOf } from '#model/tank/record/ndtRules.ts';
import type { TankDefinition } from '#model/tank/record/tank.ts';
import { Check } from '#ui/kit/entry/Check.tsx';
import { Select } from '#ui/kit/entry/Select.tsx';
import { Frame } from '#ui/kit/surfaces/Frame.tsx';
import { RecordFields } from '#ui/records/fields/RecordFields.tsx';
import type { RecordField } from '#ui/records/fields/recordField.ts';
import { useLanguage } from '#ui/text/language.ts';
import { useTexts } from '#ui/text/texts.ts';
import { setRules } from '../acts/editActs.ts';
import { showOnMap, useTankMap } from '../state/mapState.ts';
import styles from './RulesCard.module.css';
import { TEXTS } from './texts.ts';

/**
 * The id is no rule. It is added from the tank to give the record an identity, and no field below
 * edits it.
 */
type Options = Pick<NdtRuleOptions, 'annularJoint' | 'bottomTest' | 'shellBottom'> & { id: string };

/**
 * These labels still hold both languages: FIELDS is built when the module loads, where no hook can
 * ask for the current one.
 */
const LABEL = TEXTS.rules;
const FIELDS: readonly RecordField<Options>[] = [
  {
    kind: 'choice',
    member: 'annularJoint',
    label: LABEL.annularJoint,
    options: [
      I('double', 'a) çift taraflı / altı görülen destek → %10', 'a) double-welded / inspected backing → 10%'),
      I('backing', 'b) kalıcı destek / altı görülmeyen → %50', 'b) permanent backing / not inspected → 50%'),
    ],
  },
  {
    kind: 'choice',
    member: 'bottomTest',
    label: LABEL.bottomTest,
    options: [
      I('VB', 'a) vakum kutusu (8.6)', 'a) vacuum box (8.6)'),
      I('LT', 'b) iz gazı (8.6.11)', 'b) tracer gas (8.6.11)'),
    ],
  },
  {
    kind: 'choice',
    member: 'shellBottom',
    label: LABEL.shellBottom,
    options: [
      I('MT', 'a) MT'),
      I('PT', 'b/c) PT'),
      I('LT', 'd) dizel / nüfuz eden yağ', 'd) diesel / penetrating oil'),
      I('VB', 'e) dik açılı vakum kutusu', 'e) right-angle vacuum box'),
    ],
  },
];
/**
 * Kept apart from FIELDS since the select is disabled while roofGasTight is off. Its answer is
 * cast to the type of roofTest, so the compiler would not notice an option here that the type does
 * not know.
 */
const ROOF_TESTS = [
  I('LT', 'a) iç hava + köpük', 'a) internal air + bubble'),
  I('VB', 'b) vakum kutusu', 'b) vacuum box'),
  I('PT', 'c) belirtisiz PT', 'c) no-indication PT'),
];

/** What the standard leaves to the inspection of the tank, and whether the map shows its marks. */
export function RulesCard({ tank }: { tank: TankDefinition }) {
  const text = useTexts(TEXTS).rules;
  const language = useLanguage();
  const showMarks = useTankMap((state) => state.showMarks);
  const rules = rulesOf(tank);
  return (
    <Frame title={text.title}>
      <RecordFields record={{ ...rules, id: tank.id }} fields={FIELDS} className={styles.fields} onChange={setRules}>
        <div className={styles.roof}>
          <Check checked={rules.roofGasTight} onChange={(roofGasTight) => void setRules({ roofGasTight })}>
            {text.roofGasTight}
          </Check>
          <Select
            size={28}
            aria-label={text.roofGasTight}
            value={rules.roofTest}
            options={offered(ROOF_TESTS, language)}
            disabled={!rules.roofGasTight}
            onChange={(roofTest) => void setRules({ roofTest: roofTest as NdtRuleOptions['roofTest'] })}
          />
        </div>
        <Check checked={showMarks} onChange={(next) => showOnMap({ showMarks: next })}>
          {text.showMarks}
        </Check>
      </RecordFields>
    </Frame>
  );
}
