import { Vector3 } from 'three';
import { expect, test } from 'vitest';
import { Lines, Surface } from '#ui/stage3d/surface.ts';
import { addFilm, addFlat, addLongFilm, addOpening, addPanel, addTube, squareToShell } from './bodies.ts';

const up = { x: 0, y: 1, z: 0 };
const north = { x: 0, y: 0, z: -1 };
const plan = (points: readonly (readonly [number, number])[], y = 0) => points.map(([x, z]) => ({ x, y, z }));
const plate = { key: '', code: '', state: 'erected', label: up } as const;
const mark = { key: '', seam: '', status: 'due', len: 150 } as const;
const shellRing = Array.from({ length: 19 }, (_, at) => {
  const turn = (at * Math.PI) / 36;
  return { x: 6000 * Math.sin(turn), y: 900, z: -6000 * Math.cos(turn) };
});

test.each<[string, (surface: Surface) => void]>([
  [
    'a shell plate',
    (surface) => addPanel(surface, 6000, { ...plate, zone: 'shell', course: 0, th0: 340, th1: 365, y0: 0, y1: 2400 }),
  ],
  [
    'a bottom plate',
    (surface) =>
      addFlat(surface, new Lines(), {
        ...plate,
        zone: 'bottom',
        pts: plan([
          [0, 0],
          [9, 0],
          [9, 4],
          [0, 4],
        ]),
      }),
  ],
  [
    'a bottom plate drawn the other way round',
    (surface) =>
      addFlat(surface, new Lines(), {
        ...plate,
        zone: 'sketch',
        pts: plan([
          [0, 4],
          [9, 4],
          [9, 0],
        ]),
      }),
  ],
  [
    'an annular plate',
    (surface) =>
      addFlat(surface, new Lines(), {
        ...plate,
        zone: 'annular',
        pts: plan([
          [0, -9],
          [4, -8],
          [7, -6],
          [5, -4],
          [3, -6],
          [0, -7],
        ]),
      }),
  ],
  [
    'an upright seam',
    (surface) =>
      addTube(surface, {
        pts: [
          { x: 0, y: 0, z: -9 },
          { x: 0, y: 9, z: -9 },
        ],
        radius: 2,
        sides: 6,
        square: squareToShell,
      }),
  ],
  ['a level seam', (surface) => addTube(surface, { pts: shellRing, radius: 45, sides: 6, square: squareToShell })],
  [
    'a film',
    (surface) =>
      addFilm(surface, {
        ...mark,
        kind: 'spot',
        at: { x: 0, y: 900, z: -6000 },
        tangent: { x: 1, y: 0, z: 0 },
        normal: north,
      }),
  ],
  [
    'a film at a junction',
    (surface) =>
      addFilm(surface, { ...mark, kind: 'junction', at: { x: 0, y: 900, z: -6000 }, tangent: up, normal: north }),
  ],
  ['a film along a seam', (surface) => addLongFilm(surface, shellRing)],
  [
    'a manhole',
    (surface) =>
      addOpening(surface, surface, {
        id: '',
        tag: '',
        zone: 'shell',
        center: { x: 0, y: 900, z: -6000 },
        normal: north,
        r: 300,
        padR: 600,
      }),
  ],
  [
    'a drain',
    (surface) =>
      addOpening(surface, surface, {
        id: '',
        tag: '',
        zone: 'bottom',
        center: up,
        normal: { x: 0, y: -1, z: 0 },
        r: 300,
        padR: 600,
      }),
  ],
])('%s is lit from where it is seen', (_, add) => {
  const surface = new Surface();
  add(surface);
  const geometry = surface.geometry();
  const [places, normals, corners] = [
    geometry?.getAttribute('position'),
    geometry?.getAttribute('normal'),
    geometry?.getIndex(),
  ];
  if (!places || !normals || !corners) throw new Error('There is nothing.');
  const turns = Array.from({ length: corners.count / 3 }, (_, triangle) => {
    const numbers = [0, 1, 2].map((corner) => corners.getX(3 * triangle + corner));
    const [a, b, c] = numbers.map((number) => new Vector3().fromBufferAttribute(places, number)) as [
      Vector3,
      Vector3,
      Vector3,
    ];
    const out = b.sub(a).cross(c.sub(a)).normalize();
    return numbers.map((number) => out.dot(new Vector3().fromBufferAttribute(normals, number)));
  });
  expect(Math.min(...turns.flat())).toBeGreaterThan(0.4);
});
