import { memo } from 'react';
import type { WeldLogProject } from '#model/weldlog/record/project.ts';
import { useTexts } from '#ui/text/texts.ts';
import { BottomDrawing } from './BottomDrawing.tsx';
import { CourseProgress } from './CourseProgress.tsx';
import { SheetLegend } from './SheetLegend.tsx';
import { type DrawingProps, ShellDrawing } from './ShellDrawing.tsx';
import { TitleBlock } from './TitleBlock.tsx';
import { TEXTS } from './texts.ts';
import { mm, Writing } from './Writing.tsx';

interface TankSheetProps extends DrawingProps {
  project: WeldLogProject;
  /** A preview is as wide as its place, a printed sheet as its paper. */
  preview?: boolean;
  /** The thicknesses of the courses stand beside the shell. */
  withThickness: boolean;
}

/** The whole tank with its seams and films on one sheet. Its unit is the millimetre of the paper. */
export const TankSheetSvg = memo(({ model, sheet, project, preview, withThickness }: TankSheetProps) => {
  const text = useTexts(TEXTS);
  const { pageW, pageH, frame, shell, split, minFont } = sheet;
  const size = preview ? { width: '100%' } : { width: `${pageW}mm`, height: `${pageH}mm` };
  const half = { x: shell.x + 1.6, size: Math.max(minFont, 2.4), weight: 700, color: '#1f5f99' };
  return (
    <svg
      viewBox={`0 0 ${pageW} ${pageH}`}
      {...size}
      role="img"
      aria-label={`${model.t.tag} — ${text.shell}`}
      fontFamily="'Inter Variable', 'Segoe UI', Arial, sans-serif"
      style={{ display: 'block' }}
    >
      <rect width={pageW} height={pageH} fill="#fff" />
      <rect
        {...{ x: frame.x, y: frame.y, width: frame.w, height: frame.h }}
        {...{ fill: 'none', stroke: '#000', strokeWidth: 0.6 }}
      />
      <Writing x={frame.x + 4} y={frame.y + 5.5} text={`${model.t.tag} — ${text.shell}`} size={3} weight={700} />
      <ShellDrawing {...{ model, sheet, withThickness }} />
      {split && (
        <>
          <Writing {...half} y={mm(shell.y - 0.8)} text="0° – 180°" />
          <Writing {...half} y={mm(shell.y + split.offY - 0.8)} text="180° – 360°" />
        </>
      )}
      <BottomDrawing {...{ model, sheet }} />
      <SheetLegend {...{ model, sheet }} />
      <CourseProgress {...{ model, sheet }} />
      <TitleBlock {...{ model, sheet, project }} />
    </svg>
  );
});
