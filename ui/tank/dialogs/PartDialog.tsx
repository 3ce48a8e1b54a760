import { type LucideIcon, Trash2 } from 'lucide-react';
import type { ReactNode } from 'react';
import { Button } from '#ui/kit/actions/Button.tsx';
import { confirm } from '#ui/kit/surfaces/confirm.ts';
import { Dialog } from '#ui/kit/surfaces/Dialog.tsx';
import { useAccess } from '#ui/records/access/useAccess.ts';
import { useTexts } from '#ui/text/texts.ts';
import styles from './PartDialog.module.css';
import { PART } from './texts.ts';
import type { OpenPart } from './useTankPart.ts';

interface PartDialogProps {
  opened: OpenPart;
  text: {
    title(values: { tag: string }): string;
    /** The title while it is new. */
    add: string;
    /** What becomes of its welds when it is removed. */
    kept?: string;
  };
  /** What else speaks against saving it as it stands. */
  problem?: string | false | undefined;
  /** Saves it too, and goes on with it. */
  goOn?: { icon: LucideIcon; label: string; tip: string; act(): void } | undefined;
  children: ReactNode;
  onClose(): void;
}

/** Around the fields of an opening or a patch. It stays, with all that was entered, until the tank has taken a change. */
export function PartDialog({ opened, text: own, problem, goOn, children, onClose }: PartDialogProps) {
  const text = useTexts(PART);
  const denied = useAccess('tank').reason('edit');
  const { part, stored, tagProblem, isSound, save, remove } = opened;
  const reason = denied ?? (tagProblem ? text[tagProblem] : isSound ? problem || undefined : text.noNumber);

  async function askRemoval() {
    const { kept = text.kept } = own;
    const isAgreed = await confirm({ title: text.removal(part), text: kept, ok: text.remove, danger: true });
    if (isAgreed && remove()) onClose();
  }
  return (
    <Dialog
      open
      width={960}
      title={stored ? own.title(stored) : own.add}
      closeLabel={text.cancel}
      status={
        stored && (
          <Button kind="danger" icon={Trash2} reason={denied} onClick={() => void askRemoval()}>
            {text.remove}
          </Button>
        )
      }
      footer={
        <>
          {goOn && (
            <Button icon={goOn.icon} title={goOn.tip} reason={reason} onClick={() => save() && goOn.act()}>
              {goOn.label}
            </Button>
          )}
          <Button onClick={onClose}>{text.cancel}</Button>
          <Button kind="primary" reason={reason} onClick={() => save() && onClose()}>
            {text.save}
          </Button>
        </>
      }
      onClose={onClose}
    >
      <div className={styles.part}>{children}</div>
    </Dialog>
  );
}
