/*
 * Edits the default values that a tank holds for each kind of seam, and fills them into empty
 * fields of existing welds on request. The chosen kind is the only local state; it decides which
 * defaults are shown and where an edit goes. Edits and the fill both pass through changeTank of
 * the weld log store, and the edited view then comes back in as `project`. The fill is computed in
 * advance as well, so that the button can tell how much it would do.
 */
import { useMemo, useState } from 'react';
import { changed } from '#model/change.ts';
import { I, type Offered } from '#model/optionItem.ts';
import {
  DEFAULT_FIELD_LABEL,
  DEFAULT_FIELDS,
  DEFAULT_KIND_LABEL,
  DEFAULT_KINDS,
  type DefaultField,
  defaultsFor,
  fillEmptyFromDefaults,
  setDefault,
} from '#model/tank/defaults/weldDefaults.ts';
import type { SeamKind } from '#model/tank/plates/tankLayout.ts';
import { WELD_TYPES } from '#model/weldlog/record/weld.ts';
import type { TankView } from '#model/weldlog/tankViews.ts';
import { showToast } from '#ui/feedback/toast.ts';
import { Button } from '#ui/kit/actions/Button.tsx';
import { Segmented } from '#ui/kit/entry/Segmented.tsx';
import { useAccess } from '#ui/records/access/useAccess.ts';
import { RecordFields } from '#ui/records/fields/RecordFields.tsx';
import type { RecordField } from '#ui/records/fields/recordField.ts';
import { useWeldLog } from '#ui/records/weldLogStore.ts';
import { useLanguage } from '#ui/text/language.ts';
import { useTexts } from '#ui/text/texts.ts';
import { TEXTS } from './texts.ts';
import styles from './WeldDefaultsEditor.module.css';

/**
 * The defaults in the shape of a record. A field without a default is simply absent; the id only
 * tells records apart.
 */
interface Shown extends Partial<Record<DefaultField, string>> {
  id: string;
}

/**
 * A field that is listed here becomes a choice from fixed options; the others get neither a kind
 * nor options.
 */
const CHOICES: Partial<Record<DefaultField, Offered>> = {
  weldType: WELD_TYPES,
  pwhtRequired: [I('yes', 'Evet', 'Yes'), I('no', 'Hayır', 'No')],
  shopField: [I('S', 'Atölye (S)', 'Shop (S)'), I('F', 'Saha (F)', 'Field (F)')],
};
/**
 * Built once when the module loads, as both languages are in the labels. Every field is optional,
 * so a default can be taken away again.
 */
const FIELDS = DEFAULT_FIELDS.map((member): RecordField<Shown> => {
  const [label, options] = [DEFAULT_FIELD_LABEL[member], CHOICES[member]];
  return options ? { kind: 'choice', member, label, options, optional: true } : { member, label, optional: true };
});

/** What new welds on the seams of the tank that the view shows take over, by the kind of the seam. */
export function WeldDefaultsEditor({ project }: { project: TankView }) {
  const text = useTexts(TEXTS);
  const language = useLanguage();
  const access = useAccess('weldlog').props('edit'); // it fills in welds
  const { changeTank } = useWeldLog.getState();
  const [kind, setKind] = useState<SeamKind>('V');
  const { id, tank } = project;
  // A trial run for the button: only the two counts are used, and a count of 0 disables it.
  const { count, welds } = useMemo(() => fillEmptyFromDefaults(project), [project]);

  // Starts from the view that changeTank passes in, not from the rendered project, so an edit
  // builds on the state of the store.
  const take = (change: Partial<Shown>) =>
    changeTank(id, tank.id, (view) => {
      const changes = Object.entries(change) as [DefaultField, string | undefined][];
      // Each step works on the tank that the one before returned, so several fields changed at
      // once all arrive.
      const next = changes.reduce((one, [field, typed = '']) => setDefault(one, kind, field, typed), view.tank);
      return changed(view, { tank: next });
    });
  function fill() {
    // Replaced inside the callback, so that the message tells what this fill did and not what the
    // last render had counted. The callback has to run before changeTank returns, or the message
    // would tell of zeros.
    let filled = { count: 0, welds: 0 };
    const isDone = changeTank(id, tank.id, (view) => {
      const done = fillEmptyFromDefaults(view);
      filled = done;
      return done.project;
    });
    // No message appears when changeTank gives back a falsy result.
    if (isDone) showToast(text.filled(filled));
  }
  // A dot after a kind tells that it has at least one default. The record id joins project, tank
  // and kind, so switching the kind gives the fields a different record and not a change of the
  // same one.
  return (
    <div className={styles.editor}>
      <Segmented<SeamKind>
        radio
        size={28}
        aria-label={text.kind}
        className={styles.kinds}
        value={kind}
        options={DEFAULT_KINDS.map((one) => ({
          value: one,
          label: Object.keys(defaultsFor(tank, one)).length > 0 ? `${one} •` : one,
          title: DEFAULT_KIND_LABEL[one][language],
        }))}
        onChange={setKind}
      />
      <p className={styles.about}>
        <b>{DEFAULT_KIND_LABEL[kind][language]}</b> — {text.note}
      </p>
      <RecordFields
        record={{ ...defaultsFor(tank, kind), id: `${id} ${tank.id} ${kind}` }}
        fields={FIELDS}
        className={styles.fields}
        onChange={take}
      />
      <div className={styles.fill}>
        <Button disabled={count === 0} onClick={fill} {...access}>
          {text.fill({ count, welds })}
        </Button>
        <span className={styles.note}>{text.kept}</span>
      </div>
    </div>
  );
}
