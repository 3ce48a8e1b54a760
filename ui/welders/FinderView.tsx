import type { WelderRecord } from '../../model/qualification/welder.ts';

interface FinderViewProps {
  welders: readonly WelderRecord[];
  onPick(welder: string): void;
}

export function FinderView(_: FinderViewProps) {
  return null;
}
