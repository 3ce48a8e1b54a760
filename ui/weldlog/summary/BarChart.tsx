import { useId } from 'react';
import { useTexts } from '#ui/text/texts.ts';
import styles from './BarChart.module.css';
import { TEXTS } from './texts.ts';

/** The chart's own units, and the room that its plot leaves at each side. */
const SIZE = { width: 340, height: 130 };
const INSET = { left: 26, right: 6, top: 14, bottom: 22 };
const PLOT = {
  width: SIZE.width - INSET.left - INSET.right,
  height: SIZE.height - INSET.top - INSET.bottom,
};
const BASE = INSET.top + PLOT.height;
/** Up to so many days there is room for what each says. */
const FEW = 14;

interface BarChartProps<Point> {
  /** The oldest day first. */
  points: readonly Point[];
  /** In %; null for a day without data. */
  value(point: Point): number | null;
  title: string;
  threshold: number;
  /** The bars are rejects. */
  hatched?: boolean;
}

/** The highest value that the scale shows: the next ten above all that there is to show. */
const scaleTop = (values: readonly (number | null)[], threshold: number): number =>
  Math.min(100, Math.ceil(Math.max(10, threshold, ...values.map((value) => value ?? 0)) / 10) * 10);

/** A rate from day to day. */
export function BarChart<Point extends { date: string }>(props: BarChartProps<Point>) {
  const { points, value, title, threshold, hatched } = props;
  const text = useTexts(TEXTS).trend;
  const stripes = useId();
  const top = scaleTop(points.map(value), threshold);
  const heightOf = (rate: number) => (rate / top) * PLOT.height;
  const slot = PLOT.width / points.length;
  const middleOf = (at: number) => INSET.left + slot * (at + 0.5);
  const isFew = points.length <= FEW;
  return (
    <figure className={styles.chart}>
      <figcaption>{title}</figcaption>
      <svg viewBox={`0 0 ${SIZE.width} ${SIZE.height}`} role="img" aria-label={title}>
        {hatched && (
          <pattern id={stripes} width={3} height={3} patternUnits="userSpaceOnUse" patternTransform="rotate(45)">
            <rect width={3} height={3} fill="color-mix(in srgb, var(--bad) 15%, white)" />
            <line x1={1.5} y1={0} x2={1.5} y2={3} stroke="var(--bad)" strokeWidth={1} />
          </pattern>
        )}
        {[0, top / 2, top].map((rate) => (
          <g key={rate} className={styles.grid}>
            <path d={`M${INSET.left} ${BASE - heightOf(rate)}h${PLOT.width}`} />
            <text x={INSET.left - 4} y={BASE - heightOf(rate) + 2.5} textAnchor="end">
              {Math.round(rate)}
            </text>
          </g>
        ))}
        {points.map((point, at) => {
          const rate = value(point);
          const height = Math.max(0.5, heightOf(rate ?? 0));
          const middle = middleOf(at);
          return (
            <g key={point.date} textAnchor="middle">
              {rate === null ? (
                <text x={middle} y={BASE - 3}>
                  –
                </text>
              ) : (
                <rect
                  x={middle - slot * 0.35}
                  y={BASE - height}
                  width={slot * 0.7}
                  height={height}
                  fill={hatched ? `url(#${stripes})` : 'var(--accent-ink)'}
                  stroke={hatched ? 'var(--bad)' : undefined}
                  strokeWidth={0.5}
                />
              )}
              {(isFew || at % 2 === points.length % 2) && (
                <text x={middle} y={BASE + 10}>
                  {point.date.slice(5).split('-').reverse().join('.')}
                </text>
              )}
            </g>
          );
        })}
        {threshold <= top && (
          <path className={styles.threshold} d={`M${INSET.left} ${BASE - heightOf(threshold)}h${PLOT.width}`} />
        )}
        {isFew &&
          points.map((point, at) => {
            const rate = value(point);
            if (rate === null) return null;
            return (
              <text key={point.date} x={middleOf(at)} y={BASE - heightOf(rate) - 3} textAnchor="middle">
                {Math.round(rate)}
              </text>
            );
          })}
      </svg>
      <p>
        % · {text.noData} · {text.threshold({ threshold })}
      </p>
    </figure>
  );
}
