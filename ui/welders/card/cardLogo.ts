// The logo on the welders' cards: one for all of them.
import { keptLogo, useLogo } from '#ui/drawing/picture/logo.ts';

export const useCardLogo = keptLogo('vnl.welders.cardLogo');

/** The cards' own logo, else that of the drawings. */
export function useEffectiveLogo(): string | null {
  const own = useCardLogo(({ url }) => url);
  const general = useLogo(({ url }) => url);
  return own ?? general;
}
