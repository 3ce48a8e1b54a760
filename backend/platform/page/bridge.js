// The page's half of the bridge: requests, their answers and notifications. It is the first script of the document;
// the back end sets __boot in front of it. A message is JSON; its bytes and long texts travel beside it as parts,
// named in it by their place: {"$part": 0}.
((boot) => {
  const tell = globalThis.__shell; // the browser's binding, which takes one text
  const LONG = 100_000;
  // What the browser passes on at a time: many small slices arrive several times sooner than a few large ones.
  const CHARACTERS = 16_384;
  const BYTES = 18_000;
  const AT_ONCE = 500_000; // characters that are told without a rest
  const BURST = 8; // ms without a rest
  const waiting = new Map();
  const listeners = new Map();
  const queue = []; // long requests, told slice by slice so that the page never stands still
  const coming = new Map(); // parts of large answers, which come in slices too
  const free = []; // numbers of answered requests, used again: the browser compiles every answer whose text is new
  let last = 0;
  let leaving = false;

  /** Without bytes and long texts, as most messages are. To look first takes half the time of a replacer, called for each value. */
  function isPlain(value) {
    if (typeof value === 'string') return value.length <= LONG;
    if (typeof value !== 'object' || value === null) return true;
    if (Array.isArray(value)) return value.every(isPlain);
    if (value instanceof Uint8Array || value instanceof ArrayBuffer) return false;
    for (const key in value) if (!isPlain(value[key])) return false;
    return true;
  }

  function pack(value) {
    if (isPlain(value)) return { text: JSON.stringify(value), parts: [] };
    const parts = [];
    const text = JSON.stringify(value, function (key, plain) {
      const own = this[key] instanceof ArrayBuffer ? new Uint8Array(this[key]) : this[key]; // before any toJSON
      const apart = own instanceof Uint8Array || (typeof own === 'string' && own.length > LONG);
      return apart ? { $part: parts.push(own) - 1 } : plain;
    });
    return { text, parts };
  }

  /** A request as the texts that carry it: its number, what follows (in capitals: the last slice of it), the slice. */
  function* slices(number, { text, parts }) {
    for (const [place, part] of [...parts, text].entries()) {
      const bytes = typeof part !== 'string';
      const kind = bytes ? 'b' : place < parts.length ? 't' : 'm';
      const size = bytes ? BYTES : CHARACTERS;
      for (let at = 0, end = false; !end; at += size) {
        end = at + size >= part.length;
        const slice = bytes ? part.subarray(at, at + size).toBase64() : part.slice(at, at + size);
        yield number + (end ? kind.toUpperCase() : kind) + slice;
      }
    }
  }

  function next() {
    const rest = performance.now() + BURST;
    while (queue.length > 0) {
      const { value, done } = queue[0].slices.next();
      if (done) queue.shift();
      else tell(value);
      if (performance.now() > rest) return void setTimeout(next);
    }
  }

  function request(channel, ...args) {
    return new Promise((resolve, reject) => {
      while (args.length > 0 && args.at(-1) === undefined) args.pop(); // JSON would make it null
      const message = pack([channel, ...args]);
      const number = free.pop() ?? ++last;
      waiting.set(number, { resolve, reject });
      if (queue.length === 0 && message.parts.length === 0 && message.text.length <= CHARACTERS) {
        tell(`${number}M${message.text}`); // most requests are one slice, and nothing is there to overtake
        return;
      }
      const size = message.parts.reduce((sum, part) => sum + part.length, message.text.length);
      // A short request may overtake a long one, but never one of its own channel: the later save has to win.
      const short = size < AT_ONCE && !queue.some((entry) => entry.channel === channel);
      if (short || leaving) {
        for (const slice of slices(number, message)) tell(slice);
        return;
      }
      if (queue.push({ channel, slices: slices(number, message) }) === 1) next();
    });
  }

  function on(channel, callback) {
    const entry = { callback };
    const set = listeners.get(channel) ?? new Set();
    listeners.set(channel, set.add(entry));
    return () => void set.delete(entry);
  }

  function settle(number, how, value) {
    waiting.get(number)?.[how](value);
    waiting.delete(number);
    coming.delete(number);
  }

  /** A text that is put together while its slices come. */
  function inflating() {
    const { writable, readable } = new DecompressionStream('gzip');
    const texts = readable.pipeThrough(new TextDecoderStream('utf-8', { ignoreBOM: true })); // which keeps a file's own mark
    const read = async () => {
      let whole = '';
      for await (const text of texts) whole += text;
      return whole;
    };
    return { writer: writable.getWriter(), whole: read() };
  }

  function unpack(text, parts) {
    const revive = (_, value) => (typeof value?.$part === 'number' ? parts[value.$part] : value);
    return JSON.parse(text, parts.length > 0 ? revive : undefined);
  }

  /** What the back end calls. */
  const shell = {
    request,
    answer(number, text, ...bytes) {
      const parts = bytes.map((base64) => Uint8Array.fromBase64(base64));
      settle(number, 'resolve', text && unpack(text, parts));
      free.push(number); // not after a sliced answer: when one fails, more of its slices can come
    },
    /** A part of a large answer begins, of bytes or compressed text; its slices follow. The last one is the message itself. */
    part(number, kind, size) {
      const part = kind === 'b' ? { whole: new Uint8Array(size), at: 0 } : inflating();
      coming.set(number, [...(coming.get(number) ?? []), part]);
    },
    slice(number, base64) {
      const part = coming.get(number).at(-1);
      if (part.writer) void part.writer.write(Uint8Array.fromBase64(base64));
      else part.at += part.whole.subarray(part.at).setFromBase64(base64).written;
    },
    async arrived(number) {
      const parts = coming.get(number);
      for (const { writer } of parts) void writer?.close();
      const whole = await Promise.all(parts.map((part) => part.whole));
      const text = whole.pop();
      settle(number, 'resolve', unpack(text, whole));
    },
    fail(number, { message, code, en }) {
      const text = document.documentElement.lang === 'en' ? (en ?? message) : message;
      settle(number, 'reject', Object.assign(new Error(text), { code }));
    },
    notify(channel, text) {
      const value = text === undefined ? undefined : JSON.parse(text);
      for (const { callback } of [...(listeners.get(channel) ?? [])]) {
        try {
          callback(value);
        } catch (error) {
          reportError(error);
        }
      }
    },
    language: () => document.documentElement.lang,
    /** Tells at once what still waits in slices, before the page goes. */
    flush() {
      for (const entry of queue.splice(0)) for (const slice of entry.slices) tell(slice);
    },
  };
  // The last moment at which the back end hears this page: at "pagehide" it no longer does.
  addEventListener('beforeunload', () => {
    leaving = true;
    shell.flush();
    setTimeout(() => {
      leaving = false; // it stays after all
    }, 1000);
  });

  Object.defineProperty(globalThis, '__shell', { value: shell });
  globalThis.bridge = { boot: boot.value, request, on };
})(globalThis.__boot);
