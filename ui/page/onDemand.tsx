import { type ComponentType, type ReactNode, useEffect, useState } from 'react';
import type { StoreApi, UseBoundStore } from 'zustand';

type Load<Props> = () => Promise<ComponentType<Props>>;

const loads: (() => Promise<unknown>)[] = [];

let drawn: Promise<unknown> | undefined;
/** What the page shows at once is drawn before anything else is loaded: two idle frames leave the browser time for it. */
export function afterFirstFrame(): Promise<unknown> {
  const frame = () => new Promise(requestAnimationFrame);
  drawn ??= frame()
    .then(frame)
    .then(frame)
    .then(() => new Promise((done) => setTimeout(done)));
  return drawn;
}

/**
 * A component whose code comes after the first screen, at the latest when it is first drawn. With React's own `lazy` the
 * first use would be 0.3 s slower than the next: React holds back whatever has been suspended. `until` keeps its place.
 */
export function loadedLater<Props extends object>(load: Load<Props>, until?: ReactNode): ComponentType<Props> {
  let Loaded: ComponentType<Props> | undefined;
  const loadOnce = async () => {
    Loaded ??= await load();
    return Loaded;
  };
  loads.push(loadOnce);
  // biome-ignore lint/correctness/noComponentHookFactories: called once for each component, as the page loads
  return function LoadedLater(props: Props) {
    const [Component, setComponent] = useState(() => Loaded);
    useEffect(() => {
      const fail = (error: unknown) =>
        setComponent(() => {
          throw error; // while drawing, where the page takes care of it
        });
      if (!Component)
        afterFirstFrame()
          .then(loadOnce)
          .then((loaded) => setComponent(() => loaded), fail);
    }, [Component]);
    return Component ? <Component {...props} /> : until;
  };
}

/** Loads what is still to come, so that nothing of it has to be waited for. */
export async function loadAhead(): Promise<void> {
  for (const load of loads) await load().catch(() => {}); // whoever needs it tries again
}

/** A screen that is first drawn when the store has something to show in it. From then on it decides for itself. */
export function onDemand<State>(
  useStore: UseBoundStore<StoreApi<State>>,
  isWanted: (state: State) => boolean,
  load: Load<object>,
): ComponentType {
  const Screen = loadedLater(load);
  // biome-ignore lint/correctness/noComponentHookFactories: called once for each screen, as the page loads
  return function OnDemand() {
    const wanted = useStore(isWanted);
    const [isThere, setThere] = useState(wanted);
    if (wanted && !isThere) setThere(true);
    return isThere && <Screen />;
  };
}
