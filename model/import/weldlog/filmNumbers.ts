// Lists of films may name them as the tank's own film list does: "V1-02/2", and after a repair "V1-02/2-R1" or "V1-02 R1".
import { changed, edited } from '#model/change.ts';
import type { Bilingual } from '#model/language.ts';
import { normKey, withoutLeadingZeros } from '#model/search.ts';
import { layoutOf } from '#model/tank/layout/layoutOf.ts';
import { weldCodeKeys } from '#model/tank/links/codeKeys.ts';
import { linksOf } from '#model/tank/links/linksOf.ts';
import { codeKey } from '#model/tank/record/codes.ts';
import { markEntries } from '#model/tank/record/entries.ts';
import { tankKey } from '#model/tank/record/keys.ts';
import type { TankDefinition } from '#model/tank/record/tank.ts';
import { isContradicted, type Told } from '#model/weldlog/edits/toldFilm.ts';
import { isSameNo, regionKey, weldNoKey } from '#model/weldlog/keys.ts';
import type { WeldLogProject } from '#model/weldlog/record/project.ts';
import type { NdtResult, WeldRecord } from '#model/weldlog/record/weld.ts';
import { tanksOf } from '#model/weldlog/tankViews.ts';
import type { ImportAdapter } from '../adapter.ts';
import { cellText } from '../cells/cellText.ts';
import type { ParseOptions } from '../cells/parse.ts';
import { askedOf, FILM_NO, hasFilm, toldIn, withReport } from './examinations.ts';
import type { WelderCell } from './welderStamps.ts';
import type { WeldLogContext } from './weldLogAdapter.ts';

/**
 * Wraps the adapter of the weld log so that a list may name films where it would otherwise name
 * welds. Parsing turns the film's number into the number of its weld, while otherColumns keeps the
 * film and the tank's tag beside the row's values. With these, update shows the wrapped adapter
 * only the results that the row may be about and puts the others back afterwards, and linker
 * reports what could not be entered. All of them share one index of welds, codes and film numbers,
 * built from the project as it was before the list.
 */
type WeldLogAdapter = ImportAdapter<WeldRecord, WeldLogContext, WelderCell>;

/** Where the whole length is filmed, the list says "V1-02/%100". */
const FILM = /^(.*?[\p{L}\d])(?: *\/ *(\d+|%100)([ -]*R\d+)?|([ -]+R\d+))$/iu;
/** The key of the tank's tag among the values of a row that names a film. */
const FILM_TANK = 'filmTank';

/**
 * This is a warning on a cell that was understood. NO_WELD, NO_REPAIR and SEVERAL refuse the cell.
 */
const OF_WELD: Bilingual = {
  tr: 'film numarası: sonuç kaynağına yazılır; filmdeki yerine tank haritasından bakın',
  en: 'the number of a film: the result goes to its weld; look on the tank map at which film it stands',
};
const NO_WELD: Bilingual = {
  tr: 'film numarası; kayıtta o dikişin kaynağı yok',
  en: 'the number of a film; the log has no weld on that seam',
};
const NO_REPAIR: Bilingual = {
  tr: 'tamir filmi; kaynağın kayıtta tamiri yok: önce tamiri girin',
  en: 'a film after a repair; the log has no repair of the weld: enter that first',
};
const SEVERAL: Bilingual = {
  tr: 'film numarası; birden çok kaynağın olabilir: listeye tank sütunu ekleyin',
  en: 'the number of a film, which may be one of several welds: add a column for the tank to the list',
};
const STILL_REJECTED: Bilingual = {
  tr: 'kayıtta bu film “Red”: sonuç değiştirilmedi',
  en: 'the log has this film as rejected: the result was left as it is',
};
/**
 * Told as an assumption: the result has been entered, unlike under STILL_REJECTED.
 */
const ONCE_MORE: Bilingual = {
  tr: 'bu filmin kayıtta sonucu var, arada tamir yok: aynı yerde ayrı bir film sayıldı',
  en: 'the log has a result of this film, and no repair since: taken as another film at the same place',
};

/** The adapter of a log with tanks, which takes the films of a weld for no welds of their own. */
export function withFilmNumbers(project: WeldLogProject, adapter: WeldLogAdapter): WeldLogAdapter {
  // Built on first use and then kept, so it goes on showing the state before the list while welds
  // change. An adapter is therefore good for one state of the project.
  let known: ReturnType<typeof filmsOf> | undefined;
  const films = () => (known ??= filmsOf(project));
  /** The weld that a film's number names, on that tank or on any. Undefined where the text is no such number. */
  function filmIn(text: string, tag = ''): { weldNo: string; film?: string; error?: Bilingual } | undefined {
    // "V1-02/2-R1" gives written "V1-02", no "2" and repaired "-R1". "V1-02 R1" gives written
    // "V1-02" and repair " R1", without a film number.
    const [, written = '', no, repaired = '', repair] = FILM.exec(text) ?? [];
    // A weld whose own number looks like a film's comes first: its row is about that weld.
    if (!written || films().numbers.has(weldNoKey(text))) return undefined;
    const all = films().tanks;
    const named = all.filter((one) => normKey(one.tag) === normKey(tag));
    // With no tag, or one that no tank has, all tanks are searched.
    const tanks = named.length > 0 ? named : all;
    const found = tanks.flatMap((tank) => namedOn(tank, written, no));
    const [first] = found;
    // A code that exists on a tank without a weld is an error. Any other text is left to the
    // wrapped adapter as an ordinary weld number.
    if (!first)
      return tanks.some(({ codes }) => codes.has(looseKey(written))) ? { weldNo: written, error: NO_WELD } : undefined;
    const { weldNo } = first.weld;
    // Welds of the same number on several tanks pass, because only the number is returned here.
    // Different numbers can't be decided between.
    if (found.some(({ weld }) => weld.weldNo !== weldNo)) return { weldNo, error: SEVERAL };
    if ((repaired || repair) && found.every(({ weld }) => weld.repairs.length === 0))
      return { weldNo, error: NO_REPAIR };
    // "V1-02 R1" names only the weld, so its row goes on as an ordinary one. Otherwise the film is
    // spelled with the tank's code, and V1-1/2 becomes V1-01/2.
    return repair ? { weldNo } : { weldNo, film: `${first.code}/${no}${repaired}` };
  }
  /** By what is written on it, unless the list has told its place since. */
  const isOf = (film: string, { id, location }: NdtResult) => {
    const { names, places } = films();
    // The earlier number counts only while the location is unchanged. A result counted as V1-01/1
    // that the list has placed at V1-01/2 no longer occupies film 1.
    const name = places.get(id) === location ? names.get(id) : undefined;
    return [name, location].some((one) => regionKey(one) === regionKey(film));
  };
  /** Where the log has the same result without its place, and only once, the list tells that place. */
  function withPlace(weld: WeldRecord, film: string, told: Told): WeldRecord {
    // A place is settled by a location, or by the user's choice on the tank. The list must not
    // move such a result.
    const isSaid = ({ id, location }: NdtResult) => Boolean(location) || films().chosen.has(id);
    const same = weld.ndt.filter((one) => !isSaid(one) && isSameFilm(one, told));
    const [only, other] = same;
    // If a settled result of the same cycle is at this film already, a lone match without a place
    // is another film and stays where it is.
    const isKnown = weld.ndt.some((one) => isSaid(one) && one.cycle === only?.cycle && isOf(film, one));
    // Among several equal results, the one already counted as this film is meant. If none is, they
    // can't be told apart and none gets the place.
    const meant = same.find((one) => isOf(film, one)) ?? (other || isKnown ? undefined : only);
    return changed(weld, { ndt: edited(weld.ndt, (one) => (one === meant ? { ...one, location: film } : one)) });
  }
  return {
    ...adapter,
    parse(field, cell, context, options) {
      // The tag comes from otherColumns, which stores it under the same key.
      const named = field.key === 'weldNo' ? filmIn(cellText(cell), textIn(options.others, FILM_TANK)) : undefined;
      if (!named) return adapter.parse?.(field, cell, context, options);
      const { weldNo, error } = named;
      return error ? { ok: false, error } : { ok: true, value: weldNo, text: weldNo, warn: OF_WELD };
    },
    // A column that isn't mapped has the index -1, which finds no cell. The film is left out for
    // plain weld numbers and refused ones, so update and linker treat those rows as usual.
    otherColumns:
      ({ weldNo: column = -1, unit = -1 }) =>
      (cells) => {
        const tag = cellText(cells[unit]);
        const film = filmIn(cellText(cells[column]), tag)?.film;
        return { ...(film && { [FILM_NO]: film }), ...(tag && { [FILM_TANK]: tag }) };
      },
    // An accepted V1-01/1 and a rejected V1-01/2 share a weld without contradicting each other.
    // Only rows about the same film, or both without one, are compared.
    contradict: (row, next, weld, context) =>
      row[FILM_NO] === next[FILM_NO] && (adapter.contradict?.(row, next, weld, context) ?? false),
    update(known, values, context, key, earlier) {
      const film = textIn(values, FILM_NO);
      if (film === undefined) return adapter.update(known, values, context, key, earlier);
      const weld = withPlace(known, film, toldIn(withReport(values, askedOf(known, context)), 'RT'));
      const isKnown = weld.ndt.some((one) => one.method === 'RT' && isOf(film, one));
      // These results are hidden from the wrapped adapter so that it can't complete or correct the
      // wrong film. If the film is known, that is every other RT result; if not, only those that
      // have a film number. One without a number stays visible and may be completed.
      const isOther = (one: NdtResult) =>
        !isOf(film, one) &&
        ((isKnown && one.method === 'RT') || films().names.has(one.id) || FILM.test(one.location ?? ''));
      const own = { ...weld, ndt: weld.ndt.filter((one) => !isOther(one)) };
      const next = adapter.update(own, values, context, key, isKnown ? undefined : []);
      // The wrapped adapter changed nothing. Returning weld keeps the hidden results, which own
      // lacks, and the place that withPlace may have set.
      if (next === own) return weld;
      const before = new Set(weld.ndt.map(({ id }) => id));
      // Hidden results keep their position, and the visible ones are taken over as the adapter
      // left them, or dropped if it removed them.
      const kept = weld.ndt.flatMap((one) => (isOther(one) ? one : (next.ndt.find(({ id }) => id === one.id) ?? [])));
      const added = next.ndt.filter(({ id }) => !before.has(id));
      // A visual test in the same row is entered without a film as its location.
      const placed = added.map((one) => (one.method === 'VT' ? one : { ...one, location: film }));
      return { ...next, ndt: [...kept, ...placed] };
    },
    show(weld, field, context) {
      const text = adapter.show(weld, field, context);
      if (field !== 'RT.result') return text;
      // Only locations that read as a film's number are appended to the verdict. FILM must stay
      // without the g flag, or test() would carry its position from one call to the next.
      const named = weld.ndt.flatMap(({ method, location = '' }) =>
        method === 'RT' && FILM.test(location) ? location : [],
      );
      return named.length > 0 ? `${text} (${named.join(', ')})` : text;
    },
    linker(welds, context, rows) {
      const link = adapter.linker?.(welds, context, rows);
      return (weld, row) => {
        const linked = link?.(weld, row) ?? { record: weld };
        const film = textIn(row.values, FILM_NO);
        if (film === undefined) return linked;
        const { unknown = [], assumed = [] } = linked;
        const told = toldIn(withReport(row.values, askedOf(weld, context)), 'RT');
        // The message belongs at the column that gave the verdict: the one for RT, or else the
        // common one for all methods.
        const field = row.values['RT.result'] === undefined ? 'ndtResult' : 'RT.result';
        // Cut down to this film, so that a reject at another film of the weld raises no message
        // here.
        const own = { ...weld, ndt: weld.ndt.filter((one) => one.method === 'RT' && isOf(film, one)) };
        // The row contradicts what the log has of this film, and its result was not entered
        // either.
        const isLeft = isContradicted(own, 'RT', told) && !hasFilm(own, 'RT', told);
        const isSaid = unknown.some((one) => one.field === field);
        const first = own.ndt.filter(({ cycle }) => cycle === 0);
        // Two results before any repair, one of them unnamed before the list, mean that a film was
        // added at an occupied place. Once both have names, this is no longer told.
        const isAgain = first.length > 1 && first.some(({ id }) => !films().names.has(id));
        return {
          ...linked,
          unknown: isLeft && !isSaid ? [...unknown, { field, error: STILL_REJECTED, asks: true }] : unknown,
          assumed: isAgain ? [...assumed, { field, error: ONCE_MORE }] : assumed,
        };
      };
    },
  };
}

/**
 * Without a date nothing is the same film, since verdict and report alone may fit several.
 */
const isSameFilm = ({ method, result, reportNo, date }: NdtResult, told: Told): boolean =>
  method === 'RT' && result === told.result && Boolean(date) && date === told.date && isSameNo(reportNo, told.reportNo);

const textIn = (values: ParseOptions['others'], key: string): string | undefined =>
  values?.[key] === undefined ? undefined : String(values[key]);

/** Zeros don't count: V3-3 is V3-03. */
const looseKey = (code: string): string => withoutLeadingZeros(codeKey(code));

/** A weld, and the code by which its films are numbered. */
interface Named {
  weld: WeldRecord;
  /**
   * The code of the seam, segment or junction, which may differ from the weld's number: V1-01 for
   * the weld V1-01A.
   */
  code: string;
}

/** What is written on a film stays so, whatever its weld is called by now. The others are numbered by the codes of today. */
function namedOn({ taken, seams, welds }: TankFilms, written: string, no = ''): readonly Named[] {
  // After two seams have swapped codes, V1-01/2 still leads to the weld of which that film was
  // taken.
  const film = taken.get(`${looseKey(written)}/${no}`);
  if (film) return [film];
  // Codes on the tank come before the welds' own numbers, which are tried only if no code fits.
  const alike = seams.get(looseKey(written)) ?? welds.get(looseKey(written)) ?? [];
  // Where the loose key fits several, those that also agree by the stricter key are preferred.
  const same = alike.filter(({ weld, code }) =>
    [weld.weldNo, code].some((one) => weldNoKey(one) === weldNoKey(written)),
  );
  return same.length > 0 ? same : alike;
}

type TankFilms = ReturnType<typeof filmsOn>;

function filmsOf(project: WeldLogProject) {
  // Marks on the tank refer to results by id, and this leads from there to the weld.
  const owners = new Map(project.welds.flatMap((weld) => weld.ndt.map(({ id }) => [id, weld] as const)));
  const tanks = tanksOf(project).map((tank) => filmsOn(project, tank, owners));
  return {
    tanks,
    /** Where the results lay before the list, by their ids. */
    places: new Map(project.welds.flatMap(({ ndt }) => ndt.map(({ id, location }) => [id, location] as const))),
    numbers: new Set(project.welds.map(({ weldNo }) => weldNoKey(weldNo))),
    chosen: new Set(tanks.flatMap(({ chosen }) => chosen)),
    /** What is written on the films that were taken, by the ids of their results. */
    names: new Map(tanks.flatMap(({ names }) => [...names])),
  };
}

/** `owners` are the welds by the ids of their results. */
function filmsOn(project: WeldLogProject, tank: TankDefinition, owners: ReadonlyMap<string, WeldRecord>) {
  const layout = layoutOf(tank);
  const { bySeam } = linksOf(project, tank);
  const places = [...layout.seams, ...layout.segments];
  const onSeams = places.flatMap(({ key, code, ...place }): Named[] => {
    // A segment without a weld of its own belongs to the weld of its whole seam. Places without
    // any weld drop out here but remain in codes, which is how filmIn recognises them.
    const weld = bySeam.get(key) ?? ('seam' in place ? bySeam.get(place.seam) : undefined);
    return weld ? [{ weld, code }] : [];
  });
  const onJunctions = layout.seams.flatMap(({ key }) =>
    (['bot', 'top'] as const).flatMap((end): Named[] => {
      // A junction's films go to the weld of the seam whose end it is. Seams without a junction
      // code add nothing.
      const [weld, code] = [bySeam.get(key), layout.junctionCodes?.get(tankKey.junction(key, end))];
      return weld && code ? [{ weld, code }] : [];
    }),
  );
  const films = markEntries(tank).flatMap(([, { taken, film, jfilm }]) => {
    // A mark whose result is no longer in the log has no owner and is skipped.
    const weld = owners.get(taken?.result ?? '');
    const no = film ?? jfilm;
    return taken?.code && weld && no !== undefined ? [{ taken, weld, code: taken.code, no }] : [];
  });
  // Welds are grouped from seams only. A film found by its weld's number is thus numbered by the
  // seam's code and never by that of a junction.
  return {
    tag: tank.tag,
    seams: Map.groupBy([...onSeams, ...onJunctions], ({ code }) => looseKey(code)),
    welds: Map.groupBy(onSeams, ({ weld }) => weldCodeKeys(weld).loose),
    codes: new Set([...places.map(({ code }) => code), ...(layout.junctionCodes?.values() ?? [])].map(looseKey)),
    /** The results whose place a user has said, and those that two welds share. */
    chosen: markEntries(tank).flatMap(([, { resultId, taken }]) => [
      resultId,
      taken?.twin && taken.result,
      taken?.twin,
    ]),
    taken: new Map(films.map(({ weld, code, no }) => [`${looseKey(code)}/${no}`, { weld, code }])),
    names: films.flatMap(({ taken, code, no }) =>
      [taken.result, taken.twin, ...(taken.again ?? [])].flatMap((id) => (id ? [[id, `${code}/${no}`] as const] : [])),
    ),
  };
}
