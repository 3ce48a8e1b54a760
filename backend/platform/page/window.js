// Makes the browser's window behave as an application's: no keys, menu or zoom of the browser, a smallest size.
((boot, shell) => {
  const editing = /^(?:[acvxyz]|Arrow.*|Home|End|Backspace|Delete|Insert|Enter)$/i;
  const editingShifted = /^(?:[vz]|Arrow.*|Home|End)$/i;

  function isBrowsers({ key, ctrlKey, altKey, metaKey, shiftKey }) {
    if (ctrlKey && altKey) return false; // AltGr, which writes @ and €
    if (metaKey && /^[qhm]$/i.test(key)) return false; // macOS: quit, hide, minimise
    if (boot.development && /^(F5|F12)$/.test(key)) return false;
    if (ctrlKey || metaKey) return !(shiftKey ? editingShifted : editing).test(key);
    if (altKey) return /^(Arrow|Home)/.test(key);
    return /^(F\d|Browser)/.test(key) || (shiftKey && key === 'Escape');
  }

  addEventListener('keydown', (event) => isBrowsers(event) && event.preventDefault(), true);
  addEventListener('contextmenu', (event) => event.preventDefault(), true);
  addEventListener('wheel', (event) => event.ctrlKey && event.preventDefault(), { capture: true, passive: false });

  // The browser knows no smallest size, so the window grows back once it is let go.
  const [width, height] = boot.smallest;
  let timer = 0;
  addEventListener('resize', () => {
    clearTimeout(timer);
    timer = setTimeout(() => {
      if (outerWidth < width || outerHeight < height) shell.request('~small');
    }, 250);
  });
})(globalThis.__boot, globalThis.__shell);
