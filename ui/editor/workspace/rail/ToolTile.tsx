import type { MouseEvent, ReactNode } from 'react';
import { THEMES } from '#ui/drawing/scene/theme.ts';
import type { EditorState } from '#ui/drawing/state/editorState.ts';
import { useStore } from '#ui/drawing/store.ts';
import { TILE } from '#ui/page/tileFocus.ts';
import { useLookup } from '#ui/text/lookup.ts';
import styles from './Tile.module.css';

const TOOLS: Record<'autopass' | 'pass' | 'balloon', { picture: ReactNode; start(state: EditorState): void }> = {
  autopass: {
    start: ({ startAuto }) => startAuto(),
    picture: (
      <g color={THEMES.default.pass} className={styles.pass}>
        <path d="M8 14 26 58h20l18-44" strokeDasharray="4 3" />
        <path d="M27 57 24.5 49h23L45 57Z" />
        <path d="M24 47.5 20 36h16v11.5ZM36 47.5V36h16l-4 11.5Z" />
        <path d="M19.5 34.5 13 18q23-6 46 0l-6.5 16.5Z" />
      </g>
    ),
  },
  pass: {
    start: ({ setTool }) => setTool('pass'),
    picture: (
      <g color={THEMES.default.pass} className={styles.pass}>
        <path d="M12 26q24-12 48 0L50 50H22Z" />
        <text x={36} y={36} className={styles.number}>
          1
        </text>
      </g>
    ),
  },
  balloon: {
    start: ({ setBalloonMode }) => setBalloonMode(true),
    picture: (
      <g className={styles.balloon}>
        <circle cx={44} cy={25} r={15} />
        <path d="M33.4 35.6 14 55" />
        <path d="m11 58 4-8.5 4.5 4.5Z" fill="currentColor" />
        <text x={44} y={25} className={styles.number}>
          1
        </text>
      </g>
    ),
  },
};

/** A press starts the tool. */
export function ToolTile({ id }: { id: keyof typeof TOOLS }) {
  const t = useLookup();
  const { picture, start } = TOOLS[id];
  function startTool({ detail, currentTarget }: MouseEvent<HTMLElement>) {
    if (detail === 0) currentTarget.blur(); // pressed by a key: the next ones are the tool's, not the rail's
    start(useStore.getState());
  }
  return (
    <div {...TILE} className={styles.wrap}>
      <button type="button" tabIndex={-1} className={styles.tile} onClick={startTool}>
        <svg aria-hidden width={72} height={72} viewBox="0 0 72 72">
          {picture}
        </svg>
        <span className={styles.label}>{t(`tools.${id}`)}</span>
      </button>
    </div>
  );
}

/** Starts an outline of one's own. */
export function FreeformTile() {
  const t = useLookup();
  const isActive = useStore(({ tool }) => tool === 'freeform');
  const corners = [
    [16, 44],
    [24, 14],
    [70, 10],
    [84, 44],
  ];
  return (
    <div {...TILE} className={styles.wrap}>
      <button
        type="button"
        tabIndex={-1}
        title={t('freeform.tip')}
        aria-pressed={isActive}
        className={styles.tile}
        onClick={() => useStore.getState().setTool('freeform')}
      >
        <svg aria-hidden width={100} height={56} viewBox="0 0 100 56">
          <g className={styles.outline}>
            <path d="M16 44 24 14 70 10Q92 20 84 44Z" />
            {corners.map(([x = 0, y = 0]) => (
              <rect key={x} x={x - 3} y={y - 3} width={6} height={6} rx={1} />
            ))}
            <circle cx={84.5} cy={23.5} r={3} />
          </g>
        </svg>
        <span className={styles.label}>{t('freeform.title')}</span>
      </button>
    </div>
  );
}
