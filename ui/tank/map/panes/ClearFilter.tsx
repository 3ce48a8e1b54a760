import { X } from 'lucide-react';
import { MAP_STATE_LABEL } from '#model/tank/links/seamStatus.ts';
import { MARK_KIND_LABEL } from '#model/tank/marks/markKind.ts';
import { Button } from '#ui/kit/actions/Button.tsx';
import { tooltip } from '#ui/kit/actions/Tooltip.tsx';
import { useLanguage } from '#ui/text/language.ts';
import { useTexts } from '#ui/text/texts.ts';
import { NO_FILTER } from '../../drawing/inputs.ts';
import { showOnMap, useTankMap } from '../state/mapState.ts';
import { TEXTS } from './texts.ts';

/** A filter that was chosen on the full screen holds on the page too. Here it is told, and taken away. */
export function ClearFilter() {
  const text = useTexts(TEXTS);
  const language = useLanguage();
  const { state, kind } = useTankMap(({ mapFilter }) => mapFilter);
  const shown = [
    state !== 'all' && MAP_STATE_LABEL[state][language],
    kind !== 'all' && MARK_KIND_LABEL[kind][language],
  ].filter(Boolean);
  if (shown.length === 0) return null;
  return (
    <Button size={24} icon={X} {...tooltip(text.clearFilter)} onClick={() => showOnMap({ mapFilter: NO_FILTER })}>
      {shown.join(' · ')}
    </Button>
  );
}
