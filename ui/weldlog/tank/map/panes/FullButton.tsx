import { Maximize2 } from 'lucide-react';
import { Btn } from '../../../../kit/actions/Btn.tsx';
import { tooltip } from '../../../../kit/actions/Tooltip.tsx';
import { useTexts } from '../../../../text/texts.ts';
import { type FsView, setFs } from '../state/mapState.ts';
import { TEXTS } from './texts.ts';

/** Lets a drawing or the model fill the screen. */
export function FullButton({ view }: { view: FsView }) {
  const text = useTexts(TEXTS);
  const tip = view === '3d' ? text.full : text.fullTip;
  return <Btn size={24} icon={Maximize2} label={text.full} {...tooltip(tip)} onClick={() => setFs(view)} />;
}
