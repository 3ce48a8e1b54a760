// What the server tells by itself: the same over the network and inside the server computer.
import type { AuthContext } from '../accounts/Auth.ts';
import type { Engine, EngineEvent } from '../engine/Engine.ts';
import type { ServerEvents } from '../protocol/SyncTransport.ts';

/** An event by its name. */
export type Told = { [Name in keyof ServerEvents]: [name: Name, data: ServerEvents[Name]] }[keyof ServerEvents];

/** How things stand, for a stream that has just opened. */
export const openingEvents = (engine: Engine): Told[] => [
  ['seq', { seq: engine.currentSeq, kinds: [] }],
  ['presence', { list: engine.presenceList() }],
  ['locks', { list: engine.lockList() }],
];

/** Nothing for what does not concern this session. After a "bye" it has ended. */
export function toldOf(event: EngineEvent, { device, user }: AuthContext): Told | undefined {
  switch (event.type) {
    case 'seq':
      return ['seq', { seq: event.seq, kinds: event.kinds }];
    case 'presence':
    case 'locks':
      return [event.type, { list: event.list }] as Told;
    case 'revoke':
      return event.deviceId === device.id || event.userId === user.id
        ? ['bye', { reason: 'revoked', why: event.why }]
        : undefined;
  }
}
