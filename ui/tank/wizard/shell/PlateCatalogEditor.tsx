/*
 * Edits the plate sizes that are offered for the tank, and can make them the default of the site.
 * The lists shown come from useCatalog, so they may be the site's until one is changed; from then
 * on the tank has its own. Clearing that one brings the site's list back.
 */
import { changed } from '#model/change.ts';
import { normalizeCatalog, type PlateCatalog } from '#model/tank/record/catalog.ts';
import { showToast } from '#ui/feedback/toast.ts';
import { Button } from '#ui/kit/actions/Button.tsx';
import { Field } from '#ui/kit/entry/Field.tsx';
import { Disclosure } from '#ui/kit/surfaces/Disclosure.tsx';
import { allows } from '#ui/records/access/rights.ts';
import { useAccess } from '#ui/records/access/useAccess.ts';
import { CommitInput } from '#ui/records/fields/CommitInput.tsx';
import { useWeldLog } from '#ui/records/weldLogStore.ts';
import { useTexts } from '#ui/text/texts.ts';
import styles from '../parts/Step.module.css';
import type { StepProps } from '../parts/stepProps.ts';
import { listRefusal, listText, readList } from '../parts/typedNumbers.ts';
import { useCatalog } from '../parts/useCatalog.ts';
import own from './PlateCatalogEditor.module.css';
import { TEXTS } from './texts.ts';

const LISTS = ['widths', 'lengths', 'thicknesses'] as const satisfies (keyof PlateCatalog)[];

/** The sizes that the boxes of the wizard offer. */
export function PlateCatalogEditor({ tank, edit }: Pick<StepProps, 'tank' | 'edit'>) {
  const text = useTexts(TEXTS).catalog;
  const access = useAccess('weldlog');
  const catalog = useCatalog(tank);
  function saveDefault() {
    // Asked at the click itself, beside the access props of the button, so the rights of that
    // moment count.
    if (!allows('weldlog', 'edit')) return;
    // Stores the lists as shown, already normalized. When the tank has its own, those become the
    // site's default.
    useWeldLog.getState().setPlateCatalog(catalog);
    showToast(text.saved);
  }
  return (
    <Disclosure title={text.title}>
      <div className={styles.group}>
        <div className={own.lists}>
          {LISTS.map((name) => {
            // Thicknesses need the fine measure: 9,525 is refused there, as the comma could be a
            // decimal one, while for widths and lengths it is 9525.
            const read = (typed: string) => readList(typed, name === 'thicknesses' ? 'fine' : 'plate');
            return (
              <Field key={name} label={text[name]}>
                <CommitInput
                  waits
                  value={listText(catalog[name])}
                  validate={(typed) => read(typed) !== undefined}
                  invalidTitle={listRefusal()}
                  onRefused={() => showToast(listRefusal(), true)}
                  onCommit={(typed) => {
                    // Normalized before the comparison, so a text that comes to the same list is
                    // no edit.
                    const next = normalizeCatalog({ ...catalog, [name]: read(typed) });
                    // The whole catalog is stored, not just the list that was typed. Changing the
                    // widths of a tank that used the site's catalog therefore also fixes its
                    // lengths and thicknesses as they are now.
                    if (listText(next[name]) !== listText(catalog[name])) edit((now) => ({ ...now, catalog: next }));
                  }}
                />
              </Field>
            );
          })}
        </div>
        <div className={styles.line}>
          <Button size={28} onClick={saveDefault} {...access.props('edit')}>
            {text.saveDefault}
          </Button>
          {tank.catalog && (
            <Button size={28} onClick={() => edit((now) => changed(now, { catalog: undefined }))}>
              {text.useGlobal}
            </Button>
          )}
        </div>
        <p className={styles.note}>
          {tank.catalog ? text.own : text.global} {text.custom}
        </p>
      </div>
    </Disclosure>
  );
}
