import type { WelderRecord } from '../../model/qualification/welder.ts';

interface WelderDetailProps {
  welder: WelderRecord;
  onDeleted(): void;
}

export function WelderDetail(_: WelderDetailProps) {
  return null;
}
