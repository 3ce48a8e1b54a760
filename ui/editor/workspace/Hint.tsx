import { useTranslation } from 'react-i18next';
import { Hint as HintLine } from '../../kit/Hint.tsx';
import { useMaskStore } from '../scene/maskStore.ts';
import { useStore } from '../store.ts';

/** Says at the foot of the window how what is going on works. */
export function Hint() {
  const { t } = useTranslation();
  const isOverview = useStore(({ view }) => view === 'overview');
  const tool = useStore((state) => state.tool);
  const mask = useMaskStore((state) => state.mask?.mode);
  const hint = (isOverview && t('overview.hint')) || (mask && t(`mask.hint_${mask}`)) || (tool && t(`hints.${tool}`));
  return hint && <HintLine>{hint}</HintLine>;
}
