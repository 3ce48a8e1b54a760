/*
 * Lists the signs used on the maps next to their meaning, in a floating panel that its owner opens
 * and closes. The rows are built anew on each render from fixed lists of states plus figures of
 * the current model: the closure suffix and the film counts by kind. The signs come from the
 * shared swatches.
 */
import { X } from 'lucide-react';
import type { ReactNode } from 'react';
import { filmKindCounts, filmRows } from '#model/tank/dashboard/filmRows.ts';
import { MAP_STATE_LABEL, MAP_STATES } from '#model/tank/links/seamStatus.ts';
import { SPOT_LABEL } from '#model/tank/marks/markLabels.ts';
import type { TankRuleModel } from '#model/tank/plan/tankRuleModel.ts';
import { Btn } from '#ui/kit/actions/Btn.tsx';
import { Panel } from '#ui/kit/surfaces/Panel.tsx';
import { useLanguage } from '#ui/text/language.ts';
import { useTexts } from '#ui/text/texts.ts';
import { ClashSwatch, FullSwatch, JunctionSwatch, PlateSwatch, SeamSwatch, SpotSwatch } from '../../look/Swatches.tsx';
import styles from './LegendPanel.module.css';
import { TEXTS } from './texts.ts';

/**
 * The order here is the order of the rows. A mark can also have the status 'dismissed', which gets
 * no row in the legend.
 */
const SPOTS = ['planned', 'due', 'taken', 'accept', 'reject', 'repaired'] as const;

/**
 * The panel keeps no state: whoever renders it decides on its place through `className` and takes
 * it away on `onClose`.
 */
interface LegendPanelProps {
  model: TankRuleModel;
  className: string | undefined;
  onClose(): void;
}

/** What the colours and signs of the maps mean. It floats over them. */
export function LegendPanel({ model, className, onClose }: LegendPanelProps) {
  const text = useTexts(TEXTS);
  const language = useLanguage();
  // The counts cover the whole tank model, not the part of the map in sight.
  const films = filmKindCounts(filmRows(model));
  // Each row is a pair of sign and words. The number of spots is one total, so it stands only on
  // the 'planned' row instead of being repeated for every status. The last row reuses the 'due'
  // swatch with `extra` set, to tell an additional spot from an ordinary one.
  const rows: readonly [sign: ReactNode, words: ReactNode][] = [
    ...MAP_STATES.map((state): [ReactNode, ReactNode] => [
      <SeamSwatch key={state} state={state} />,
      `${MAP_STATE_LABEL[state][language]}${state === 'approval' ? ' (3P)' : ''}`,
    ]),
    [<PlateSwatch key="closure" state="closure" />, text.closure({ suffix: model.t.codes.closureSuffix })],
    [<ClashSwatch key="clash" />, text.clash],
    [<PlateSwatch key="planned" state="planned" />, text.planned],
    [<PlateSwatch key="fitup" state="fitup" />, text.fitup],
    ...SPOTS.map((status): [ReactNode, ReactNode] => [
      <SpotSwatch key={status} status={status} />,
      <>
        {text.spot({ state: SPOT_LABEL[status][language] })}
        {status === 'planned' && <b> {text.spots({ count: films.spot })}</b>}
      </>,
    ]),
    [
      <JunctionSwatch key="junction" />,
      <>
        {text.junction} <b>({films.junction})</b>
      </>,
    ],
    [
      <FullSwatch key="full" />,
      <>
        {text.full} <b>({films.full})</b>
      </>,
    ],
    [<SpotSwatch key="extra" extra status="due" />, text.extra],
  ];
  return (
    <Panel
      title={text.title}
      tools={<Btn size={24} icon={X} label={text.close} onClick={onClose} />}
      className={className}
    >
      {/* biome-ignore lint/a11y/noNoninteractiveTabindex: the keyboard scrolls it */}
      <ul tabIndex={0} className={styles.rows}>
        {rows.map(([sign, words], place) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: the rows keep their places
          <li key={place}>
            {sign}
            <span>{words}</span>
          </li>
        ))}
      </ul>
    </Panel>
  );
}
