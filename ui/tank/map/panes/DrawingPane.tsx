import { type ReactNode, useEffect, useRef } from 'react';
import type { TankDrawing, TankLayout } from '#model/tank/plates/tankLayout.ts';
import { Frame } from '#ui/kit/surfaces/Frame.tsx';
import { type FsView, useTankMap } from '../state/mapState.ts';
import { fsKey } from '../useMapPage.ts';
import { drawnOn } from './drawnOn.ts';
import { FullButton } from './FullButton.tsx';

interface DrawingPaneProps {
  drawing: TankDrawing;
  layout: TankLayout;
  /** How it fills the screen, if it can. */
  full?: FsView;
  title: string;
  note: string;
  /** Buttons, 24 high. */
  tools?: ReactNode;
  /** Such as come last. */
  end?: ReactNode;
  children: ReactNode;
}

/** The frame around a drawing. It comes into sight with what is looked for. */
export function DrawingPane({ drawing, layout, full, tools, children, ...rest }: DrawingPaneProps) {
  const pane = useRef<HTMLElement>(null);
  const focus = useTankMap((state) => state.focus);
  // biome-ignore lint/correctness/useExhaustiveDependencies: a request is a new number, whatever else has changed
  useEffect(() => {
    // Below the maps the list in which the focus walks would go out of sight.
    const isGlance = document.activeElement?.matches('[data-looks]');
    if (focus && !isGlance && drawnOn(layout, focus.key) === drawing)
      pane.current?.scrollIntoView({ block: 'nearest' });
  }, [focus?.n]);

  return (
    <Frame
      ref={pane}
      tools={
        <>
          {full && <FullButton view={full} />}
          {tools}
        </>
      }
      onKeyDown={(event) => full && fsKey(event, full)}
      {...rest}
    >
      {children}
    </Frame>
  );
}
