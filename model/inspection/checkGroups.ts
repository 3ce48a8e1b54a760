// Under which title a standard's checks are shown: what stands before the first point of their id tells it.
import type { Bilingual } from '#model/language.ts';
import { T } from './check/inputs.ts';

export interface CheckGroup {
  key: string;
  title: Bilingual;
}

/**
 * Looked up by the part before the first point, except for pipe checks, whose two keys hold a
 * point themselves and are put together in groupOf. There is no row for plain 'pipe'.
 */
const TITLES: ReadonlyMap<string, Bilingual> = new Map([
  ['pipe.dim', T('Ölçü toleransları', 'Dimensional tolerances')],
  ['pipe.surf', T('Yüzey ve dikiş kusurları', 'Surface and seam imperfections')],
  ['face', T('Yüzey kusurları ve pürüzlülük', 'Facing imperfections and finish')],
  ['dim', T('Ölçü toleransları', 'Dimensional tolerances')],
  ['sw', T('Spiral sargılı conta', 'Spiral-wound gasket')],
  ['rj', T('Halka conta (RJ)', 'Ring-joint gasket')],
  ['ja', T('Gömlekli conta', 'Jacketed gasket')],
  ['gm', T('Yivli metal conta', 'Grooved metal gasket')],
  ['pcc', T('Conta oturma yüzeyi', 'Gasket seating surface')],
  ['ut', T('Ultrasonik muayene', 'Ultrasonic testing')],
  ['doc', T('Belge kontrolü', 'Document review')],
  ['s', T('Yüzey durumu ve tamir', 'Surface condition and repair')],
  ['f', T('Yüzey ve ölçü toleransları', 'Facing and dimensional tolerances')],
  ['pmi', T('Malzeme doğrulama (PMI)', 'Material verification (PMI)')],
  ['c', T('Döküm yüzeyi', 'Casting surface')],
  ['ft', T('Fitting ölçü ve yüzey', 'Fitting dimensions and surface')],
  ['g', T('Galvaniz kaplama', 'Galvanized coating')],
  ['gen', T('Genel kabul', 'General acceptance')],
]);

/**
 * Also the fallback for each prefix without a row in TITLES. Its own key 'std' has no row there.
 */
const STANDARD_ITEMS: CheckGroup = { key: 'std', title: T('Standart maddeleri', 'Standard items') };

const PIPE_DIMENSIONS = ['od', 'oor', 'wall', 'straight', 'square', 'bevel'];
/** Socket-welding fittings share their letters with spiral-wound gaskets. */
const SOCKET_WELDING = ['bore', 'wall', 'depth', 'a', 'len', 'cap', 'flat', 'finish', 'conc'];

/**
 * Only the first two parts of an id count: 'ut.body.single' is read as 'ut' and 'body'. An id
 * without a point, such as 'face', gets an empty item and is still found by its prefix.
 */
export function groupOf(checkId: string): CheckGroup {
  const [prefix = '', item = ''] = checkId.split('.');
  // Must come before the lookup, because 'sw' has a title of its own: 'sw.bore' ends here, while
  // an item outside the list goes on to the gasket title.
  if (prefix === 'sw' && SOCKET_WELDING.includes(item)) return STANDARD_ITEMS;
  // Matters only for the prefix 'pipe'. An item missing from PIPE_DIMENSIONS, such as 'dent',
  // falls to the surface group, so a new dimensional check has to be listed there too.
  const pipe = PIPE_DIMENSIONS.includes(item) ? 'pipe.dim' : 'pipe.surf';
  const key = prefix === 'pipe' ? pipe : prefix;
  const title = TITLES.get(key);
  return title ? { key, title } : STANDARD_ITEMS;
}
