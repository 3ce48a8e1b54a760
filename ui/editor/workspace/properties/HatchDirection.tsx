import { createLucideIcon, Slash } from 'lucide-react';
import { useTranslation } from 'react-i18next';
import type { Part } from '../../../../model/drawing/objects.ts';
import { setPartParam } from '../../../../model/edit/objectList.ts';
import { Segmented } from '../../../kit/Segmented.tsx';
import { SettingRow } from '../../../kit/SettingRow.tsx';
import { useStore } from '../../store.ts';

const Backslash = createLucideIcon('backslash', [['path', { d: 'm2 2 20 20', key: 'line' }]]);

const DIRECTIONS = [
  { value: 'up', label: '╱', icon: Slash },
  { value: 'down', label: '╲', icon: Backslash },
] as const;

export function HatchDirection({ part: { id, hatch } }: { part: Part }) {
  const { t } = useTranslation();
  const exec = useStore((state) => state.exec);
  return (
    <SettingRow label={t('props.hatchDirection')}>
      <Segmented
        size={28}
        options={DIRECTIONS}
        value={hatch}
        onChange={(next) => exec('Tarama', (draft) => setPartParam(draft, id, { hatch: next }))}
      />
    </SettingRow>
  );
}
