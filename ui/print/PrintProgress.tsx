import { Files, Printer } from 'lucide-react';
import { createPortal } from 'react-dom';
import { Button } from '#ui/kit/actions/Button.tsx';
import { Progress } from '#ui/kit/states/Progress.tsx';
import { texts, useTexts } from '#ui/text/texts.ts';
import { useLongWork } from './longWork.ts';
import styles from './PrintProgress.module.css';

const TEXTS = texts({
  pages: {
    label: { tr: 'PDF hazırlanıyor', en: 'Preparing the PDF' },
    done: { tr: '{{done}} / {{count}} sayfa', en: '{{done}} / {{count}} pages' },
  },
  days: {
    label: { tr: 'Arşiv güncelleniyor', en: 'Updating the archive' },
    done: { tr: 'Arşiv: {{done}} / {{count}} gün', en: 'Archive: {{done}} / {{count}} days' },
  },
  files: {
    label: { tr: 'Dosyalar kopyalanıyor', en: 'Copying files' },
    done: { tr: '{{done}} / {{count}} dosya', en: '{{done}} / {{count}} files' },
  },
  end: { tr: 'Vazgeç', en: 'Cancel' },
});

/** How far long prints are, an archive that is written anew, and a copy of all data. One goes on working meanwhile. */
export function PrintProgress() {
  const text = useTexts(TEXTS);
  const works = useLongWork((state) => state.works);
  if (works.length === 0) return null;
  return createPortal(
    <div className={styles.host} data-popover-keep>
      {works.map(({ id, unit, done, count, end }) => (
        <div key={id} className={styles.print}>
          {unit === 'files' ? (
            <Files size={16} strokeWidth={1.75} aria-hidden />
          ) : (
            <Printer size={16} strokeWidth={1.75} aria-hidden />
          )}
          <Progress
            label={text[unit].label}
            value={count === undefined ? null : Math.round((100 * done) / count)}
            text={count === undefined ? text[unit].label : text[unit].done({ done, count })}
            className={styles.bar}
          />
          <Button size={24} onClick={end}>
            {text.end}
          </Button>
        </div>
      ))}
    </div>,
    document.body,
  );
}
