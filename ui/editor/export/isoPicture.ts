// The 3D picture that goes with the other views of a drawing.
import { useEffect, useState } from 'react';
import type { DrawingDocument } from '#model/drawing/document.ts';

/** A PNG as a data URL; null when the drawing has no 3D view, undefined until that is known. */
export function useIsoPicture(doc: DrawingDocument): string | null | undefined {
  const [picture, setPicture] = useState<string | null>();
  useEffect(() => {
    let isWanted = true;
    void isoPicture(doc).then((next) => isWanted && setPicture(next));
    return () => {
      isWanted = false;
    };
  }, [doc]);
  return picture;
}

async function isoPicture(doc: DrawingDocument): Promise<string | null> {
  if (doc.settings.view3dEngine === false) return null;
  try {
    const { render3dImage } = await import('./render3dImage.ts'); // brings the 3D library along
    return render3dImage(doc, { width: 900, height: 680 });
  } catch {
    return null; // the other views are worth having without it
  }
}
