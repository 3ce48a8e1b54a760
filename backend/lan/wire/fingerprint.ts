// The SHA-256 of a certificate, as people and files write it.

const digits = (fingerprint: string): string => fingerprint.replace(/[^0-9a-f]/gi, '').toUpperCase();

/** The full form: two fingerprints are the same when these are. */
export const normFp = (fingerprint: string): string => digits(fingerprint).match(/../g)?.join(':') ?? '';

/** What people compare: the first 16 digits in groups. */
export const shortFp = (fingerprint: string): string =>
  digits(fingerprint).slice(0, 16).match(/.{4}/g)?.join('-') ?? '';
