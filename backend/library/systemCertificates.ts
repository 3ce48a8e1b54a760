import tls from 'node:tls';

let isDone = false;

/** A company's own server often has a certificate that only its computers know. */
export function trustAsTheBrowserDoes(): void {
  if (isDone) return;
  isDone = true;
  tls.setDefaultCACertificates([...tls.getCACertificates(), ...tls.getCACertificates('system')]);
}
