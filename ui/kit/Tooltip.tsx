import { Tooltip as Base } from '@base-ui/react/tooltip';
import { type ReactElement, useEffect, useState } from 'react';
import { flushSync } from 'react-dom';
import styles from './Tooltip.module.css';

interface TooltipProps {
  /** Without a label nothing shows, and the element stays the very same one. */
  label: string | undefined;
  /** The element it belongs to: it has to take a ref and pass on its props. */
  children: ReactElement;
}

/** Names an element while the pointer or the keyboard's focus rests on it. */
export function Tooltip({ label, children }: TooltipProps) {
  const [open, setOpen] = useState(false);
  useEffect(() => {
    if (!open) return;
    // It would take Escape for itself, but people mean the dialog or the tool, not a name that came by itself.
    const give = ({ key }: KeyboardEvent) => key === 'Escape' && flushSync(() => setOpen(false));
    addEventListener('keydown', give, true);
    return () => removeEventListener('keydown', give, true);
  }, [open]);
  return (
    <Base.Root
      disabled={!label}
      open={open}
      onOpenChange={(next, { reason, event }) => setOpen(next && !(reason === 'trigger-focus' && entersDialog(event)))}
    >
      <Base.Trigger delay={500} render={children} />
      <Base.Portal>
        <Base.Positioner sideOffset={6} collisionPadding={4} className={styles.float}>
          <Base.Popup className={styles.tip}>{label}</Base.Popup>
        </Base.Positioner>
      </Base.Portal>
    </Base.Root>
  );
}

/** A dialog that opens puts the focus on one of its buttons: nobody has asked for its name. */
function entersDialog({ target, relatedTarget }: Event & { relatedTarget?: EventTarget | null }): boolean {
  const dialog = target instanceof Element ? target.closest('[role=dialog], [role=alertdialog]') : null;
  return dialog !== null && !(relatedTarget instanceof Node && dialog.contains(relatedTarget));
}
