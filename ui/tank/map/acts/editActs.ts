// What users write on the tank itself: codes, the origins of seams, the choices that its standard leaves open.
import { type Change, changed } from '#model/change.ts';
import { setPlateData, setSeam, setSeamCode } from '#model/tank/links/seamEdits.ts';
import { plateByKey } from '#model/tank/plates/layoutIndex.ts';
import { type NdtRuleOptions, rulesOf } from '#model/tank/record/ndtRules.ts';
import type { SeamOrigin } from '#model/tank/record/seamEntry.ts';
import { seamOf } from '../state/lookups.ts';
import { type CodeEdit, showOnMap } from '../state/mapState.ts';
import { setTank, shownTank } from '../state/shownTank.ts';

/** What the first click of a double one has opened. */
export const NOT_MEANT = { drawer: null, platePanel: null, askAdd: null } as const;

/** Opens the editor of a code at that place of the window. */
export function editCode(kind: CodeEdit['kind'], key: string, x: number, y: number): void {
  const model = shownTank()?.model;
  const element = model && (kind === 'seam' ? seamOf(model, key) : plateByKey(model.layout).get(key));
  if (element) showOnMap({ ...NOT_MEANT, hover: null, edit: { key, kind, x, y, value: element.code } });
}

/** An empty code gives way to the one of the numbering scheme. */
export function commitEdit({ kind, key }: CodeEdit, typed: string): void {
  const now = shownTank();
  const code = typed.trim();
  showOnMap({ edit: null });
  if (now) setTank(now.place, (tank) => (kind === 'seam' ? setSeamCode : setPlateCode)(tank, key, code));
}

const setPlateCode: typeof setSeamCode = (tank, key, code) => setPlateData(tank, key, { code });

export function setOrigin(key: string, origin: SeamOrigin): void {
  const now = shownTank();
  const stored = origin === 'existing' ? undefined : origin;
  if (now) setTank(now.place, (tank) => setSeam(tank, key, { origin: stored }));
}

/** What the tank's standard leaves open. */
export function setRules(patch: Change<NdtRuleOptions>): boolean {
  const now = shownTank();
  if (!now) return false;
  return setTank(now.place, (tank) => {
    const rules = rulesOf(tank);
    const next = changed(rules, patch);
    return next === rules ? tank : { ...tank, ndtRules: next };
  });
}
