// How a request to the server fails. Both messages are for the user.

/** The server could not be reached, or the connection broke: that passes. */
export class NetError extends Error {
  readonly code = 'NET';
}

/** The server has answered and refused. */
export class HttpError extends Error {
  /** 0 when there was none. */
  readonly status: number;
  readonly body: unknown;

  constructor(status: number, message: string, body?: unknown) {
    super(message);
    this.status = status;
    this.body = body;
  }
}
