import { Copy, X } from 'lucide-react';
import { Btn } from '#ui/kit/actions/Btn.tsx';
import { tooltip } from '#ui/kit/actions/Tooltip.tsx';
import { useTexts } from '#ui/text/texts.ts';
import { TEXTS } from './texts.ts';

interface RowToolsProps {
  /** The place of the row, from 0. */
  index: number;
  onDuplicate(): void;
  onDelete(): void;
}

/** The buttons at the end of a table's row. */
export function RowTools({ index, onDuplicate, onDelete }: RowToolsProps) {
  const text = useTexts(TEXTS);
  const button = (name: string) => ({ label: `${name} ${index + 1}`, size: 24, ...tooltip(name) }) as const;
  return (
    <>
      <Btn icon={Copy} onClick={onDuplicate} {...button(text.duplicate)} />
      <Btn icon={X} onClick={onDelete} {...button(text.delete)} />
    </>
  );
}
