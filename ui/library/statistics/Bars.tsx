import { dayText } from '#model/days.ts';
import { useLanguage } from '#ui/text/language.ts';
import styles from './Bars.module.css';
import type { Bucket } from './summarizeInstalls.ts';

const [WIDTH, HEIGHT, LABELS, GAP] = [600, 120, 18, 3];
/** The room for the scale, above the highest bar. */
const TOP = 12;

/** The first and the last label end with the bars, the others stand in the middle of theirs. */
function placeOf(i: number, count: number): [share: number, anchor: 'start' | 'middle' | 'end'] {
  if (i === 0) return [0, 'start'];
  return i === count - 1 ? [1, 'end'] : [0.5, 'middle'];
}

/** A bar for each day. Every seventh one, and the last, says which day it is. */
export function Bars({ data, label }: { data: readonly Bucket[]; label: string }) {
  const language = useLanguage();
  /** "03.12", in English "12-03". */
  const named = (day: string) => (language === 'tr' ? dayText(day, language).slice(0, 5) : day.slice(5));
  const most = Math.max(1, ...data.map(({ count }) => count));
  const step = (WIDTH + GAP) / Math.max(1, data.length);
  return (
    <svg role="img" aria-label={label} viewBox={`0 ${-TOP} ${WIDTH} ${TOP + HEIGHT + LABELS}`} className={styles.bars}>
      {data.map(({ key, count }, i) => {
        const height = count === 0 ? 0 : Math.max(2, (count / most) * HEIGHT);
        const [share, anchor] = placeOf(i, data.length);
        const isNamed = i === data.length - 1 || (i % 7 === 0 && i < data.length - 3);
        return (
          <g key={key}>
            <title>{`${dayText(key, language)}: ${count}`}</title>
            <rect x={i * step} y={HEIGHT - height} width={step - GAP} height={height} rx={2} />
            {isNamed && (
              <text x={(i + share) * step - share * GAP} y={HEIGHT + 13} textAnchor={anchor}>
                {named(key)}
              </text>
            )}
          </g>
        );
      })}
      <text x={0} y={-4}>
        {most}
      </text>
    </svg>
  );
}
