import { Fragment, useRef } from 'react';
import { inLanguage } from '#model/language.ts';
import { useStore } from '#ui/drawing/store.ts';
import { Kbd } from '#ui/kit/actions/Kbd.tsx';
import { Dialog } from '#ui/kit/surfaces/Dialog.tsx';
import { useLanguage } from '#ui/text/language.ts';
import { useLookup } from '#ui/text/lookup.ts';
import { guests } from './guests.ts';
import styles from './ShortcutsDialog.module.css';
import { SHORTCUTS } from './shortcuts.ts';

/** The list of keys, opened by the help button or "?". */
export function ShortcutsDialog() {
  const t = useLookup();
  const language = useLanguage();
  const open = useStore((state) => state.shortcutsOpen);
  const { setShortcutsOpen } = useStore.getState();
  const { demoGroup: Demo } = guests();
  const box = useRef<HTMLDivElement>(null);
  return (
    <Dialog
      ref={box}
      initialFocus={() => box.current?.querySelector<HTMLElement>(':scope > button')} // the list begins at its top
      open={open}
      title={t('shortcuts.title')}
      closeLabel={t('shortcuts.close')}
      width={1040}
      onClose={() => setShortcutsOpen(false)}
    >
      <div className={styles.groups}>
        {SHORTCUTS.map(({ title, rows }) => (
          <Fragment key={title}>
            <section className={styles.group}>
              <h3>{t(title)}</h3>
              <ul>
                {rows.map(([text, ...keys]) => (
                  <li key={text}>
                    {t(text)}
                    <span className={styles.keys}>
                      {keys
                        .map((key) => inLanguage(key, language))
                        .map((key) => (
                          <Kbd key={key}>{key}</Kbd>
                        ))}
                    </span>
                  </li>
                ))}
              </ul>
            </section>
            {/* There it keeps the columns even. */}
            {title === 'shortcuts.groupEdit' && Demo && (
              <section className={styles.group}>
                <Demo />
              </section>
            )}
          </Fragment>
        ))}
      </div>
    </Dialog>
  );
}
