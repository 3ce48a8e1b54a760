import type { TankRuleModel } from '../../../../model/tank/plan/tankRuleModel.ts';
import { segmentsOf } from '../../../../model/tank/plates/layoutIndex.ts';
import type { LayoutSeam, SeamSegment } from '../../../../model/tank/plates/tankLayout.ts';

/** The seams of a plate. Of a weld around the tank that is made plate by plate, it is the stretch along this one, if any. */
export const seamsAlong = ({ layout, st }: TankRuleModel, plate: string): (LayoutSeam | SeamSegment)[] =>
  layout.seams
    .filter(({ plates }) => plates.includes(plate))
    .flatMap((seam): (LayoutSeam | SeamSegment)[] => {
      const segments = segmentsOf(layout, seam.key);
      const isInPieces = segments.some(({ key }) => st.has(key));
      return isInPieces ? segments.filter((segment) => segment.plate === plate) : [seam];
    });
