import { clsx } from 'clsx';
import { Segmented } from '#ui/kit/entry/Segmented.tsx';
import { Select } from '#ui/kit/entry/Select.tsx';
import { texts, useTexts } from '#ui/text/texts.ts';
import styles from './PrintSetup.module.css';
import { FORM_PAPERS, type PrintPrefs } from './printPrefs.ts';

const TEXTS = texts({
  setup: { tr: 'Yazdırma ayarı', en: 'Print setup' },
  paper: { tr: 'Kağıt boyu', en: 'Paper size' },
  way: { tr: 'Yön', en: 'Orientation' },
  portrait: { tr: 'Dikey', en: 'Portrait' },
  landscape: { tr: 'Yatay', en: 'Landscape' },
});

interface PrintSetupProps {
  prefs: PrintPrefs;
  onChange(patch: Partial<PrintPrefs>): void;
  size?: 32 | 28 | 24;
  className?: string;
}

/** Paper and orientation of a form. */
export function PrintSetup({ prefs, onChange, size, className }: PrintSetupProps) {
  const text = useTexts(TEXTS);
  return (
    // Who may only look at a record may print it.
    <fieldset aria-label={text.setup} data-access="view" className={clsx(styles.setup, className)}>
      <Select
        fit
        size={size}
        aria-label={text.paper}
        title={text.paper}
        options={FORM_PAPERS}
        value={prefs.paper}
        onChange={(paper) => onChange({ paper })}
      />
      <Segmented
        size={size}
        aria-label={text.way}
        value={prefs.landscape ? 'landscape' : 'portrait'}
        options={[
          { value: 'portrait', label: text.portrait },
          { value: 'landscape', label: text.landscape },
        ]}
        onChange={(way) => onChange({ landscape: way === 'landscape' })}
      />
    </fieldset>
  );
}
