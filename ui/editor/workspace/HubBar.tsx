import { CircleHelp, LibraryBig, Settings } from 'lucide-react';
import { useStore } from '#ui/drawing/store.ts';
import { Bar, BarSeparator } from '#ui/kit/actions/Bar.tsx';
import { Btn } from '#ui/kit/actions/Btn.tsx';
import { useLookup } from '#ui/text/lookup.ts';
import { guests } from './guests.ts';

/** What serves every view: the library and who works with it, the settings and the help. */
export function HubBar() {
  const t = useLookup();
  const { setLibraryOpen, setSettingsOpen, setShortcutsOpen } = useStore.getState();
  const open = useStore((state) => state.settingsOpen);
  const { lanIndicator: Lan, notificationBell: Bell, chatButton: Chat, statisticsButton: Statistics } = guests();
  return (
    <Bar label={t('sys.aria.hub')}>
      <Btn icon={LibraryBig} label={t('bar.library')} onClick={() => setLibraryOpen(true)} />
      {Lan && <Lan />}
      {Bell && <Bell />}
      {Chat && <Chat />}
      <BarSeparator />
      {Statistics && <Statistics />}
      <Btn icon={Settings} label={t('bar.settings')} pressed={open} keep onClick={() => setSettingsOpen(!open)} />
      <Btn icon={CircleHelp} label={t('bar.help')} onClick={() => setShortcutsOpen(true)} />
    </Bar>
  );
}
