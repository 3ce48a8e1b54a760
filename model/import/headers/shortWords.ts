// Headers are narrow, so people shorten their words: "Rpt. No.", "Kynk. Tar.", "Göz Muay."
import { foldWords } from '../cells/words.ts';

// biome-ignore format: one line is one language
const SHORT: Readonly<Record<string, string>> = {
  ...{ rpt: 'report', rep: 'report', res: 'result', jt: 'joint', jnt: 'joint', wld: 'weld', wldr: 'welder', dwg: 'drawing', nde: 'ndt', nos: 'no', insp: 'inspection', matl: 'material', mat: 'material', thk: 'thickness', thick: 'thickness', dia: 'diameter', cert: 'certificate', qual: 'qualification', pos: 'position', proc: 'process', dt: 'date', exam: 'examination', verdict: 'result' },
  ...{ kyn: 'kaynak', kynk: 'kaynak', kync: 'kaynakçı', kaynkc: 'kaynakçı', tar: 'tarihi', trh: 'tarihi', muay: 'muayene', malz: 'malzeme', mlz: 'malzeme', yont: 'yöntemi', rap: 'rapor', snc: 'sonucu', izo: 'izometri', numr: 'numarası', poz: 'pozisyon', gun: 'tarihi', gunu: 'tarihi', muhru: 'damgası', muhur: 'damga', ustasi: 'kaynakçı', usta: 'kaynakçı' },
};

/** A word that ends with a point may be any that goes on. */
const CUT = /(\p{L}{3,})\.(?!\p{L})/gu;
const MOST = 40; // texts

/** The text with its short words written out. */
export const writtenOut = (text: string): string =>
  foldWords(text)
    .map((word) => SHORT[word] ?? word)
    .join(' ');

/** All that a text can be whose words are cut short, from the words that are known. */
export function goneOn(text: string, known: Iterable<string>): string[] {
  const cut = [...text.matchAll(CUT)].map(([, word = '']) => foldWords(word).join(''));
  if (cut.length === 0) return [];
  const vocabulary = [...known];
  let texts = [foldWords(text)];
  for (const short of new Set(cut)) {
    const whole = vocabulary.filter((word) => word.startsWith(short));
    texts = texts.flatMap((words) => whole.map((full) => words.map((word) => (word === short ? full : word))));
    if (texts.length > MOST) return [];
  }
  return texts.map((words) => words.join(' '));
}
