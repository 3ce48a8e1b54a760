// How a weld runs along the depth of the joint.

export type ZExtent =
  | { kind: 'full' }
  | { kind: 'segment'; start: number; length: number }
  | {
      kind: 'intermittent';
      n: number;
      l: number;
      e: number;
      start: number;
      pattern: 'chain' | 'staggered';
      alt?: boolean;
    }
  | { kind: 'spot'; points: number[]; size: number }
  | { kind: 'spot'; n: number; pitch: number; start: number; size: number; points?: undefined };
