import { HttpError, NetError } from '../protocol/errors.ts';

/** Why a connection failed: what we said ourselves, or else the system's code, such as ECONNREFUSED. */
export function unreachable(error: Error): NetError | HttpError {
  if (error instanceof NetError || error instanceof HttpError) return error;
  const { code, message } = error as NodeJS.ErrnoException;
  return new NetError(`Sunucuya ulaşılamadı: ${code ?? message}`, { cause: error });
}
