import { expect, test } from 'vitest';
import { footRule } from './PageFoot.tsx';

test('whatever the project is called, it stays within the quotes of the rule', () => {
  const rule = footRule('6"-P-1001 \\ A\nB</style>', 'Page');
  expect(rule).toContain(String.raw`content: "6\22 -P-1001 \5c  A\a B\3c /style>";`);
  expect(rule.match(/"/g)).toHaveLength(8);
});
