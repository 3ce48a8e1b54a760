import type { LanStatus } from '#bridge/lan.ts';
import { texts, useTexts } from '#ui/text/texts.ts';
import { lanOn, useLan } from './lanStore.ts';

const TEXTS = texts({
  reason: {
    tr: 'Bu bilgisayar sunucu: önce Araçlar → Ağ’dan yönetici olarak giriş yapın.',
    en: 'This PC is the server: sign in as admin first (Tools → Network).',
  },
});

/** Whether it would change the server for everybody, and whoever sits at its computer may not do that. */
const isServerLocked = (status: LanStatus | null): boolean =>
  lanOn(status) && status.mode === 'server' && status.server?.hasAdmin === true && status.me?.admin !== true;

/** The reason for a button of the kit. */
export function useServerLock(): string | undefined {
  const { reason } = useTexts(TEXTS);
  return useLan(({ status }) => isServerLocked(status)) ? reason : undefined;
}
