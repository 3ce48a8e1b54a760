/*
 * Works through small tanks at random and checks that the list of open examinations agrees with
 * the status of the welds. The generator work welds, examines and repairs, and yields the project
 * along the way; listOf reads the list, and accepted enters just what an entry asks for. Each
 * change goes through settled, so links and film numbers are up to date before the next model is
 * built. A last test tries every short sequence of films instead of random ones.
 */
import { expect, test } from 'vitest';
import { rng } from '#model/demo/weldlog/random.ts';
import { editWelds } from '#model/weldlog/edits/projectEdits.ts';
import { newProject, type WeldLogProject } from '#model/weldlog/record/project.ts';
import { type NdtMethod, newWeld, type Verdict, type WeldRecord } from '#model/weldlog/record/weld.ts';
import { waitsForNdt } from '#model/weldlog/requests/addWelds.ts';
import { examinationsOf, needsRepair, statusGates, weldStatusIn } from '#model/weldlog/status/tankGates.ts';
import { addRepair } from '#model/weldlog/status/weldResults.ts';
import { isClosed } from '#model/weldlog/status/weldStatus.ts';
import { projectView, withTanks } from '#model/weldlog/tankViews.ts';
import { syncFilmIds } from '../films/filmIds.ts';
import { syncTankLinks } from '../links/syncTankLinks.ts';
import { registerTankRules } from '../plan/registerTankRules.ts';
import { type TankRuleModel, tankRuleModel } from '../plan/tankRuleModel.ts';
import { defaultTank, type TankDefinition } from '../record/tank.ts';
import { trialCourse } from '../rules/trialRun.ts';
import { todoOf } from './openWork.ts';

registerTankRules();

const DAY = '2026-03-01';
/**
 * Shared by all tests, so no two results get the same id. The padding keeps the ids in the order
 * of entry when they are compared as text.
 */
let results = 0;
/**
 * The cycle is the number of repairs so far: a film after the first repair has cycle 1 and is told
 * apart from the rejected one of cycle 0.
 */
const examined = (weld: WeldRecord, method: NdtMethod, result: Verdict): WeldRecord => {
  const id = `n${String(++results).padStart(6, '0')}`;
  return { ...weld, ndt: [...weld.ndt, { id, method, cycle: weld.repairs.length, result, date: DAY }] };
};

/** The project as every change of the log leaves it. */
const settled = (project: WeldLogProject) => syncFilmIds(syncTankLinks(project));
const change = (project: WeldLogProject, id: string, edit: (weld: WeldRecord) => WeldRecord) =>
  settled(editWelds(project, [id], edit));
const modelOf = (project: WeldLogProject) => tankRuleModel(projectView(project)) as TankRuleModel;

const smallTank = (thickness: number, standard: TankDefinition['standard']) => {
  const course = { thickness, plateCount: 4 };
  // The circumference is π × 12,732, about 40,000, so each of four plates is about 10,000 long. An
  // offset of 5000 puts the vertical seams of the second course near the middle of the plates
  // below.
  const courses = [trialCourse(course), trialCourse({ ...course, startOffset: 5000 })];
  // So welded, thick plates of EN 14015 are scanned.
  const en14015 = { yield: 'lt355', material: 'carbon', process: 'semiauto' } as const;
  return defaultTank({ diameter: 12_732, standard, courses, en14015 });
};

/** Welds seams, examines them and repairs what is rejected, at random. */
function* work(tank: TankDefinition, seed: number): Generator<WeldLogProject> {
  const random = rng(seed);
  // An empty list gives undefined but still uses up a random number. A draw that is added or left
  // out changes everything that follows for the same seed.
  const pick = <One>(from: readonly One[]): One | undefined => from[Math.floor(random() * from.length)];
  let project = settled(withTanks(newProject('P', { id: `p${seed}` }), [tank]));
  for (let step = 0; step < 30; step++) {
    const { layout, links } = modelOf(project);
    // Seams that have a weld are left out, so no code is welded twice.
    const codes = [...layout.seams.filter(({ kind }) => kind === 'V' || kind === 'A'), ...layout.segments]
      .filter(({ key }) => !links.bySeam.has(key))
      .map(({ code }) => code);
    const [code, weld] = [pick(codes), pick(project.welds)];
    // New welds come at steps 0, 3, 6 and so on to 18, seven in all, fewer than the eight vertical
    // seams. The last ten steps only examine and repair, which lets welds get finished.
    if (!weld || (step < 20 && step % 3 === 0)) {
      const made = newWeld({
        id: code,
        weldNo: code,
        date: DAY,
        welders: pick(['A', 'B']),
        ndtRequired: pick([[], ['PT']]),
      });
      project = settled({ ...project, welds: [...project.welds, made] });
    } else if (needsRepair(project, weld)) project = change(project, weld.id, (one) => addRepair(one));
    else {
      // A weld that has a rejected result gets no second one, so it can be repaired and accepted
      // within the few steps.
      const isBad = random() < 0.3 && weld.ndt.every(({ result }) => result === 'accept');
      const method = pick(examinationsOf(project, weld)) ?? 'VT';
      project = change(project, weld.id, (one) => examined(one, method, isBad ? 'reject' : 'accept'));
    }
    if (step % 2 === 1) yield project;
  }
}

const listOf = (project: WeldLogProject) =>
  new Map(todoOf(modelOf(project)).map(({ seam, methods }) => [seam, methods]));

/** "RT ×2, VT" */
const accepted = (weld: WeldRecord, methods: string) =>
  methods
    .split(', ')
    .map((one) => one.split(' ×'))
    .flatMap(([method, count = '1']) => Array.from({ length: Number(count) }, () => method as NdtMethod))
    .reduce((one, method) => examined(one, method, 'accept'), weld);

test.each([
  ['API650', 8],
  ['API650', 14],
  ['API620', 12],
  ['EN14015', 12],
  ['EN14015', 24],
] as const)('who does what is to be done on a tank finds it on no list again: %s, %d mm', (standard, thickness) => {
  const tank = smallTank(thickness, standard);
  for (let seed = 1; seed <= 3; seed++)
    for (const project of work(tank, seed)) {
      const { links } = modelOf(project);
      const before = listOf(project);
      for (const [seam, methods] of before) {
        const weld = links.bySeam.get(seam) as WeldRecord;
        expect(isClosed(weldStatusIn(project, weld))).toBe(false);
        // Accepted results don't clear a rejected weld; it has to be repaired first.
        if (needsRepair(project, weld)) continue;
        // Starts from the same project for each entry, so the entries are tried one by one and not
        // on top of each other.
        const after = change(project, weld.id, (one) => accepted(one, methods));
        const told = `${seed}: ${weld.weldNo} ${methods}`;
        // The seam that was worked off is gone, and the others are still there in the same order,
        // with none added. The text in front only names the case when the test fails.
        expect([told, ...listOf(after).keys()]).toEqual([told, ...[...before.keys()].filter((key) => key !== seam)]);
      }
      // The other way round: an open weld that isn't listed needs a repair or has a reason given
      // by the gates.
      for (const weld of project.welds) {
        const [isOpen, seam = ''] = [!isClosed(weldStatusIn(project, weld)), links.seamOfWeld.get(weld.id)];
        if (!isOpen) expect(waitsForNdt(weld, project)).toBe(false);
        // It waits for the film of a junction, which is listed with another seam or lies across one that isn't welded.
        else if (!before.has(seam) && !needsRepair(project, weld))
          expect(statusGates(project).get(weld.id)?.reasons ?? []).not.toEqual([]);
      }
    }
});

test('however the films of a weld are rejected, the list names as many as are still asked for', () => {
  const edited = (project: WeldLogProject, edit: (weld: WeldRecord) => WeldRecord) => change(project, 'V1-01', edit);
  /** "--R+": two films rejected, a repair, one accepted. */
  function check(project: WeldLogProject, films: string): void {
    const isRejected = needsRepair(project, project.welds[0] as WeldRecord);
    const [methods] = listOf(project).values();
    if (methods && !isRejected) {
      const after = edited(project, (one) => accepted(one, methods));
      expect([films, ...listOf(after).values()]).toEqual([films]);
    }
    // Comes after the check, so sequences of five are still checked but not extended.
    if (films.length === 5) return;
    // A repair is offered only while the weld needs one. Each step yields a new project, so the
    // branches don't affect each other.
    const steps: Record<string, (weld: WeldRecord) => WeldRecord> = {
      '+': (one) => examined(one, 'RT', 'accept'),
      '-': (one) => examined(one, 'RT', 'reject'),
      ...(isRejected && { R: (one) => addRepair(one) }),
    };
    for (const [step, edit] of Object.entries(steps)) check(edited(project, edit), films + step);
  }
  const weld = newWeld({ id: 'V1-01', weldNo: 'V1-01', date: DAY, welders: 'A' });
  check(settled(withTanks(newProject('P', { id: 'p', welds: [weld] }), [smallTank(8, 'API650')])), '');
});
