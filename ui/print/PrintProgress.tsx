import { Printer } from 'lucide-react';
import { Button } from '../kit/actions/Button.tsx';
import { Progress } from '../kit/states/Progress.tsx';
import { texts, useTexts } from '../text/texts.ts';
import styles from './PrintProgress.module.css';
import { useLongPrints } from './printPages.tsx';

const TEXTS = texts({
  printing: { tr: 'PDF hazırlanıyor', en: 'Preparing the PDF' },
  pages: { tr: '{{done}} / {{count}} sayfa', en: '{{done}} / {{count}} pages' },
  end: { tr: 'Vazgeç', en: 'Cancel' },
});

/** How far the long prints are. One goes on with other work meanwhile. */
export function PrintProgress() {
  const text = useTexts(TEXTS);
  const prints = useLongPrints((state) => state.prints);
  if (prints.length === 0) return null;
  return (
    <div className={styles.host} data-popover-keep>
      {prints.map(({ id, done, count, end }) => (
        <div key={id} className={styles.print}>
          <Printer size={16} strokeWidth={1.75} aria-hidden />
          <Progress
            label={text.printing}
            value={Math.round((100 * done) / count)}
            text={text.pages({ done, count })}
            className={styles.bar}
          />
          <Button size={24} onClick={end}>
            {text.end}
          </Button>
        </div>
      ))}
    </div>
  );
}
