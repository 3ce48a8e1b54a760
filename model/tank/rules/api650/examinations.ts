// What API 650 asks for besides the films of the shell: annular ring, tightness, and a look at every weld.
import { clamp } from '#model/geometry/geometry.ts';
import { citeApi650 } from '../../marks/clauses.ts';
import { FILM } from '../../marks/films.ts';
import type { LayoutSeam } from '../../plates/tankLayout.ts';
import type { NdtRuleOptions } from '../../record/ndtRules.ts';
import { spread } from '../places.ts';
import type { RuleContext } from '../ruleContext.ts';
import { annularSpots } from './quotas.ts';

const ANNULAR_NOTE: Readonly<Record<NdtRuleOptions['annularJoint'], string>> = {
  double: 'a) çift taraflı / altı görülen destek — radyal dikişlerin %10’u',
  backing: 'b) kalıcı destek / altı görülmeyen — radyal dikişlerin %50’si',
};

/** Which radial seams get a film is settled for the whole ring; each film waits until its seam is active. */
export function annularRules({ add, active, R, t }: RuleContext, ring: readonly LayoutSeam[]): void {
  // Without an active radial seam there is nothing to film.
  if (!ring.some(({ key }) => active.has(key))) return;
  const { width, projection } = t.bottom.annular;
  // Distance along the radial seam to the middle of the shell plate: 750 wide, 60 projecting and a
  // 12 mm shell give 684. Without a course 10 mm is assumed.
  const underShell = width - projection - (t.courses[0]?.thickness ?? 10) / 2;
  const count = annularSpots(ring.length, R.annularJoint);
  const note = `${ANNULAR_NOTE[R.annularJoint]} (${count}/${ring.length}); film ≥ 150 mm, gövde–annular dış ucunda`;
  // The choice rests on the full ring, so it does not shift as seams become active. Of 12 seams, 6
  // films fall on every second one.
  for (const at of spread(ring.length, count)) {
    const seam = ring[at];
    if (!seam || !active.has(seam.key)) continue;
    // The film has to end within the seam, so 684 on a seam of 750 mm becomes 675.
    const pos = clamp(underShell, FILM / 2, seam.length - FILM / 2);
    add(seam, `auto:${seam.key}:RT:ann`, 'RT', 'spot', 'annular', citeApi650('ann', note), pos);
  }
}

const LEAK_NOTE: Readonly<Record<NdtRuleOptions['bottomTest'], string>> = {
  VB: 'taban / annular kaynağı VT + a) vakum kutusu (8.6, s.185)',
  LT: 'taban / annular kaynağı VT + b) iz gazı (8.6.11)',
};
const SHELL_BOTTOM_NOTE: Readonly<Record<NdtRuleOptions['shellBottom'], string>> = {
  MT: 'a) manyetik parçacık',
  PT: 'b/c) sıvı penetrant (sızıntı)',
  LT: 'd) dizel / nüfuz eden yağ ≥ 4 saat',
  VB: 'e) dik açılı vakum kutusu',
};
const ROOF_NOTE: Readonly<Record<NdtRuleOptions['roofTest'], string>> = {
  LT: 'a) iç hava basıncı + köpük',
  VB: 'b) vakum kutusu (8.6)',
  PT: 'c) belirtisiz PT (8.4.4)',
};

/** Examinations of the whole length of a seam. */
export function fullExaminations({ add, R }: RuleContext, seam: LayoutSeam): void {
  const { key, kind, seq } = seam;
  const isRoof = kind === 'R' || kind === 'RS';
  if (kind === 'A' || kind === 'AB' || kind === 'B' || kind === 'SK') {
    const source = citeApi650('leak', LEAK_NOTE[R.bottomTest]);
    add(seam, `auto:${key}:${R.bottomTest}:leak`, R.bottomTest, 'full', 'leak', source);
  } else if (kind === 'SB') {
    const source = citeApi650('sb', `iç ilk paso tüm çevrede VT + ${SHELL_BOTTOM_NOTE[R.shellBottom]}`);
    add(seam, `auto:${key}:${R.shellBottom}:sb`, R.shellBottom, 'full', 'sbPass', source);
  } else if (isRoof && R.roofGasTight) {
    const source = citeApi650('roof', `gaz sızdırmaz çatı — ${ROOF_NOTE[R.roofTest]}`);
    add(seam, `auto:${key}:${R.roofTest}:roof`, R.roofTest, 'full', 'roof', source);
  }
  // Annular seams were tested for leaks above and are butt welds as well; of the nozzle seams only
  // the first is one.
  const isButt = kind === 'V' || kind === 'H' || kind === 'A' || (kind === 'N' && seq === 1);
  // The roof is asked first, as its seams would otherwise fall to the fillet clause.
  const clause = isRoof && !R.roofGasTight ? 'roofVt' : isButt ? 'vtButt' : 'vtFillet';
  const note = isButt ? 'alın kaynağı görsel muayene %100 (RT’ye ek)' : 'kaynak görsel muayene %100';
  add(seam, `auto:${key}:VT:vt`, 'VT', 'full', 'vt', citeApi650(clause, note));
}
