import { useEffect, useRef, useState } from 'react';
import { api } from '#bridge/api.ts';
import type { DiscoveredServer } from '#bridge/lanPeers.ts';
import { useLan } from '#ui/records/access/lanStore.ts';

/** The servers of the network. Null while they are looked for. `propose` gets the one that is most likely meant. */
export function useServerList(propose: (server: DiscoveredServer) => void) {
  const target = useLan((state) => state.setupTarget);
  const [found, setFound] = useState<DiscoveredServer[] | null>(null);
  const latest = useRef(0);

  async function scan(): Promise<void> {
    const own = ++latest.current;
    setFound(null);
    const servers = await api.lan.discover().catch(() => []);
    if (own !== latest.current) return;
    setFound(servers);
    const wanted = servers.filter(({ serverId }) => target?.mode === 'client' && serverId === target.serverId);
    const [only, ...others] = wanted.length > 0 ? wanted : servers;
    if (only && others.length === 0) propose(only);
  }
  // biome-ignore lint/correctness/useExhaustiveDependencies: at the start, and when something else is proposed
  useEffect(() => {
    void scan();
    return () => {
      latest.current++;
    };
  }, [target]);
  return { found, scan };
}
