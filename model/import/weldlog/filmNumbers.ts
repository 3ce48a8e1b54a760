// Lists of films may name them as the tank's own film list does: "V1-02/2", and after a repair "V1-02/2-R1" or "V1-02 R1".
import { changed } from '#model/change.ts';
import type { Bilingual } from '#model/language.ts';
import { withoutLeadingZeros } from '#model/search.ts';
import { withChosenFilm } from '#model/tank/films/chosenFilm.ts';
import { layoutOf } from '#model/tank/layout/layoutOf.ts';
import { weldCodeKeys, weldPlaces } from '#model/tank/links/codeKeys.ts';
import { linksOf } from '#model/tank/links/linksOf.ts';
import { tankRuleModelFor } from '#model/tank/plan/tankRuleModel.ts';
import { codeKey } from '#model/tank/record/codes.ts';
import { regionKey, weldNoKey } from '#model/weldlog/keys.ts';
import type { WeldLogProject } from '#model/weldlog/record/project.ts';
import type { NdtResult, WeldRecord } from '#model/weldlog/record/weld.ts';
import { weldsById } from '#model/weldlog/status/projectIndex.ts';
import { type ProjectView, tanksOf } from '#model/weldlog/tankViews.ts';
import type { ImportAdapter } from '../adapter.ts';
import { cellText } from '../cells/cellText.ts';
import { FILM_NO } from './examinations.ts';
import type { WelderCell } from './welderStamps.ts';
import type { WeldLogContext } from './weldLogAdapter.ts';

type WeldLogAdapter = ImportAdapter<WeldRecord, WeldLogContext, WelderCell>;

const FILM = /^(.*?\d)(?: *\/ *\d+([ -]*R\d+)?|([ -]+R\d+))$/i;

/** That of the seam or the weld by which a film is numbered. */
const codeIn = (film: string): string => weldNoKey(FILM.exec(film)?.[1] ?? '');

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

/** The adapter of a log with tanks, which takes the films of a weld for no welds of their own. */
export function withFilmNumbers(project: WeldLogProject, adapter: WeldLogAdapter): WeldLogAdapter {
  let seams: ReturnType<typeof seamsOf> | undefined;
  /** The weld that a film's number names. Undefined where the text is no such number. */
  function filmIn(text: string): { weldNo: string; film?: string; error?: Bilingual } | undefined {
    const [, written = '', repaired, repair] = FILM.exec(text) ?? [];
    if (!written) return undefined;
    seams ??= seamsOf(project);
    const loose = withoutLeadingZeros(codeKey(written));
    const alike = seams.welds.get(loose) ?? [];
    const same = alike.filter((weld) => weldNoKey(weld.weldNo) === weldNoKey(written));
    const welds = same.length > 0 ? same : alike;
    const [own = written, other] = new Set(welds.map((weld) => weld.weldNo));
    const weldNo = other ? written : own;
    if (seams.numbers.has(weldNoKey(text)) || !(welds.length > 0 || seams.codes.has(loose))) return undefined;
    if (welds.length === 0) return { weldNo, error: NO_WELD };
    if ((repaired || repair) && welds.every(({ repairs }) => repairs.length === 0)) return { weldNo, error: NO_REPAIR };
    return repair ? { weldNo } : { weldNo, film: weldNo + text.slice(written.length) };
  }
  return {
    ...adapter,
    parse(field, cell, context, options) {
      const named = field.key === 'weldNo' ? filmIn(cellText(cell)) : undefined;
      if (!named) return adapter.parse?.(field, cell, context, options);
      const { weldNo, error } = named;
      return error ? { ok: false, error } : { ok: true, value: weldNo, text: weldNo, warn: OF_WELD };
    },
    otherColumns:
      ({ weldNo: column = -1 }) =>
      (cells) => {
        const film = filmIn(cellText(cells[column]))?.film;
        return film ? { [FILM_NO]: film } : {};
      },
    contradict: (row, next, weld, context) =>
      row[FILM_NO] === next[FILM_NO] && (adapter.contradict?.(row, next, weld, context) ?? false),
    update(weld, values, context, key, earlier) {
      const film = values[FILM_NO];
      if (film === undefined) return adapter.update(weld, values, context, key, earlier);
      const isOther = ({ id, location = '' }: NdtResult) => {
        const own = codeIn(location) === codeIn(String(film)) ? location : seams?.films.get(id);
        return own !== undefined && regionKey(own) !== regionKey(String(film));
      };
      const own = { ...weld, ndt: weld.ndt.filter((one) => !isOther(one)) };
      const next = adapter.update(own, values, context, key, []);
      if (next === own) return weld;
      const known = new Set(weld.ndt.map(({ id }) => id));
      const kept = weld.ndt.flatMap((one) => (isOther(one) ? one : (next.ndt.find(({ id }) => id === one.id) ?? [])));
      const added = next.ndt.filter(({ id }) => !known.has(id));
      const placed = added.map((one) => (one.method === 'VT' ? one : { ...one, location: String(film) }));
      return { ...next, ndt: [...kept, ...placed] };
    },
  };
}

/** The project with the new results at the films of its tank that their rows have named. */
export function withFilmsPlaced(project: ProjectView, before: WeldLogProject): ProjectView {
  const { tank } = project;
  const known = weldsById(before);
  const isNew = (weld: WeldRecord, { id }: NdtResult) => !known.get(weld.id)?.ndt.some((one) => one.id === id);
  const named = project.welds.flatMap((weld) =>
    known.get(weld.id) === weld
      ? []
      : weld.ndt.filter((one) => one.method === 'RT' && FILM.test(one.location ?? '') && isNew(weld, one)),
  );
  if (!tank || named.length === 0) return project;
  const model = tankRuleModelFor(project, tank);
  const marks = new Map(model.plan.marks.map((mark) => [regionKey(mark.filmId), mark]));
  const films = named.flatMap((film) => {
    const mark = marks.get(regionKey(film.location));
    return mark ? [{ film, mark }] : [];
  });
  if (films.every(({ film, mark }) => mark.resultId === film.id || mark.again?.includes(film.id))) return project;
  const placed = films.reduce((next, { film, mark }) => withChosenFilm(next, model, mark, film), tank);
  return changed(project, { tank: placed });
}

/**
 * The welds on the seams of the tanks by their numbers, all numbers of the log, the codes by which films are numbered, and the
 * numbers of those that were taken, by the ids of their results. Zeros don't count: V3-3 is V3-03.
 */
function seamsOf(project: WeldLogProject) {
  const tanks = tanksOf(project);
  const layouts = tanks.map(layoutOf);
  const marks = tanks.flatMap((tank) => tankRuleModelFor(project, tank).plan.marks);
  const onSeams = tanks.flatMap((tank) => [...linksOf(project, tank).bySeam.values()]);
  return {
    welds: Map.groupBy(onSeams, (weld) => weldCodeKeys(weld).loose),
    numbers: new Set(project.welds.map(({ weldNo }) => weldNoKey(weldNo))),
    films: new Map(
      marks.flatMap(({ filmId, resultId, again = [] }) =>
        filmId && resultId ? [resultId, ...again].map((id) => [id, filmId] as const) : [],
      ),
    ),
    codes: new Set(
      layouts.flatMap((layout) => [
        ...weldPlaces(layout).map(({ loose }) => loose),
        ...[...(layout.junctionCodes?.values() ?? [])].map((code) => withoutLeadingZeros(codeKey(code))),
      ]),
    ),
  };
}
