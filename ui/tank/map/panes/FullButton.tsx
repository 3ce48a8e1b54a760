/*
 * Hands the given view to setFs on a click; the button keeps no state of its own.
 */
import { Maximize2 } from 'lucide-react';
import { Btn } from '#ui/kit/actions/Btn.tsx';
import { tooltip } from '#ui/kit/actions/Tooltip.tsx';
import { useTexts } from '#ui/text/texts.ts';
import { type FsView, setFs } from '../state/mapState.ts';
import { TEXTS } from './texts.ts';

/** Lets a drawing or the model fill the screen. */
export function FullButton({ view }: { view: FsView }) {
  const text = useTexts(TEXTS);
  // The 3D view repeats the bare label as its tip, while the other views get fullTip.
  const tip = view === '3d' ? text.full : text.fullTip;
  return <Btn size={24} icon={Maximize2} label={text.full} {...tooltip(tip)} onClick={() => setFs(view)} />;
}
