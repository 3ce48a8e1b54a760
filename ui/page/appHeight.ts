/** The height of the application, in px: a strip for the whole window may lie above it. */
export function appHeight(): number {
  const root = globalThis.document?.getElementById('root');
  return innerHeight - (root?.getBoundingClientRect().top ?? 0);
}
