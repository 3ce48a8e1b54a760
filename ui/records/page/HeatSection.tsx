// What the inspections know of a heat. Their area shows it, which neither weld log nor tanks know: `ui/app` hands it in.
import type { ComponentType } from 'react';

export interface HeatsProps {
  /** The heats as they were typed, those of one weld or plate in their order. */
  heats: readonly string[];
}

let Shown: ComponentType<HeatsProps> = () => null;

export function showHeatsBy(next: ComponentType<HeatsProps>): void {
  Shown = next;
}

export const HeatSection = ({ heats }: HeatsProps) => <Shown heats={heats} />;
