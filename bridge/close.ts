// Closing the window: the back end asks the page, the page may ask the user, and answers.

interface CloseQuestion {
  title: string;
  message: string;
  detail: string;
  /** Save, don't save, cancel. */
  buttons: string[];
}

export interface CloseRequests {
  /** The place of the chosen button: 0, 1 or 2; 2 also when the question was dismissed. */
  'app:askClose'(question: CloseQuestion): number;
  'app:closeReply'(ok: boolean): void;
  /** The page is alive and needs more time than the watchdog gives. */
  'app:closeBusy'(): void;
}

export interface CloseNotifications {
  'app:closeRequest': [];
}
