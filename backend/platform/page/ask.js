// The message box with buttons. It lies above everything in a shadow root of its own, with its own colours, so that it
// shows even when the page's styles are broken; the page beneath sees none of its events.
((shell) => {
  const MARKUP = `
    <style>
      :host { all: initial; }
      dialog {
        box-sizing: border-box; width: 440px; max-width: calc(100vw - 32px); max-height: 88vh; padding: 0; border: 0;
        border-radius: 12px; background: #fff; color: #222428; overflow: auto;
        box-shadow: 0 0 0 1px rgba(34,36,40,.12), 0 24px 64px -16px rgba(34,36,40,.38);
        font: 400 13px/20px 'Inter Variable', 'Segoe UI', Arial, sans-serif;
      }
      dialog::backdrop { background: rgba(30,34,40,.32); }
      h2, p { margin: 0; padding: 0 20px; white-space: pre-wrap; overflow-wrap: anywhere; }
      small { display: block; padding: 16px 20px 0; color: #5f6775; font-size: 12px; line-height: 16px; }
      h2 { padding-top: 16px; font-size: 15px; font-weight: 600; }
      small:not(:empty) + h2 { padding-top: 4px; }
      p { padding-top: 8px; color: #4b525c; }
      small:empty, p:empty { display: none; }
      form { display: flex; flex-wrap: wrap; justify-content: flex-end; gap: 8px; padding: 20px 20px 12px; }
      button {
        height: 32px; padding: 0 12px; border: 1px solid #d5d9de; border-radius: 6px; background: #fff; color: inherit;
        font: inherit; font-weight: 500;
      }
      button:hover { border-color: #c5cad1; background: #f5f6f7; }
      button:active { background: #eaecef; }
      button:focus-visible { outline: 2px solid #1a8ad4; outline-offset: 1px; }
      button[autofocus] { border-color: #1470b0; background: #1470b0; color: #fff; }
      button[autofocus]:hover { border-color: #115f96; background: #115f96; }
      button[autofocus]:active { border-color: #0d4f7e; background: #0d4f7e; }
    </style>
    <dialog role="alertdialog" aria-labelledby="message" aria-describedby="detail">
      <small></small><h2 id="message"></h2><p id="detail"></p><form method="dialog"></form>
    </dialog>`;

  /** Shows the question; answers the chosen button's place, or cancelId after Escape. */
  shell.ask = ({ title, message, detail, buttons, defaultId, cancelId }) =>
    new Promise((resolve) => {
      const host = document.createElement('div');
      const root = host.attachShadow({ mode: 'open' });
      root.innerHTML = MARKUP;
      const dialog = root.querySelector('dialog');
      for (const [selector, text] of Object.entries({ small: title, h2: message, p: detail }))
        root.querySelector(selector).textContent = text ?? '';
      // Cancel stands first and the default last, as in every dialog of the application.
      const rank = (place) => (place === cancelId ? -1 : place === defaultId ? 1 : 0);
      const order = buttons.map((_, place) => place).sort((a, b) => rank(a) - rank(b));
      for (const place of order) {
        const button = document.createElement('button');
        button.value = place;
        button.textContent = buttons[place];
        button.autofocus = place === defaultId;
        root.querySelector('form').append(button);
      }
      dialog.addEventListener('close', () => {
        host.remove();
        resolve(dialog.returnValue === '' ? cancelId : Number(dialog.returnValue));
      });
      hosts.add(host);
      document.documentElement.append(host);
      dialog.showModal();
    });

  // A press in the box must not count as a press beside an open menu, nor its Escape close the drawer beneath. The
  // buttons work without listeners, so nothing but these events' own effects is needed.
  const hosts = new WeakSet();
  const keys = ['keydown', 'keypress', 'keyup', 'focusin', 'focusout'];
  const presses = ['pointerdown', 'pointerup', 'mousedown', 'mouseup', 'click'];
  for (const type of [...keys, ...presses])
    addEventListener(type, (event) => hosts.has(event.target) && event.stopImmediatePropagation(), true);
})(globalThis.__shell);
