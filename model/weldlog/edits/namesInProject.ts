// Where a project of the log names welders, procedures and heats.
import { type Change, changed, edited } from '#model/change.ts';
import { isRecord, type Stored } from '#model/read.ts';
import { rulesOf } from '#model/sync/mergeRules.ts';
import { plateEntry } from '#model/tank/record/entries.ts';
import { editEntries } from '#model/tank/record/entryEdits.ts';
import type { PlateDataEntry } from '#model/tank/record/seamEntry.ts';
import type { TankDefinition } from '#model/tank/record/tank.ts';
import type { NameKind, Rewrite } from '#model/writtenNames.ts';
import { isSigned } from '../approval/approval.ts';
import type { WeldLogProject } from '../record/project.ts';
import type { WeldRecord } from '../record/weld.ts';
import { tanksOf, withTanks } from '../tankViews.ts';

/**
 * `satisfies` lets the compiler refuse a kind of name without an entry, or a member that a weld
 * does not have.
 */
const OF_WELD = {
  stamp: ['welders', 'welderRoot', 'welderFill', 'welderCap'],
  wps: ['wps'],
  heat: ['heat1', 'heat2'],
} as const satisfies Record<NameKind, readonly (keyof WeldRecord)[]>;

/** The member that takes the name in repairs, and in what a tank gives to the new welds of one kind of seam. */
const ALONE = { stamp: 'welders', wps: 'wps', heat: undefined } as const;

/** The very same project when every text reads as before. */
export function namesInProject(project: WeldLogProject, kind: NameKind, rewrite: Rewrite): WeldLogProject {
  const welds = edited(project.welds, (weld) => namesOfWeld(weld, kind, rewrite));
  const tanks = edited(tanksOf(project), (tank) => namesOfTank(tank, kind, rewrite));
  // The list holds only the stamps of welders, so for `wps` and `heat` each entry goes back
  // untouched.
  const welderList = edited(project.welderList, (welder) =>
    kind === 'stamp' ? changed(welder, { code: rewrite(welder.code, 'setting', project.id, 'welderList') }) : welder,
  );
  const next = changed(project, { welds, welderList: welderList as WeldLogProject['welderList'] });
  // Compared by identity: tanks are written back only if `edited` gave another list, which is what
  // keeps an unaffected project the very same object.
  return tanks === tanksOf(project) ? next : withTanks(next, tanks);
}

/**
 * Tells `rewrite` with each text who names it. If any member of the kind is critical in the merge
 * rules and the weld is signed, that is `signed` for all its texts of this kind, those of its
 * repairs included.
 */
function namesOfWeld(weld: WeldRecord, kind: NameKind, rewrite: Rewrite): WeldRecord {
  const isVouched = OF_WELD[kind].some((member) => rulesOf('wl.weld').critical?.includes(member));
  const namer = isVouched && isSigned(weld) ? 'signed' : 'weld';
  const texts = OF_WELD[kind].map((member) => {
    const text = weld[member];
    // An empty text stays as it is and is never given to `rewrite`.
    return [member, text && rewrite(text, namer, weld.id, member)];
  });
  const alone = ALONE[kind];
  const repairs = edited(weld.repairs, (repair) => {
    // For heats `alone` is undefined, so repairs stay as they are.
    const text = alone && repair[alone];
    return text ? changed(repair, { [alone]: rewrite(text, namer, weld.id, repair.id) }) : repair;
  });
  return changed(weld, { ...(Object.fromEntries(texts) as Change<WeldRecord>), repairs });
}

/**
 * Heats stand at the plates, stamps and procedures in the defaults for new welds, so each kind
 * touches only one of the two.
 */
function namesOfTank(tank: TankDefinition, kind: NameKind, rewrite: Rewrite): TankDefinition {
  if (kind === 'heat') {
    const heats = Object.keys(tank.plateData).flatMap((key) => {
      const { heatNo } = plateEntry(tank, key);
      // A plate without a heat number yields no entry. The tank's id goes before the key, as two
      // tanks may use the same key.
      return heatNo ? [[key, { heatNo: rewrite(heatNo, 'plate', `${tank.id} ${key}`, 'heatNo') }] as const] : [];
    });
    return changed(tank, { plateData: editEntries<PlateDataEntry>(tank.plateData, heats) });
  }
  const member = ALONE[kind];
  const defaults: Stored = {};
  for (const [seams, stored] of Object.entries(tank.weldDefaults ?? {})) {
    // The stored defaults may have any shape: what is no record, or has no text there, is kept as
    // found.
    const text = isRecord(stored) && stored[member];
    defaults[seams] =
      typeof text === 'string'
        ? changed(stored as Stored, { [member]: rewrite(text, 'setting', `${tank.id} ${seams}`, member) })
        : stored;
  }
  // A tank without defaults does not get an empty set of them.
  return tank.weldDefaults ? changed(tank, { weldDefaults: changed<Stored>(tank.weldDefaults, defaults) }) : tank;
}
