import type { WeldAnnotation } from '../../../../model/drawing/objects.ts';
import { useStore } from '../../store.ts';
import { WeldDialog } from '../weldDialog/WeldDialog.tsx';
import { setFields } from './setFields.ts';

export function WeldEditor({ weld: { id, symbol } }: { weld: WeldAnnotation }) {
  const { standard, isoSystem, units, inchFraction } = useStore(({ doc }) => doc.settings);
  return (
    <WeldDialog
      value={symbol}
      {...{ standard, isoSystem, units, inchFraction }}
      onChange={(next) => setFields(id, 'Kaynak sembolü', { symbol: next })}
    />
  );
}
