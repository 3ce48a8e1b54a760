// Random ids. Pages and Node both have `crypto`, but model/ has the types of neither.
declare const crypto: { randomUUID(): string };

export const newUuid = (): string => crypto.randomUUID();
