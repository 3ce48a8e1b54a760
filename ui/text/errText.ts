/** The words of a failure, for a message to the user. */
export const errText = (error: unknown): string => (error instanceof Error ? error.message : String(error));
