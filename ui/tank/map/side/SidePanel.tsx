import type { LucideIcon } from 'lucide-react';
import type { ReactNode } from 'react';
import { Disclosure } from '#ui/kit/surfaces/Disclosure.tsx';
import { isPanelOpen, togglePanel, useTankMap } from '../state/mapState.ts';

interface SidePanelProps {
  id: string;
  icon: LucideIcon;
  title: string;
  /** What the title leaves to say. */
  note?: ReactNode;
  /** A button, 24 high. */
  tools?: ReactNode;
  children: ReactNode;
}

/** A section of the side column. Whether it is open stays from one start to the next. */
export function SidePanel({ id, note, ...rest }: SidePanelProps) {
  const isOpen = useTankMap(({ panels }) => isPanelOpen(panels, id));
  return <Disclosure data-side-panel={id} open={isOpen} count={note} onToggle={() => togglePanel(id)} {...rest} />;
}
