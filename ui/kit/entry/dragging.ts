// For places on which something is dropped. They have to answer `dragenter` as they do `dragover`, which comes later: a
// drop in between is refused.
import type { DragEvent } from 'react';

/** Whether what is dragged leaves the element, and doesn't only come from one of its children to another. */
export const isLeaving = ({ currentTarget, relatedTarget }: DragEvent): boolean =>
  !currentTarget.contains(relatedTarget as Element | null);
