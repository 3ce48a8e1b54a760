import { type ComponentType, lazy, Suspense, useState } from 'react';
import type { StoreApi, UseBoundStore } from 'zustand';

/**
 * A screen whose code is loaded when the store first has something to show in it. From then on it stays, and decides
 * for itself whether it shows.
 */
export function onDemand<State>(
  useStore: UseBoundStore<StoreApi<State>>,
  isWanted: (state: State) => boolean,
  load: () => Promise<ComponentType>,
): ComponentType {
  const Screen = lazy(async () => ({ default: await load() }));
  // biome-ignore lint/correctness/noComponentHookFactories: called once for each screen, as the page loads
  return function OnDemand() {
    const wanted = useStore(isWanted);
    const [isThere, setThere] = useState(wanted);
    if (wanted && !isThere) setThere(true);
    return (
      isThere && (
        <Suspense>
          <Screen />
        </Suspense>
      )
    );
  };
}
