// The range of a certificate of AWS D1.1. The table for pipe tests is not built in: what they cover is entered by hand.
import { inBoth, type Language } from '#model/language.ts';
import { welderPositions } from '../aws/positionCoverage.ts';
import { welderFilletRange, welderGrooveRange } from '../aws/welderRanges.ts';
import { isPositive } from '../citedRange.ts';
import { awsName, awsProcess } from '../codes/awsProcesses.ts';
import { readFNumber } from '../codes/fillerCodes.ts';
import { asmeLetters } from '../codes/positionNames.ts';
import { dualProcess } from '../codes/processCodes.ts';
import { type RangeRule, rangeBy, rangeItem, rangeValue, testedRange } from './qualifiedRange.ts';
import { requiredLetters, splitPositions } from './requiredPositions.ts';

/**
 * A process that awsProcess doesn't know keeps the name awsName gives it, so that the certificate
 * still covers its own process.
 */
const process: RangeRule = (certificate) => {
  const name = awsProcess(certificate.process) ?? awsName(certificate.process);
  return { covers: { processes: [name] }, items: () => [rangeItem('process', dualProcess(name))] };
};

const TOO_THIN = {
  tr: 'hesaplanamadı (oluk test plakası ≥ 10 mm)',
  en: 'not calculated (groove test plate ≥ 10 mm)',
};

/**
 * A fillet test covers fillets only, and its range depends on plate or pipe, not on the thickness
 * tested. A groove test covers both welds, with fillets from 3 mm up whatever its own thickness.
 */
const thickness: RangeRule = ({ process, weld, product, thickness }) => {
  if (weld === 'FW') {
    const range = welderFilletRange(product === 'T' ? 3 : 1);
    return {
      covers: { weldTypes: ['FW'], filletThickness: range },
      items: () => [
        rangeItem('weld', { tr: 'Köşe', en: 'Fillet' }),
        rangeItem('fillet', rangeValue(range), { cited: range.citation() }),
      ],
    };
  }
  // Null when no range follows from the plate: a 6 mm plate in 1G gives none. The certificate then
  // still covers fillets from 3 mm, while the groove thickness is null and the item says why
  // instead of showing a range.
  const range = welderGrooveRange(thickness, false, process);
  return {
    covers: { weldTypes: ['BW', 'FW'], grooveThickness: range, filletThickness: { min: 3 } },
    items: () => [
      rangeItem('weld', { tr: 'Oluk (CJP/PJP) ve köşe', en: 'Groove (CJP/PJP) and fillet' }),
      rangeItem('thickness', range ? testedRange(range, 'T', thickness) : TOO_THIN, { cited: range?.citation() }),
    ],
  };
};

const PLATE_GROOVE_NOTE = {
  tr: 'Plaka oluk testi boru alın kaynağını yalnızca D ≥ 600 mm’de, altlık veya arka oyukla kapsar (Tablo 6.11 dipnot b).',
  en: 'A plate groove test qualifies pipe butt welds only for D ≥ 600 mm with backing or backgouging (Table 6.11 footnote b).',
};
const PIPE_NOTE = {
  tr: 'AWS boru testleri (Tablo 6.13) kapsam motorunda yok; pozisyon ve çap kapsamını sertifikadan elle girin.',
  en: 'AWS pipe tests (Table 6.13) are not in the range engine; enter positions and diameter from the certificate.',
};

/**
 * Two cases end in the positions entered by hand: every pipe test, and a plate test in a position
 * that welderPositions doesn't know. Only a plate test in a known position is calculated. The rule
 * for entered positions is a constant declared further down, which works because it is read only
 * when this rule runs, after the module has been set up.
 */
const positions: RangeRule = (certificate) => {
  const { product, weld, position } = certificate;
  const covered = product === 'T' ? null : welderPositions(position);
  if (covered === null) return enteredPositions(certificate);
  const { groove, fillet, citation } = covered;
  const isFillet = weld === 'FW';
  // The third word is the capitalised one for a line that starts with the fillets; after the
  // grooves the word stands in mid-sentence.
  const text = (lang: Language) => {
    const [grooves, fillets, only] = lang === 'tr' ? ['Oluk', 'köşe', 'Köşe'] : ['Groove', 'fillet', 'Fillet'];
    const letters = asmeLetters(fillet, lang);
    return isFillet ? `${only}: ${letters}` : `${grooves}: ${asmeLetters(groove, lang)}; ${fillets}: ${letters}`;
  };
  // The pipe diameter is settled here, as there is no rule of its own for it: a fillet test has no
  // lower limit, a groove test starts at 600 mm. The note adds the condition on backing, which the
  // covers can't express.
  return {
    covers: { groovePositions: groove, filletPositions: fillet, pipeDiameter: { min: isFillet ? 0 : 600 } },
    items: () => [rangeItem('positions', inBoth(text), { cited: citation() })],
    notes: isFillet ? [] : [PLATE_GROOVE_NOTE],
  };
};

/**
 * One list of letters serves for grooves and fillets alike, as the entry doesn't tell them apart.
 * The diameter counts only for a pipe and only if it is positive; otherwise it is null, which is
 * not the same as a range from 0.
 */
const enteredPositions: RangeRule = ({ product, position, manualRange = {} }) => {
  const { positions = '', diameterMin: min } = manualRange;
  const isPipe = product === 'T';
  const letters = requiredLetters(positions);
  return {
    covers: {
      groovePositions: letters,
      filletPositions: letters,
      pipeDiameter: isPipe && isPositive(min) ? { min } : null,
    },
    // The text falls back step by step: the entered positions, else the tested position, else a
    // dash. The covers don't follow it: the tested position is shown, but it is not counted as
    // covered.
    items: () => [rangeItem('positions', splitPositions(positions).join(', ') || position.trim() || '—')],
    notes: isPipe ? [PIPE_NOTE] : [],
  };
};

/** A covered electrode covers those of lower F-Numbers. */
const electrodes: RangeRule = ({ process, fillerGroup = '' }) => {
  // Three cases leave the rule empty: an unreadable F-Number, one above 6, and a process other
  // than SMAW. The highest one that passes is F6.
  const f = readFNumber(fillerGroup);
  if (f === undefined || f > 6 || awsProcess(process) !== 'SMAW') return { items: () => [] };
  // Counts from 1 up to and including the tested number: F4 gives F1, F2, F3 and F4, each with any
  // backing.
  return {
    covers: { fNumbers: Array.from({ length: f }, (_, lower) => ({ f: lower + 1, backing: 'any' })) },
    items: () => [
      rangeItem(
        'filler',
        { tr: `F${f} ve daha düşük`, en: `F${f} and lower` },
        { label: { tr: 'F-No (SMAW)', en: 'F-No. (SMAW)' } },
      ),
    ],
  };
};

/**
 * There is no rule for the diameter or the progression: positions gives the diameter.
 */
export const awsRange = rangeBy('AWS', process, thickness, positions, electrodes);
