import { readFile } from 'node:fs/promises';
import path from 'node:path';

const AXE = path.join(import.meta.dirname, '../../node_modules/axe-core/axe.min.js');

type Run = <T>(expression: string) => Promise<T>;

/** What axe-core finds serious in what is on the page now. Colours take most of its time, and are the same in all languages. */
export async function seriousFaults(js: Run, withColours = true): Promise<string[]> {
  const rules = { 'color-contrast': { enabled: withColours } };
  if (!(await js('!!globalThis.axe'))) await js(`${await readFile(AXE, 'utf8')};0`);
  return js(`axe.run(${JSON.stringify({ resultTypes: ['violations'], rules })}).then(({ violations }) => violations
    .filter(({ impact }) => impact === 'serious' || impact === 'critical')
    .flatMap(({ id, nodes }) => nodes.map(({ html, failureSummary }) => id + ': ' + html + ' ' + failureSummary)))`);
}
