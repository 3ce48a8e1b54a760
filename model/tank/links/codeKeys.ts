// By which welds and seams find each other, kept with the weld and the layout: thousands are compared at every edit.
import { oncePerVersion } from '#model/perRecord.ts';
import { withoutLeadingZeros } from '#model/search.ts';
import type { WeldRecord } from '#model/weldlog/record/weld.ts';
import type { TankLayout } from '../plates/tankLayout.ts';
import { codeKey } from '../record/codes.ts';

export interface CodeKeys {
  code: string;
  /** The key without leading zeros: "V1-3" is "V01-003". */
  loose: string;
}

const keysOf = (text: string): CodeKeys => {
  const code = codeKey(text);
  return { code, loose: withoutLeadingZeros(code) };
};

export const weldCodeKeys: (weld: WeldRecord) => CodeKeys = oncePerVersion(({ weldNo }) => keysOf(weldNo));

/** What can bear a weld: a whole seam or a segment of one. */
export interface WeldPlace extends CodeKeys {
  key: string;
}

type ShellSeams = Pick<TankLayout, 'seams' | 'segments'>;

/** In the order in which they choose among the welds. */
export const weldPlaces: (layout: ShellSeams) => readonly WeldPlace[] = oncePerVersion(({ seams, segments }) =>
  [...seams, ...segments].map(({ key, code }) => ({ key, ...keysOf(code) })),
);
