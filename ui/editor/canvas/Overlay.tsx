import { useLayoutEffect, useRef } from 'react';
import type { ViewNumber } from '../../../model/drawing/objects.ts';
import { MaskOverlay } from '../scene/MaskOverlay.tsx';
import { useMaskStore } from '../scene/maskStore.ts';
import { themeOf } from '../scene/theme.ts';
import { useStore } from '../store.ts';
import { AnchorTool } from './AnchorTool.tsx';
import { AutoPassRegion } from './AutoPassRegion.tsx';
import { useCanvas, useShownDoc } from './canvasStore.ts';
import { DimensionTool } from './DimensionTool.tsx';
import { DragPictures } from './DragPictures.tsx';
import { FreeformDraft } from './freeform/FreeformDraft.tsx';
import { CORNER_PX } from './hitTest.ts';
import styles from './Overlay.module.css';
import { useScale, useToScreen } from './onScreen.tsx';
import { PartHandles } from './PartHandles.tsx';
import { originOf, shift } from './Stage.ts';

/** Handles, guides and previews above the drawing. */
export function Overlay({ view }: { view: ViewNumber }) {
  const tool = useStore((state) => state.tool);
  const auto = useStore((state) => state.auto);
  const isMasking = useMaskStore((state) => state.mask !== null);
  return (
    <svg ref={useOrigin()} aria-hidden className={styles.overlay}>
      <PartHandles view={view} />
      {tool === 'dimension' && <DimensionTool view={view} />}
      {(tool === 'weld' || tool === 'annotation') && <AnchorTool view={view} tool={tool} />}
      {tool === 'autopass' && auto && <AutoPassRegion view={view} auto={auto} />}
      {tool === 'freeform' && <FreeformPreview view={view} />}
      <DragPictures />
      {isMasking && <Mask />}
    </svg>
  );
}

/** Keeps the element's corner on the drawing's origin, without drawing it anew. */
function useOrigin() {
  const element = useRef<SVGSVGElement>(null);
  useLayoutEffect(() => {
    const place = () => {
      const { w, h } = useCanvas.getState();
      const origin = originOf(useStore.getState().viewport, { x: w, y: h });
      if (element.current) element.current.style.transform = shift(origin);
    };
    place();
    const stops = [
      useStore.subscribe(({ viewport }, before) => viewport !== before.viewport && place()),
      useCanvas.subscribe(({ w, h }, before) => (w !== before.w || h !== before.h) && place()),
    ];
    return () => {
      for (const stop of stops) stop();
    };
  }, []);
  return element;
}

function Mask() {
  const doc = useShownDoc();
  const pointer = useCanvas((state) => state.pointer);
  return (
    <MaskOverlay doc={doc} pointer={pointer} toScreen={useToScreen()} color={themeOf(doc.settings.style).selection} />
  );
}

function FreeformPreview({ view }: { view: ViewNumber }) {
  const doc = useStore((state) => state.doc);
  const pointer = useCanvas((state) => state.pointer);
  const toScreen = useToScreen();
  const tol = CORNER_PX / useScale();
  const color = themeOf(doc.settings.style).selection;
  return <FreeformDraft {...{ doc, view, pointer, toScreen, color, tol }} />;
}
