import { beforeEach, expect, test } from 'vitest';
import { makePlate } from '#model/drawing/objects.ts';
import { openDrawing } from '#ui/drawing/openDrawing.ts';
import { useStore } from '#ui/drawing/store.ts';
import { useCanvas } from '../../canvas/stage/canvasStore.ts';
import { hotkey } from './hotkey.ts';

const press = (...keys: string[]) =>
  keys.map((key) => hotkey({ key, repeat: false, altKey: false, ctrlKey: false, metaKey: false, shiftKey: false }));
const types = () => useStore.getState().doc.objects.map(({ type }) => type);

beforeEach(() => {
  openDrawing(makePlate({ id: 'plate' }));
  useStore.getState().setView(1);
  useCanvas.setState({ pointer: null, isLed: false });
});

test('who has no pointer places a weld symbol with the arrow keys and Enter, and moves no selected part by it', () => {
  useStore.getState().select(['plate']);
  const [before] = useStore.getState().doc.objects;
  press('w', 'ArrowRight', 'Enter', 'ArrowUp', 'ArrowUp', 'Enter');
  expect(types()).toEqual(['weld', 'plate']);
  expect(useStore.getState().doc.objects[1]).toBe(before);
});

test('arrow keys still move what the tool has made with the pointer', () => {
  const { setTool, setAnchorDraft, placeWeld } = useStore.getState();
  setTool('weld');
  setAnchorDraft({ kind: 'point', p: { x: 0, y: 0 }, marker: 'none' });
  placeWeld({ x: 9, y: 9 });
  const weld = () => useStore.getState().doc.objects.find(({ type }) => type === 'weld');
  const before = weld();
  press('ArrowRight');
  expect(weld()).not.toBe(before);
  expect(useCanvas.getState().isLed).toBe(false);
});

test('what was selected before the tool was taken up stays where it is, whatever it is', () => {
  press('w', 'ArrowRight', 'Enter', 'ArrowUp', 'Enter', 'Escape');
  const first = useStore.getState().doc.objects.find(({ type }) => type === 'weld');
  useStore.getState().select([first?.id ?? '']);
  useCanvas.setState({ pointer: null, isLed: false });
  press('w', 'ArrowDown', 'Enter', 'ArrowDown', 'Enter');
  expect(types()).toEqual(['weld', 'weld', 'plate']);
  expect(useStore.getState().doc.objects).toContain(first);
});

test('the corners of a region for passes are set by keys; Enter in the place of the last one closes it', () => {
  useStore.getState().startAuto();
  const right = Array.from({ length: 9 }, () => 'ArrowRight');
  const down = Array.from({ length: 9 }, () => 'ArrowDown');
  press(...right, 'Enter', ...down, 'Enter', 'ArrowLeft', 'ArrowLeft', 'ArrowLeft', ...down, 'Enter');
  expect(useStore.getState().auto).toMatchObject({ points: { length: 3 }, closed: false });
  press('Enter');
  expect(useStore.getState().auto?.closed).toBe(true);
});
