import { ChartColumn } from 'lucide-react';
import { Btn } from '#ui/kit/actions/Btn.tsx';
import { useTexts } from '#ui/text/texts.ts';
import { useLibraryNow } from '../connection/libraryNow.ts';
import { useTelemetryUi } from '../telemetry/telemetryStore.ts';
import { STATISTICS } from './texts.ts';

/** The demo's own administrator has no server to look at. */
export function useIsAdmin(): boolean {
  const { user, isDemo } = useLibraryNow();
  return user?.role === 'admin' && !isDemo;
}

/** The button for the administrators of a library server. */
export function StatsButton() {
  const text = useTexts(STATISTICS);
  const { statsOpen, setStats } = useTelemetryUi();
  if (!useIsAdmin()) return null;
  return <Btn icon={ChartColumn} label={text.stats} pressed={statsOpen} onClick={() => setStats(!statsOpen)} />;
}
