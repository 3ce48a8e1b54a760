// A numbering scheme counts around the whole tank: course by course, each from the start angle on.
import { withinTurn } from '#model/geometry/geometry.ts';
import type { LayoutCourse, Span, TankLayout } from '../plates/tankLayout.ts';
import { ROOF_SHELL, SHELL_BOTTOM, tankKey } from '../record/keys.ts';
import type { NumberingScheme, SchemeKind } from '../record/scheme.ts';
import { junctions } from './junctions.ts';
import { fmtScheme, templateOf } from './schemeTemplate.ts';

export type NumberedLayout = Pick<TankLayout, 'courses' | 'plates' | 'seams' | 'segments'>;

export interface SchemeCodes {
  /** The codes of shell plates, vertical seams and segments, by their keys. */
  codes: ReadonlyMap<string, string>;
  /** The codes of the junctions, by their ids; absent where the scheme doesn't number them. */
  junctionCodes?: ReadonlyMap<string, string>;
  /** Several plates have one code, since the template holds nothing that tells them apart. */
  platesShared: boolean;
}

interface Counted {
  key: string;
  /** The angle at which it starts. */
  angle: number;
  /** The number by which it is put in order. */
  place: number;
  plate?: string;
  suffix?: string;
}

export function schemeCodes(scheme: NumberingScheme, layout: NumberedLayout): SchemeCodes {
  const { seams, segments } = layout;
  const courses = layout.courses.toSorted((a, b) =>
    scheme.order === 'build' ? a.buildOrder - b.buildOrder : a.phys - b.phys,
  );
  const codes = new Map<string, string>();

  const inCourses = (elementsOf: (course: LayoutCourse, ring: Ring) => Counted[]) =>
    courses.map((course) => ({
      course: course.no,
      elements: elementsOf(course, ringOf(scheme, course)).sort((a, b) => a.place - b.place),
    }));

  const plates = Map.groupBy(layout.plates, ({ view, zone, course }) =>
    view === 'shell' && zone !== 'patch' ? course : undefined,
  );
  const plateGroups = inCourses(({ phys }, ring) =>
    (plates.get(phys) ?? []).map(({ key, rects = [], closure }) => ({
      key,
      ...ring.stretch(rects.map(({ x, w }) => ({ x0: x, x1: x + w }))),
      suffix: closure ? scheme.closureSuffix : '',
    })),
  );
  count(scheme, undefined, plateGroups, codes);

  const plateCodes = new Map(layout.plates.map(({ key, code }) => [key, codes.get(key) ?? code]));
  const plateCode = (key?: string) => (key !== undefined && plateCodes.get(key)) || '';

  const verticals = Map.groupBy(seams, ({ kind, course }) => (kind === 'V' ? course : undefined));
  const verticalGroups = inCourses(({ phys }, ring) =>
    (verticals.get(phys) ?? []).map(({ key, pts, plates }) => ({
      key,
      ...ring.point(pts[0]?.x ?? 0),
      plate: plateCode(plates.at(-1)),
    })),
  );
  count(scheme, 'V', verticalGroups, codes);

  const bySeam = Map.groupBy(segments, ({ seam }) => seam);
  const along = (seam: string, ring: Ring) =>
    (bySeam.get(seam) ?? []).map(({ key, spans, plate }) => ({
      key,
      ...ring.stretch(spans),
      plate: plateCode(plate),
    }));
  const top = courses.length - 1;
  count(
    scheme,
    'H',
    inCourses(({ phys }, ring) => along(tankKey.horizontal(phys), ring)),
    codes,
  );
  count(
    scheme,
    'SB',
    inCourses(({ phys }, ring) => (phys === 0 ? along(SHELL_BOTTOM, ring) : [])),
    codes,
  );
  count(
    scheme,
    'RS',
    inCourses(({ phys }, ring) => (phys === top ? along(ROOF_SHELL, ring) : [])),
    codes,
  );

  const platesShared = !/\{(seq|seqInCourse|angle)\}/.test(scheme.plate);
  if (!scheme.junctionCodes) return { codes, platesShared };

  const met = Map.groupBy(junctions(layout), ({ h }) => h);
  const junctionCodes = new Map<string, string>();
  const junctionGroups = inCourses(({ phys }, ring) =>
    // The seams below end here with their upper ends, which come first where two meet.
    (met.get(tankKey.horizontal(phys)) ?? [])
      .toSorted((a, b) => Number(b.end === 'top') - Number(a.end === 'top'))
      .map(({ id, x }) => ({ key: id, ...ring.point(x) })),
  );
  count(scheme, 'T', junctionGroups, junctionCodes);
  return { codes, junctionCodes, platesShared };
}

/** Writes the codes of one kind; without a kind those of the plates. */
function count(
  scheme: NumberingScheme,
  kind: SchemeKind | undefined,
  groups: readonly { course: number; elements: readonly Counted[] }[],
  codes: Map<string, string>,
): void {
  const template = kind ? templateOf(scheme, kind) : scheme.plate;
  const { prefix, abbr, pad } = scheme;
  let seq = 0;
  for (const { course, elements } of groups)
    for (const [at, { key, angle, plate, suffix = '' }] of elements.entries()) {
      seq += 1;
      const values = { prefix, kind: kind && abbr[kind], course, seq, seqInCourse: at + 1, plate, angle };
      codes.set(key, fmtScheme(template, values, pad) + suffix);
    }
}

type Ring = ReturnType<typeof ringOf>;

/** Angles on a course, counted from the scheme's start and in its direction. */
function ringOf({ direction, startAngle }: NumberingScheme, { circumference }: LayoutCourse) {
  const clockwise = direction === 'cw';
  const angleAt = (x: number) => {
    const angle = (360 * x) / circumference;
    return withinTurn(clockwise ? angle - startAngle : startAngle - angle);
  };
  return {
    point(x: number) {
      const angle = angleAt(x);
      return { angle, place: angle };
    },
    /** What reaches past the start angle comes first. */
    stretch(spans: readonly Span[]) {
      // In two pieces it runs across the end of the developed ring.
      const ends = spans.map(({ x0, x1 }) => (clockwise ? x0 : x1));
      const head = angleAt(ends.length === 0 ? 0 : clockwise ? Math.max(...ends) : Math.min(...ends));
      const length = (360 * spans.reduce((sum, { x0, x1 }) => sum + x1 - x0, 0)) / circumference;
      const place = head + length > 360 + 1e-6 ? head - 360 : head;
      return { angle: angleAt(spans[0]?.x0 ?? 0), place };
    },
  };
}
