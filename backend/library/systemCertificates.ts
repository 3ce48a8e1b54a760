let isDone = false;

/** A company's own server often has a certificate that only its computers know. */
export function trustAsTheBrowserDoes(): void {
  if (isDone) return;
  isDone = true;
  const tls = process.getBuiltinModule('node:tls'); // an import would load it at every start
  tls.setDefaultCACertificates([...tls.getCACertificates(), ...tls.getCACertificates('system')]);
}
