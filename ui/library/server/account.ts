/*
 * Signs users in, up and out through a shared ServerLink, which keeps the session; nothing is
 * remembered here. Sign-in and sign-up are sent without a token, and their refusals become errors
 * that a form can show. Signing up creates the account and then runs the ordinary login, so a
 * session begins in one place only.
 */
import { isRecord } from '#model/read.ts';
import { AuthError, type LibraryError, libError } from '../provider/errors.ts';
import type { SignUp } from '../provider/provider.ts';
import type { LibrarySession, LibraryUser } from '../provider/records.ts';
import { type RestAnswer, recordsPath } from '../rest.ts';
import { recordOf, type ServerLink, sessionOf, toError } from './ServerLink.ts';

const SIGN_IN = '/api/collections/users/auth-with-password';
/** In bytes: the server refuses a longer one without a word. */
const PASSWORD_MAX = 71;
const ACCOUNTS = recordsPath('users');

export function accountOf(link: ServerLink) {
  async function login(identity: string, password: string): Promise<LibraryUser> {
    const answer = await link.askAsGuest(SIGN_IN, { identity, password });
    // These three all count as a wrong name or password. Other refusals, such as 429, keep the
    // meaning that toError gives them.
    if ([400, 401, 403].includes(answer.status)) throw new AuthError('authBad');
    if (!answer.ok) throw await toError(answer, SIGN_IN);
    link.begin(sessionOf(await recordOf(answer)));
    return link.needUser();
  }
  return {
    currentUser: (): LibraryUser | null => link.session?.user ?? null,
    getSession: (): LibrarySession | null => link.session,
    setSession(session: LibrarySession | null): void {
      // Unlike begin, this notes no time of renewal, so a session restored into a new link is
      // renewed before its first request.
      link.session = session;
    },
    refreshSession: () => link.renew(),
    login,
    async register({ email, password, name }: SignUp): Promise<LibraryUser> {
      const identity = email.trim();
      // Counted in bytes, not characters: 36 letters "ş" take 72 bytes and are refused here.
      if (new TextEncoder().encode(password).length > PASSWORD_MAX) throw libError('passwordLong', 400);
      const account = { email: identity, emailVisibility: false, password, passwordConfirm: password };
      const answer = await link.askAsGuest(ACCOUNTS, { ...account, name: name.trim(), role: 'editor' });
      if (!answer.ok) throw await signUpRefusal(answer);
      return login(identity, password);
    },
    async logout(): Promise<void> {
      // No request is sent: the link drops the token and tells onSession.
      link.session = null;
    },
  };
}

async function signUpRefusal(answer: RestAnswer): Promise<LibraryError> {
  const { status } = answer;
  if (status === 404) return toError(answer, ACCOUNTS, 'POST');
  const body = await answer.json();
  const { email, password } = isRecord(body) && isRecord(body.data) ? body.data : {};
  // The email comes first, so when both fields are refused the user hears of the email.
  if (email) {
    const isTaken = isRecord(email) && email.code === 'validation_not_unique';
    return libError(isTaken ? 'emailTaken' : 'emailInvalid', 400);
  }
  if (password) return libError('passwordShort', 400);
  return status === 403 ? libError('registerClosed', 403) : libError('registerFailed', status, { status });
}
