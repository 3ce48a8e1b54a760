// The server's certificate over its restarts. Whoever has its key can pass for the server.
import { createPrivateKey, X509Certificate } from 'node:crypto';
import { rename, rm, writeFile } from 'node:fs/promises';
import path from 'node:path';
import { LAN_CERTIFICATE } from '#backend/data/rootNames.ts';
import { replaceFile } from '#backend/files/fileWriter.ts';
import { readSettings } from '#backend/files/settingsFile.ts';
import { available, decrypt, encrypt } from '#backend/platform/secrets.ts';
import { type Stored, textOf } from '#model/read.ts';
import { generateServerCert, type ServerCert } from './serverCert.ts';

/** A new one when none is there that can be used: then everybody has to confirm the server again. */
export async function keptCert(folder: string, serverName: string): Promise<ServerCert> {
  const file = path.join(folder, LAN_CERTIFICATE);
  const { values } = await readSettings(file);
  const kept = certOf(textOf(values.certPem), await keyOf(values));
  if (kept) return kept;
  await (values.certPem ? rename(file, `${file}.eski-${Date.now()}`) : rm(file, { force: true }));
  const cert = generateServerCert(serverName);
  const { certPem, keyPem, fingerprint256: fp } = cert;
  const key = (await available())
    ? { key: Buffer.from(await encrypt(keyPem)).toString('base64') }
    : { keyPlain: keyPem };
  const text = JSON.stringify({ certPem, ...key, fp, createdAt: new Date().toISOString() }, null, 1);
  await replaceFile(file, (temporary) => writeFile(temporary, text, { mode: 0o600 }));
  return cert;
}

async function keyOf({ key, keyPlain }: Stored): Promise<string> {
  if (!key) return textOf(keyPlain);
  try {
    return await decrypt(Buffer.from(textOf(key), 'base64'));
  } catch (cause) {
    if (await available()) return ''; // another user's, or another computer's
    throw new Error('Sunucu sertifikası okunamadı: bu bilgisayarın anahtar deposu kapalı.', { cause });
  }
}

/** Undefined when the two are damaged, or don't belong together. */
function certOf(certPem: string, keyPem: string): ServerCert | undefined {
  try {
    const certificate = new X509Certificate(certPem);
    if (!certificate.checkPrivateKey(createPrivateKey(keyPem))) return undefined;
    return { certPem, keyPem, fingerprint256: certificate.fingerprint256 };
  } catch {
    return undefined;
  }
}
