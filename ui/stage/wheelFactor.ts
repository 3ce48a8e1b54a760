/** The power of e by which one pixel of the wheel zooms; a touchpad's pinch comes as a wheel with Ctrl. */
const WHEEL = 0.0015;
const PINCH = 0.01;

/** So many times as large a turn of the wheel shows a drawing. */
export const wheelFactor = ({ deltaY, ctrlKey }: Pick<WheelEvent, 'deltaY' | 'ctrlKey'>, wheel = WHEEL): number =>
  Math.exp(-deltaY * (ctrlKey ? PINCH : wheel));
