import { changed } from '#model/change.ts';
import type { NameKind, Rewrite } from '#model/writtenNames.ts';
import type { FieldSession } from './fieldSession.ts';

const MEMBER = { stamp: 'welder', wps: 'wpsNo' } as const;

/** Where a test weld names its welder and its procedure. The very same one when every text reads as before. */
export function namesInTest(session: FieldSession, kind: Exclude<NameKind, 'heat'>, rewrite: Rewrite): FieldSession {
  const member = MEMBER[kind];
  const text = rewrite(session.header[member], 'test', session.id, member);
  return changed(session, { header: changed(session.header, { [member]: text }) });
}
