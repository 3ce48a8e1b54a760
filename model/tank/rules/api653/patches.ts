// Door sheets and replacement plates of the shell, and patches on the bottom.
import { isInCriticalZone } from '../../checks/criticalZone.ts';
import { plateByKey } from '../../plates/layoutIndex.ts';
import type { LayoutSeam } from '../../plates/tankLayout.ts';
import { tankKey } from '../../record/keys.ts';
import type { BottomPatch, ShellPatch } from '../../record/patches.ts';
import type { RuleContext } from '../ruleContext.ts';
import { crossings } from './crossings.ts';
import { adderFor, INCH } from './joints.ts';

/**
 * Adds the visual examination itself, whatever the origin of the seam; repairedSeam leaves bottom
 * patches out so that it isn't asked for twice.
 */
export function bottomPatch(context: RuleContext, { id, kind }: BottomPatch, seam: LayoutSeam): void {
  const { t, layout, R } = context;
  const add = adderFor(context, seam);
  add('VT', 'VT', 'vt', ['12.1.7.1', 95], 'taban: yeni kaynakların tam boyu görsel (API 650 8.5)');
  const test = 'yama kaynağı / onarım: API 650 7.3.3 yöntemlerinden biri (vakum kutusu / iz gazı)';
  // The method comes from the tank's rules, while the key stays the same when another method is
  // chosen.
  add('VB', R.bottomTest, 'leak', ['12.1.7.1', 95], test);

  // If the plate isn't in the layout, the test for the critical zone gets an empty outline.
  const outline = plateByKey(layout).get(tankKey.bottomPatchPlate(id))?.poly ?? [];
  // Asked before the zone, so a weld repair inside the critical zone gets MT and not MTcz as well.
  if (kind === 'weldRepair') {
    const note = 'kaynakla onarılan taban alanı: MT veya PT + vakum kutusu / iz gazı';
    add('MT', 'MT', 'surface', ['12.1.7.3', 95], note);
  } else if (isInCriticalZone(t, outline)) {
    const note = 'kritik bölgede (gövde iç kenarından 3 in.) yama kaynağı: kök ve son paso VT + MT / PT tam boy';
    add('MTcz', 'MT', 'surface', ['12.1.7.2', 95], note);
  }
}

/** The sides are those that are active. */
export function shellPatch(context: RuleContext, patch: ShellPatch, sides: readonly LayoutSeam[]): void {
  // Exactly 25.4 mm still counts as thin.
  const isThick = patch.thickness > INCH;
  // Any shape other than rect is handled as a circle.
  if (patch.shape === 'rect') patchRect(context, patch, sides, isThick);
  else for (const side of sides) patchCircle(context, patch, side, isThick);
}

function patchCircle(context: RuleContext, { tag }: ShellPatch, side: LayoutSeam, isThick: boolean): void {
  const add = adderFor(context, side);
  const clause = ['12.2.1.6.1', 96] as const;
  const note = `${tag}: daire yenileme plakası`;
  // Either the full length or one film, never both. The single film lies a quarter of the way
  // along the seam.
  if (isThick) add('full', 'RT', 'patch', clause, `${note}, t > 1 in. → tam RT`);
  else add('1', 'RT', 'patch', clause, `${note} — kalınlıktan bağımsız en az 1 film`, side.length / 4);
}

/**
 * Adds the films of the sides and corners first, then the marks where the patch crosses seams of
 * the shell, and last the full radiography after a rejected film.
 */
function patchRect(context: RuleContext, patch: ShellPatch, sides: readonly LayoutSeam[], isThick: boolean): void {
  const { tag, kind } = patch;
  const what = `${tag} ${kind === 'door' ? 'kapı levhası' : 'yenileme plakası'}`;
  const clause = ['12.2.1.6.2', 97] as const;
  const sideAt = (side: string) => sides.filter((seam) => seam.side === side);
  const verticals = [...sideAt('left'), ...sideAt('right')];

  for (const seam of verticals) {
    const add = adderFor(context, seam);
    if (isThick) add('full', 'RT', 'patch', clause, `${what}: t > 1 in. → düşey birleşimler tam RT`);
    // Corner films are asked for at both ends of each vertical side, also where the side is
    // radiographed in full.
    add('c0', 'RT', 'corner', clause, `${what}: köşe filmi`, 0, true);
    add('c1', 'RT', 'corner', clause, `${what}: köşe filmi`, seam.length, true);
  }
  // One vertical film is enough for a thin plate, so the right side gets none. Thick plates have
  // their vertical sides covered in full already.
  for (const seam of isThick ? [] : sideAt('left')) {
    const note = `${what}: en az bir düşey birleşim filmi`;
    adderFor(context, seam)('v1', 'RT', 'patch', clause, note, seam.length / 2);
  }
  // Not tied to the thickness: a 30 mm plate gets this film too.
  for (const seam of sideAt('bottom')) {
    const note = `${what}: en az bir yatay birleşim filmi`;
    adderFor(context, seam)('h1', 'RT', 'patch', clause, note, seam.length / 2);
  }

  // Worked out once for the two loops below; the positions count from the start of each side.
  const crossed = sides.map((seam) => ({ seam, places: crossings(context.layout, seam) }));
  for (const { seam, places } of kind === 'door' ? crossed : []) {
    // One mark for the side, however many seams it crosses; the films at the single crossings
    // follow in the next loop.
    if (!verticals.includes(seam) || places.length === 0) continue;
    const note = `${tag}: düşey kesim mevcut yatay dikişi kesiyor — yeni kaynak kök (oyulmuş) ve son paso MT / PT; mevcut yatay dikiş kesişimin iki yanında 6 in. MT / PT`;
    adderFor(context, seam)('x926', 'MT', 'surface', ['9.2.4.6', 59], note);
  }
  for (const { seam, places } of crossed)
    for (const [at, place] of places.entries()) {
      // The number in the key starts at 0 on each side, so two crossings of one side stay apart.
      const note = `${tag}: onarım kaynağı ile mevcut gövde dikişi kesişimi RT`;
      adderFor(context, seam)(`x${at}`, 'RT', 'junction', ['12.2.1.6', 96], note, place, true);
    }
  // Looks at each side by itself: a rejected film on the left one asks nothing of the right one.
  for (const seam of isThick ? [] : sides) {
    if (!isRejected(context, seam)) continue;
    const note = `${tag}: kusur bulundu → onarılan kaynakta %100 RT`;
    adderFor(context, seam)('defect100', 'RT', 'patch', ['12.2.1.6', 96], note);
  }
}

/** Whether it was rejected as it was first welded. */
const isRejected = ({ weld }: RuleContext, seam: LayoutSeam): boolean =>
  weld(seam)?.ndt.some(({ method, cycle, result }) => method === 'RT' && cycle === 0 && result === 'reject') ?? false;
