// Leaving the page: the back end decides where to. Closing the window asks it first.
((shell) => {
  const leave = (url) => shell.request('~leave', url);

  // Comes before "beforeunload" and in the same task, so that a reload of our own is not taken for a close.
  let leaving = false;
  navigation.addEventListener('navigate', (event) => {
    if (event.hashChange || event.downloadRequest !== null) return;
    const to = new URL(event.destination.url);
    if (to.origin === location.origin && to.protocol !== 'blob:') {
      leaving = true;
      setTimeout(() => {
        leaving = false;
      });
    } else {
      event.preventDefault();
      leave(to.href);
    }
  });
  addEventListener('beforeunload', (event) => {
    if (!leaving) event.preventDefault();
  });

  // What would open another window.
  function link(event) {
    const from = event.composedPath().find((node) => node.localName === 'a' && typeof node.href === 'string');
    if (!from?.href || from.hasAttribute('download')) return;
    const apart = event.ctrlKey || event.shiftKey || event.metaKey || event.button === 1;
    if (!apart && (from.target === '' || from.target === '_self')) return;
    event.preventDefault();
    leave(from.href);
  }
  addEventListener('click', link, true);
  addEventListener('auxclick', link, true);
  globalThis.open = (url) => {
    const to = URL.parse(url, location.href);
    if (to) leave(to.href);
    return null;
  };
})(globalThis.__shell);
