// What the user asks of the connection. How it went is told by the next status.
import { api } from '#bridge/api.ts';

export const reconnect = (): void => void api.lan.reconnect().catch(() => {});
export const resend = (): Promise<unknown> => api.lan.resend().catch(() => {});
