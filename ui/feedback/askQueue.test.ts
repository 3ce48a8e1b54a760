import { expect, test, vi } from 'vitest';
import { askChoice, askText, currentAsk, settleAsk, subscribeAsk } from './askQueue.ts';

test('questions are shown one after the other, and each asker gets its own answer', async () => {
  const shown = vi.fn();
  const stop = subscribeAsk(() => shown(currentAsk()?.title));
  const name = askText({ title: 'Ad', defaultValue: 'Ayşe' });
  const role = askChoice({ title: 'Rol', options: [{ value: 'a', label: 'A' }] });
  const reason = askText({ title: 'Neden' });
  const first = currentAsk()?.id ?? 0;
  settleAsk(first + 1, 'a'); // not shown yet
  settleAsk(first, ' Ali ');
  settleAsk(first, 'late');
  settleAsk(first + 2, null);
  stop();
  void askText({ title: 'unheard' });
  expect(await Promise.all([name, role, reason])).toEqual([' Ali ', 'a', null]);
  expect(shown.mock.calls.flat()).toEqual(['Ad', 'Ad', 'Ad', 'Ad', 'Neden', undefined]);
});
