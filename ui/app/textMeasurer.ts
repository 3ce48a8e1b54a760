// Real widths for the texts that the drawing lays out, measured with the application's own font.
import { setTextMeasurer } from '#model/geometry/textWidth.ts';

const FONT_STACK = "'Inter Variable', 'Segoe UI', Arial, sans-serif";
const PX = 100; // large, so that the rounding of the advance widths does not count

/** Without a canvas nothing is installed, and the layout keeps its table of widths. */
export function installTextMeasurer(): void {
  const context = globalThis.document?.createElement('canvas').getContext('2d');
  if (!context) return;
  const install = () => {
    context.font = `500 ${PX}px ${FONT_STACK}`;
    setTextMeasurer((text) => context.measureText(text).width / PX);
  };
  install();
  // The font comes in parts, each when its first letter is needed. Until then the fallback font was measured.
  document.fonts.addEventListener('loadingdone', install);
}
