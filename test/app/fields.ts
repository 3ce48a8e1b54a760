import { expect } from 'vitest';
import type { startApp } from './driver.ts';

type App = Pick<Awaited<ReturnType<typeof startApp>>, 'js' | 'key' | 'type'>;

/** The entry boxes in a part of the page, by their labels. */
export function fieldsIn({ js, key, type }: App, part: string) {
  const box = (label: string) =>
    `[...document.querySelectorAll('${part} label')].find(({ textContent }) => textContent === '${label}')?.control`;

  /** Writes over what stands in a box. */
  async function write(label: string, text: string): Promise<void> {
    await expect.poll(() => js(`!!${box(label)}`)).toBe(true);
    await js(`${box(label)}.select()`);
    await (text === '' ? key('Backspace') : type(text));
  }
  return {
    shown: (label: string) => js<string | undefined>(`${box(label)}?.value`),
    write,
    async enter(label: string, text: string) {
      await write(label, text);
      await key('Enter');
    },
  };
}
