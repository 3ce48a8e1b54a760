import { useEffect, useEffectEvent, useState } from 'react';
import { AuthError, NotFoundError } from '../provider/errors.ts';
import type { TemplateMeta } from '../provider/records.ts';
import type { LibraryScreen } from './libraryScreen.ts';

export interface Templates {
  /** Null as long as the library has not answered. */
  list: readonly TemplateMeta[] | null;
  failed: boolean;
}

export const mayManageTemplates = ({ provider, user }: LibraryScreen): boolean =>
  user !== null && provider.publishTemplate !== undefined && provider.canManageTemplates?.() === true;

/** The templates of the library. */
export function useTemplates({ provider, user, reloads, handleError }: LibraryScreen): Templates {
  const [templates, setTemplates] = useState<Templates>({ list: null, failed: false });
  const signedOut = useEffectEvent(handleError);
  // biome-ignore lint/correctness/useExhaustiveDependencies(user): another one may see others
  // biome-ignore lint/correctness/useExhaustiveDependencies(reloads): each one asks again
  useEffect(() => {
    let isOver = false;
    provider.listTemplates().then(
      (list) => isOver || setTemplates({ list, failed: false }),
      (error) => {
        if (isOver) return;
        // A library without a place for templates has none.
        setTemplates({ list: [], failed: !(error instanceof NotFoundError) });
        if (error instanceof AuthError && provider.kind === 'pocketbase') signedOut(error);
      },
    );
    return () => {
      isOver = true;
    };
  }, [provider, user, reloads]);
  return templates;
}
