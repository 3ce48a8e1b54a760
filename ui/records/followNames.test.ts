import { expect, test, vi } from 'vitest';
import { removeWelds } from '#model/weldlog/edits/weldList.ts';
import { useQuestions } from '#ui/kit/surfaces/confirm.ts';
import { testStatus } from './access/lanStatus.fixture.ts';
import { useLan } from './access/lanStore.ts';
import { useField } from './fieldStore.ts';
import { followNames } from './followNames.ts';
import { useWeldLog } from './weldLogStore.ts';

vi.stubGlobal('localStorage', { getItem: () => null, setItem: () => {} });

const log = () => useWeldLog.getState();
const stamps = () => [
  ...(log().projects[0]?.welds.map(({ welders }) => welders) ?? []),
  useField.getState().sessions[0]?.header.welder,
];
/** Answers the question, and with what it was about. */
async function answer(agreed: boolean): Promise<string | undefined> {
  const [question] = await vi.waitUntil(() => useQuestions.getState().length > 0 && useQuestions.getState());
  question?.answer(agreed);
  return question?.subject;
}

test('only what the user may change follows, and comes back just as it was', async () => {
  await log().load();
  await useField.getState().load();
  log().addProject('A');
  for (const welders of ['K-7, k-17', 'K-7', 'K-70']) log().addWeld({ id: welders, welders });
  const id = useField.getState().addSession();
  useField.getState().replace(id, (one) => ({ ...one, header: { ...one.header, welder: 'K-7' } }));
  log().mutateProject(log().activeId ?? '', (project) => removeWelds(project, ['K-7']), undefined, 'deletion');

  useLan.setState({ status: testStatus({ me: { perms: { weldlog: ['view', 'edit'] } } }) });
  const left = followNames('stamp', 'K-7', 'K-17');
  const declined = left.ask();
  expect(await answer(false)).toBe('1 kaynak');
  await declined;
  left.link.undo();
  expect(stamps()).toEqual(['K-7, k-17', 'K-70', 'K-7']);

  const { ask, link } = followNames('stamp', 'K-7', 'K-17');
  const asked = ask();
  await answer(true);
  await asked;
  expect(stamps()).toEqual(['K-17, k-17', 'K-70', 'K-7']);
  link.undo();
  expect(stamps()).toEqual(['K-7, k-17', 'K-70', 'K-7']);
  link.redo();
  await log().undo(); // brings the deleted weld back
  expect(stamps()).toEqual(['K-17, k-17', 'K-17', 'K-70', 'K-7']);
  link.undo();
  useLan.setState({ status: testStatus({ readOnly: true }) });
  link.redo();
  expect(stamps()).toEqual(['K-7, k-17', 'K-7', 'K-70', 'K-7']);
});
