/*
 * Checks the shell sizing with numbers worked out by hand: splitting a height into courses,
 * filling a ring with plates and choosing a thickness. The cases sit on the edges, where rounding,
 * an absent value or a slip of the unit would change the result.
 */
import { expect, test } from 'vitest';
import { normalizeCourse } from './course.ts';
import {
  coursesFromDiameter,
  fullLength,
  heightFromCapacity,
  missingLength,
  platesFor,
  suggestThickness,
} from './sizing.ts';

const size = { diameter: 30000, courseHeight: 2400, plateLength: 10000 };

// biome-ignore format: a table is read by columns
test.each<[string, object, number[]]>([
  ['a millimetre more makes a course', { height: 12001 },                   [2400, 2400, 2400, 2400, 2400, 1]],
  ['the last one is lower',            { height: 11997 },                   [2400, 2400, 2400, 2400, 2397]],
  ['the height of a capacity',         { capacity: 3400 },                  [2400, 2400, 10]],
  ['no height',                        {},                                  []],
  ['a capacity without a diameter',    { capacity: 100, diameter: 0 },      []],
  ['no course height',                 { height: 12000, courseHeight: 0 },  []],
  ['a course height still being typed', { height: 12000, courseHeight: 2 }, []],
])('courses: %s', (_name, over, heights) => {
  // 12001 / 2400 is just over 5, so a sixth course of 1 mm appears. A course height of 2 would ask
  // for 6000 courses, beyond the limit of 100, and gives none.
  expect(coursesFromDiameter({ ...size, ...over }).map(({ height }) => height)).toEqual(heights);
});

test('what is given for a course stands, the rest is proposed', () => {
  const courses = coursesFromDiameter({
    ...size,
    height: 4800,
    thicknesses: [20],
    plateLengthByCourse: [undefined, 9000],
  });
  expect(courses.map(({ thickness, plateLength }) => [thickness, plateLength])).toEqual([
    [20, 10000],
    [6, 9000],
  ]);
});

test('plates around a ring', () => {
  // The ring is π · 10008 = 31441 mm; three plates cover 27000 and leave 4441.
  expect(platesFor(10000, 8, 9000)).toEqual({ count: 3, closure: 4441 });
  expect(platesFor(10000, 8, 0)).toEqual({ count: 0, closure: 31441 });
  const course = normalizeCourse({ thickness: 8, plateLength: 9000, plateCount: 3, plateLengths: [9500] });
  expect([fullLength(course), missingLength(10000, course)]).toEqual([27500, 3941]);
  // Too many plates to list, so their length is count times `plateLength` and the 9500 of the
  // first plate is ignored.
  expect(missingLength(10000, { ...course, plateCount: 1e9 })).toBe(31441 - 9e12);
});

test('thickness and height', () => {
  expect(heightFromCapacity(30000, 8482.3)).toBe(12000);
  // At height 0 the water asks for nothing, which leaves the least thickness for the diameter.
  expect([14.999, 35.999, 60, 61].map((metres) => suggestThickness(metres * 1000, 0))).toEqual([5, 6, 8, 10]);
  expect(suggestThickness(90000, 20000)).toBe(55); // thicker than the catalogue
});
