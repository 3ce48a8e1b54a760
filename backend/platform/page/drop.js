// Files dropped on the page. Only the back end can learn their paths, so the event waits for them (about 10 ms) and is
// then sent again with the same files.
((shell) => {
  const paths = new WeakMap();
  const held = new Map();
  let last = 0;

  shell.files = (number) => held.get(number);
  globalThis.bridge.pathForFile = (file) => paths.get(file) ?? '';

  async function sendAgain(event, files) {
    const { target, clientX, clientY, screenX, screenY, ctrlKey, shiftKey, altKey, metaKey } = event;
    const number = ++last;
    held.set(number, files);
    const found = await shell.request('~paths', number).catch(() => []);
    held.delete(number);
    const dataTransfer = new DataTransfer();
    for (const [place, file] of files.entries()) {
      dataTransfer.items.add(file);
      paths.set(file, found[place] ?? '');
    }
    const place = { clientX, clientY, screenX, screenY, ctrlKey, shiftKey, altKey, metaKey };
    target.dispatchEvent(
      new DragEvent('drop', { bubbles: true, cancelable: true, composed: true, dataTransfer, ...place }),
    );
  }

  addEventListener(
    'drop',
    (event) => {
      const files = [...(event.dataTransfer?.files ?? [])];
      if (!event.isTrusted || files.length === 0) return;
      event.preventDefault();
      event.stopImmediatePropagation();
      sendAgain(event, files);
    },
    true,
  );
})(globalThis.__shell);
