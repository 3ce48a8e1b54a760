// What can be changed of a fitting, in the order in which it is offered.
import { type FittingKind, type FittingNumber, type FittingParams, num, type PIPES, str } from './fittingParams.ts';
import { SOCKET_GAP } from './fittingSizes.ts';
import type { FittingTag } from './selectedFitting.ts';

/** The schedules among which a pipe of a fitting is chosen, also where its size lacks one. */
export const FIT_SCHEDULES = ['5S', '10S', '10', '20', '40', 'STD', '80', 'XS', '160', 'XXS'] as const;

export function pipesOf(kind: FittingKind): (keyof typeof PIPES)[] {
  if (hasRun(kind)) return ['run', 'main'];
  return kind === 'reducer' || kind === 'tee' ? ['main', 'end'] : ['main'];
}
/** A branch on a run pipe. */
export const hasRun = (kind: FittingKind): boolean => kind === 'olet' || kind === 'pad';

/** The two values of each choice. */
export const CHOICES = {
  detail: [0, 1],
  rf: [1.5, 1],
  ecc: [0, 1],
  body: [0, 1],
  sock: [0, 1],
  mode: [0, 1],
} as const;
export type FittingChoice = keyof typeof CHOICES;

const OWN_CHOICE: Partial<Record<FittingKind, FittingChoice>> = {
  elbow: 'rf',
  reducer: 'ecc',
  socket: 'body',
  olet: 'sock',
  pipePlate: 'mode',
};
export function choicesOf(kind: FittingKind): FittingChoice[] {
  const own = OWN_CHOICE[kind];
  return own ? ['detail', own] : ['detail'];
}

/** What a choice changes. */
export function chosen(choice: FittingChoice, value: number): FittingParams {
  return choice === 'sock' ? { sock: value, gap: value ? SOCKET_GAP : 2 } : { [choice]: value };
}

export const hasSocket = ({ kind, p }: FittingTag): boolean =>
  kind === 'socket' || (kind === 'olet' && num(p, 'sock') !== 0);

/** The bore of a socket follows from its pipe. */
export type FittingSize = Exclude<FittingNumber, FittingChoice | 'B'>;

const BUTT: FittingSize[] = ['angle', 'rootFace', 'gap'];
const SIZES: Record<FittingKind, FittingSize[]> = {
  elbow: [...BUTT, 'bend', 'R', 'L'],
  reducer: [...BUTT, 'H', 'L'],
  flangeWN: [...BUTT, 'O', 'C', 'X', 'Y', 'L'],
  flangeSO: ['O', 'C', 'X', 'Ys', 'z1', 'z2', 'L'],
  socket: ['gap', 'J', 'Cs', 'leg', 'L'],
  cap: [...BUTT, 'E', 'L'],
  tee: [...BUTT, 'C', 'M', 'L'],
  olet: [...BUTT, 'H'],
  pipePlate: ['leg', 'tp', 'W'],
  pad: [...BUTT, 'z1', 'z2', 'tp', 'Wp'],
};
const SOCKET_FLANGE: FittingSize[] = ['gap', 'O', 'C', 'X', 'Ys', 'J', 'leg', 'L'];
const SOCKOLET: FittingSize[] = ['gap', 'leg', 'H', 'J'];

/** The sizes besides those of the pipes. Square ends have no bevel. */
export function sizesOf(tag: FittingTag): FittingSize[] {
  const { kind, p } = tag;
  if (kind === 'socket' && num(p, 'body')) return SOCKET_FLANGE;
  if (kind === 'olet' && hasSocket(tag)) return SOCKOLET;
  const isSquare = str(p, 'prep', 'V') === 'II';
  return SIZES[kind].filter((size) => !isSquare || (size !== 'angle' && size !== 'rootFace'));
}
