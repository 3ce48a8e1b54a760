// The one order of version texts.

/** Its numbers, and whatever marks it as coming before the version of these numbers: "1.2.0-beta". */
function partsOf(version: string): { numbers: number[]; tag: string } {
  const [core = '', tag = ''] = version.trim().replace(/^v/i, '').split('-');
  return { numbers: core.split('.').map((part) => Number.parseInt(part, 10) || 0), tag };
}

/** Below 0 when the first is the older one, 0 when both are the same: "1.2" and "V1.2.0" are. */
export function compareVersions(a: string, b: string): -1 | 0 | 1 {
  const [first, second] = [partsOf(a), partsOf(b)];
  for (let i = 0; i < Math.max(first.numbers.length, second.numbers.length); i++) {
    const difference = (first.numbers[i] ?? 0) - (second.numbers[i] ?? 0);
    if (difference !== 0) return difference < 0 ? -1 : 1;
  }
  if (first.tag === second.tag) return 0;
  if (first.tag === '' || second.tag === '') return first.tag === '' ? 1 : -1;
  return first.tag < second.tag ? -1 : 1;
}
