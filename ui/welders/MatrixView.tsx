import type { WelderRecord } from '../../model/qualification/welder.ts';

interface MatrixViewProps {
  welders: readonly WelderRecord[];
  onPick(welder: string): void;
}

export function MatrixView(_: MatrixViewProps) {
  return null;
}
