// Objects of the Windows shell: their ids and how their methods are called.
import koffi from 'koffi';

/** An id as it lies in memory: the first three groups begin with their lowest byte. */
export function guid(text: string): Buffer {
  const bytes = Buffer.from(text.replaceAll('-', ''), 'hex');
  bytes.subarray(0, 4).reverse();
  bytes.subarray(4, 6).reverse();
  bytes.subarray(6, 8).reverse();
  return bytes;
}

/** The method at this place of an object's table. It throws, with the code, when the object reports a failure. */
export function method(place: number, name: string, parameters = '') {
  const type = koffi.proto(`int32 ${name}(${['void *self', parameters].filter(Boolean).join(', ')})`);
  return (object: unknown, ...args: unknown[]): void => {
    const table = koffi.decode(object, 'void *');
    const address = koffi.decode(table, place * koffi.sizeof('void *'), 'void *');
    succeeded(name, koffi.call(address, type, object, ...args));
  };
}

export function succeeded(name: string, result: number): void {
  const code = result >>> 0;
  if (result < 0) throw Object.assign(new Error(`${name}: 0x${code.toString(16)}`), { code });
}

/** Gives a place for an answer to a call, and returns what the call has put there. */
export function answer<T>(call: (place: [T | null]) => void): T {
  const place: [T | null] = [null];
  call(place);
  if (place[0] === null) throw new Error('no answer');
  return place[0];
}
