import { useVirtualizer } from '@tanstack/react-virtual';
import { useCallback, useMemo, useState } from 'react';
import { changed } from '#model/change.ts';
import { dayStamp } from '#model/days.ts';
import { type EligibleWelder, eligibleWelders } from '#model/qualification/coverage/canWeld.ts';
import type { WelderRecord } from '#model/qualification/welder.ts';
import { Avatar } from '#ui/kit/states/Avatar.tsx';
import { RecordFields } from '#ui/records/fields/RecordFields.tsx';
import { useLanguage } from '#ui/text/language.ts';
import { useTexts } from '#ui/text/texts.ts';
import styles from './FinderView.module.css';
import { JOB_FIELDS, NEW_JOB } from './finderFields.ts';
import { StatusChip } from './StatusChip.tsx';
import { TEXTS } from './texts.ts';

interface FinderViewProps {
  welders: readonly WelderRecord[];
  onPick(welder: string): void;
}

/** So many reasons are told why somebody may not. */
const TOLD = 3;
/** In px: of a row, and of each reason in it. */
const [ROW, REASON] = [44, 16];

/** Who may make a weld, and why the others may not. */
export function FinderView({ welders, onPick }: FinderViewProps) {
  const text = useTexts(TEXTS).inFinder;
  const [job, setJob] = useState(NEW_JOB);
  const today = dayStamp();
  const found = useMemo(() => (job.process ? eligibleWelders(welders, job, today) : []), [welders, job, today]);

  // With another function the heights are estimated anew.
  const keyOf = useCallback((place: number) => found[place]?.welder.id ?? place, [found]);
  const [scroller, setScroller] = useState<HTMLElement | null>(null);
  const virtual = useVirtualizer({
    count: found.length,
    getScrollElement: () => scroller,
    getItemKey: keyOf,
    estimateSize: (place) => ROW + REASON * Math.min(TOLD, found[place]?.result.missing.length ?? 0),
    overscan: 12, // higher than the fields that scroll away above the list
  });
  return (
    <section ref={setScroller} className={styles.finder} aria-label={text.title}>
      <h3 className={styles.title}>{text.title}</h3>
      <RecordFields
        record={job}
        fields={JOB_FIELDS}
        onChange={(change) => {
          setJob((now) => changed(now, change));
          return true;
        }}
        className={styles.job}
      />
      <p className={styles.count}>
        <b>{found.filter(({ result }) => result.ok).length}</b> {text.count} <span>{text.note}</span>
      </p>
      <ul className={styles.found} style={{ height: virtual.getTotalSize() }}>
        {virtual.getVirtualItems().map(({ index, start, size }) => {
          const one = found[index];
          return (
            one && (
              <li key={one.welder.id} style={{ top: start, height: size }}>
                <Found {...one} onPick={onPick} />
              </li>
            )
          );
        })}
      </ul>
    </section>
  );
}

function Found({ welder, result, onPick }: EligibleWelder & Pick<FinderViewProps, 'onPick'>) {
  const { id, photo, stamp, name, company } = welder;
  const { ok, best, missing } = result;
  const text = useTexts(TEXTS).inFinder;
  const language = useLanguage();
  return (
    <button type="button" className={styles.row} onClick={() => onPick(id)}>
      <Avatar src={photo} name={name} />
      <span className={styles.welder}>
        <b>{stamp}</b> {name} <small>{company}</small>
        {missing.slice(0, TOLD).map((item, place) => {
          const reason = item()[language];
          return (
            // biome-ignore lint/suspicious/noArrayIndexKey: the reasons are made anew together
            <span key={place} className={styles.reason} title={reason}>
              {reason}
            </span>
          );
        })}
      </span>
      {ok && best ? (
        <span className={styles.fit}>
          ✓ {best.qualification.certNo} <StatusChip status={best.status.status} />
        </span>
      ) : (
        <span className={styles.unfit}>✗ {text.unfit}</span>
      )}
    </button>
  );
}
