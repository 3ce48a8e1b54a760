// The content-security policy of the page: it reaches no server but those given.

/** What a development server needs to replace modules in the running page. */
const DEVELOPMENT = ['ws://localhost:*', 'http://localhost:*', 'ws://127.0.0.1:*', 'http://127.0.0.1:*'];

export function buildCsp(servers: readonly string[], development: boolean): string {
  const urls = servers.map((server) => URL.parse(server)).filter((url) => url !== null);
  const origins = new Set(urls.filter(({ protocol }) => /^https?:$/.test(protocol)).map(({ origin }) => origin));
  return [
    "default-src 'self'",
    `script-src 'self'${development ? " 'unsafe-inline'" : ''}`,
    "style-src 'self' 'unsafe-inline'",
    ["img-src 'self' data: blob:", ...origins].join(' '),
    "font-src 'self' data:",
    ["connect-src 'self'", ...origins, ...(development ? DEVELOPMENT : [])].join(' '),
    "object-src 'none'",
    "base-uri 'self'",
    "form-action 'none'",
    "frame-src 'none'",
  ].join('; ');
}
