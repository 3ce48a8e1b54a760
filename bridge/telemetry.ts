// The anonymous reports: that this installation is in use, and where it has failed. The back end alone sends them.

/** A failure of the page. */
export interface PageError {
  message: string;
  stack: string;
  /** The screen on which it happened. */
  view: string;
  /** Names that must not leave the computer. */
  redact: string[];
}

/** What is said of an installation, once a day. */
export interface HeartbeatPayload {
  installId: string;
  version: string;
  /** "win32 10.0.22631 x64" */
  os: string;
  /** False for a portable copy. */
  packaged: boolean;
  locale: string;
  firstSeen: string;
  lastSeen: string;
  opens: number;
  demo: boolean;
  /** The last 31 days on which this was sent. */
  activeDays: string[];
}

export interface SendAttempt {
  at: string;
  /** "missing": the server has no place for it. */
  result: 'sent' | 'failed' | 'missing';
  /** The HTTP status of the answer, if there was one. */
  status?: number;
  message?: string;
}

export interface TelemetryState {
  enabled: boolean;
  /** The user was told of the reports. */
  noticeShown: boolean;
  /** Whether the payload was sent; else it is what would be. */
  sent: boolean;
  payload: HeartbeatPayload;
  /** Errors that wait to be reported. */
  pendingErrors: number;
  /** False where nothing is ever sent, as while the program is developed. */
  endpoint: boolean;
  lastAttempt?: SendAttempt;
}

export interface TelemetryRequests {
  'telemetry:error'(error: PageError): void;
  /** Fails while nobody knows whether the reports are switched off. */
  'telemetry:state'(): TelemetryState;
  'telemetry:setEnabled'(on: boolean): TelemetryState;
  'telemetry:noticeShown'(): void;
}
