import { bboxOf, type Vec } from '../../../model/drawing/geometry.ts';
import type { SnapGuide } from '../../../model/edit/snapMove.ts';
import { themeOf } from '../scene/theme.ts';
import { useStore } from '../store.ts';
import { useCanvas } from './canvasStore.ts';
import styles from './Overlay.module.css';
import { Path, useToScreen } from './onScreen.tsx';
import { originOf } from './Stage.ts';

/** What the drag under way draws beside the objects that it changes. */
export function DragPictures() {
  const drag = useCanvas((state) => state.drag);
  switch (drag?.kind) {
    case 'edit':
      return drag.guides.map((guide) => <Guide key={guide.axis} guide={guide} />);
    case 'ink':
      return <Ink stroke={drag.stroke} />;
    case 'marquee':
    case 'textFrame':
      return <Frame {...drag} />;
    default:
      return null;
  }
}

/** Across the whole canvas. */
function Guide({ guide: { axis, value } }: { guide: SnapGuide }) {
  const viewport = useStore((state) => state.viewport);
  const { w, h } = useCanvas();
  const toScreen = useToScreen();
  const { x, y } = originOf(viewport, { x: w, y: h });
  const at = toScreen({ x: value, y: value });
  const line = axis === 'x' ? { x1: at.x, x2: at.x, y1: -y, y2: h - y } : { x1: -x, x2: w - x, y1: at.y, y2: at.y };
  return <line className={styles.guide} {...line} />;
}

function Ink({ stroke }: { stroke: readonly Vec[] }) {
  const color = useStore(({ doc }) => themeOf(doc.settings.style).pass);
  return <Path points={stroke} className={styles.ink} stroke={color} />;
}

function Frame({ kind, from, to }: { kind: 'marquee' | 'textFrame'; from: Vec; to: Vec }) {
  const toScreen = useToScreen();
  const { minX, minY, maxX, maxY } = bboxOf([toScreen(from), toScreen(to)]);
  return <rect className={styles[kind]} x={minX} y={minY} width={maxX - minX} height={maxY - minY} />;
}
