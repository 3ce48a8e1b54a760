import { useMemo } from 'react';
import { DEFAULT_CATALOG, normalizeCatalog, type PlateCatalog } from '#model/tank/record/catalog.ts';
import type { TankDefinition } from '#model/tank/record/tank.ts';
import { useWeldLog } from '#ui/records/weldLogStore.ts';

/** The plates from which the tank is built: its own list, else that of the site. */
export function useCatalog({ catalog }: Pick<TankDefinition, 'catalog'>): PlateCatalog {
  const ofSite = useWeldLog((state) => state.plateCatalog);
  const chosen = catalog ?? ofSite ?? DEFAULT_CATALOG;
  return useMemo(() => normalizeCatalog(chosen), [chosen]);
}
