/**
 * What each step costs the page until its picture is on the way, in ms; what the step asks for the next frame counts too.
 * The last call waits for whatever else has to be done by then.
 */
export async function costs(steps: readonly (() => void)[], finish = () => {}): Promise<number[]> {
  const found: number[] = [];
  for (const step of steps) {
    const frame = new Promise<number>((done) => requestAnimationFrame(() => done(performance.now())));
    const begin = performance.now();
    step();
    const stepped = performance.now();
    const framed = await frame;
    await new Promise((done) => {
      const { port1, port2 } = new MessageChannel(); // its message comes after the picture
      port1.onmessage = done;
      port2.postMessage(null);
    });
    finish();
    found.push(stepped - begin + performance.now() - framed);
  }
  return found;
}
