// What EN 14015 asks for on a tank that is built to it. But for a film of each welder and process, nothing waits for the welds.
import { cites } from '../../marks/clauses.ts';
import { FILM_EN } from '../../marks/films.ts';
import type { LayoutSeam } from '../../plates/tankLayout.ts';
import { candidates } from '../places.ts';
import type { RuleContext, RuleModule } from '../ruleContext.ts';
import { firstWelds } from './firstWelds.ts';
import { junctionFilms, percentageFilms } from './shellFilms.ts';
import { EN_DEFAULT, type EnOptions, enAnnularEvery } from './tables.ts';
import { wholeSeams } from './wholeSeams.ts';

export const en14015: RuleModule = (context) => {
  const { t, layout, active, origin } = context;
  const options = t.en14015 ?? EN_DEFAULT;
  const shell = candidates(context).filter(({ kind }) => kind === 'V' || kind === 'H');
  const examined = new Set([
    ...percentageFilms(context, options, shell),
    ...junctionFilms(
      context,
      options,
      shell.filter(({ kind }) => kind === 'V'),
    ),
  ]);
  firstWelds(context, options, shell, examined);
  if (options.material === 'stainless') penetrant(context, shell);
  annularFilms(context, options);
  for (const seam of layout.seams) {
    const isExisting = t.api653?.enabled && origin(seam) === 'existing';
    if (active.has(seam.key) && seam.kind !== 'P' && !isExisting) wholeSeams(context, options, seam);
  }
};

function penetrant({ add }: RuleContext, shell: readonly LayoutSeam[]): void {
  const note = 'paslanmaz gövde: penetrant %10 dikiş boyu (tüm kalınlıklar; yerleri müfettiş seçer, 19.4.4)';
  const source = cites.en14015('Tablo 31', 104, note);
  for (const seam of shell) add(seam, `auto:en:${seam.key}:pt10`, 'PT', 'full', 'surface', source);
}

/** Which radial seams get a film is settled for the whole ring; each film waits until its seam is active. */
function annularFilms({ add, active, layout, t }: RuleContext, options: EnOptions): void {
  const every = enAnnularEvery(options, t.bottom.annular.thickness);
  const note = `annular radyal: ${every} birleşimde 1 — 400 mm tam boy film dış kenardan (veya tam boy UT)`;
  const source = cites.en14015(every === 2 ? 'Tablo 29 d' : 'Tablo 29 c', 100, note);
  const ring = layout.seams.filter(({ kind }) => kind === 'A');
  for (const [at, seam] of ring.entries()) {
    if (at % every !== 0 || !active.has(seam.key)) continue;
    const pos = Math.max(FILM_EN / 2, seam.length - FILM_EN / 2);
    add(seam, `auto:en:${seam.key}:RT`, 'RT', 'spot', 'annular', source, pos);
  }
}
