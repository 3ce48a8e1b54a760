/** Whether the page can draw in 3D. The context that this takes is given back: a browser has only a few. */
export function webglOk(): boolean {
  try {
    const canvas = document.createElement('canvas');
    const context = canvas.getContext('webgl2') ?? canvas.getContext('webgl');
    context?.getExtension('WEBGL_lose_context')?.loseContext();
    return context !== null;
  } catch {
    return false; // some browsers throw when 3D is switched off
  }
}
