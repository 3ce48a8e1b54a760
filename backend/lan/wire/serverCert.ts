// The certificate that a server makes for itself: no authority knows it, so people compare its fingerprint.
import { generateKeyPairSync, randomBytes, sign, X509Certificate } from 'node:crypto';

export interface ServerCert {
  certPem: string;
  keyPem: string;
  /** The full fingerprint. */
  fingerprint256: string;
}

const DAY = 86_400_000; // ms

/** Its object identifiers, as their bytes. */
const ECDSA_WITH_SHA256 = '2a8648ce3d040302';
const COMMON_NAME = '550403';
const ORGANIZATION = '55040a';
const BASIC_CONSTRAINTS = '551d13';
const KEY_USAGE = '551d0f';

export function generateServerCert(commonName: string, now = new Date(), years = 10): ServerCert {
  const { privateKey, publicKey } = generateKeyPairSync('ec', { namedCurve: 'P-256' });
  const end = new Date(now);
  end.setUTCFullYear(end.getUTCFullYear() + years);
  const name = sequence(
    nameOf(COMMON_NAME, [...commonName].slice(0, 64).join('') || 'Trivane'),
    nameOf(ORGANIZATION, 'Trivane LAN'),
  );
  const algorithm = sequence(oid(ECDSA_WITH_SHA256));
  const content = sequence(
    tlv(0xa0, tlv(INTEGER, Buffer.of(2))), // version 3
    tlv(INTEGER, Buffer.of(1), randomBytes(15)), // positive, whatever the random bytes are
    algorithm,
    name,
    sequence(time(new Date(now.getTime() - DAY)), time(end)), // for computers whose clock is a little late
    name,
    publicKey.export({ type: 'spki', format: 'der' }),
    tlv(
      0xa3,
      sequence(
        extension(BASIC_CONSTRAINTS, sequence(TRUE)), // is an authority: of itself
        extension(KEY_USAGE, tlv(BIT_STRING, Buffer.of(1, 0x86))), // signs data, certificates and their revocations
      ),
    ),
  );
  const signature = tlv(BIT_STRING, Buffer.of(0), sign('sha256', content, privateKey));
  const certificate = new X509Certificate(sequence(content, algorithm, signature));
  return {
    certPem: certificate.toString(),
    keyPem: privateKey.export({ type: 'pkcs8', format: 'pem' }).toString(),
    fingerprint256: certificate.fingerprint256,
  };
}

const INTEGER = 0x02;
const BIT_STRING = 0x03;
const OCTET_STRING = 0x04;
const OBJECT_IDENTIFIER = 0x06;
const UTF8_STRING = 0x0c;
const UTC_TIME = 0x17;
const GENERALIZED_TIME = 0x18;
const SEQUENCE = 0x30;
const SET = 0x31;
const TRUE = Buffer.of(0x01, 1, 0xff);

/** A value in DER: its tag, its length, its content. */
function tlv(tag: number, ...parts: Uint8Array[]): Buffer {
  const content = Buffer.concat(parts);
  const { length } = content;
  const size = length < 0x80 ? [length] : length < 0x100 ? [0x81, length] : [0x82, length >> 8, length & 0xff];
  return Buffer.concat([Buffer.of(tag, ...size), content]);
}

const sequence = (...parts: Uint8Array[]): Buffer => tlv(SEQUENCE, ...parts);
const oid = (bytes: string): Buffer => tlv(OBJECT_IDENTIFIER, Buffer.from(bytes, 'hex'));
const nameOf = (attribute: string, value: string): Buffer =>
  tlv(SET, sequence(oid(attribute), tlv(UTF8_STRING, Buffer.from(value))));
/** A critical one: whoever doesn't know it has to refuse the certificate. */
const extension = (id: string, value: Uint8Array): Buffer => sequence(oid(id), TRUE, tlv(OCTET_STRING, value));

/** Years before 2050 have two digits (RFC 5280). */
function time(at: Date): Buffer {
  const digits = at.toISOString().replace(/\.\d+|[-:T]/g, '');
  return at.getUTCFullYear() < 2050
    ? tlv(UTC_TIME, Buffer.from(digits.slice(2)))
    : tlv(GENERALIZED_TIME, Buffer.from(digits));
}
