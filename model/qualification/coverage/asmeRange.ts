// The range of a certificate of ASME IX.
import { type Bilingual, inBoth, type Language } from '#model/language.ts';
import { QW452_6 } from '../asme/clauses.ts';
import { fNumberCoverage, type QualifiedFNumber } from '../asme/welderFNumbers.ts';
import { qw4619Positions } from '../asme/welderPositions.ts';
import { qw452Diameter, qw452Fillet, qw452SmallFilletDiameter, qw452WeldMetal } from '../asme/welderRanges.ts';
import { awsName } from '../codes/awsProcesses.ts';
import { readFNumber } from '../codes/fillerCodes.ts';
import { asmeLetters } from '../codes/positionNames.ts';
import { dualProcess } from '../codes/processCodes.ts';
import {
  depositOf,
  type QualifiedRange,
  type RangeRule,
  rangeBy,
  rangeItem,
  rangeValue,
  type TestedWeld,
  testedRange,
} from './qualifiedRange.ts';

/** The smallest pipe for which a test in plate counts (mm). */
const LEAST_DIAMETER = 73;

/**
 * Plate is covered whatever product was tested, so the flag is set here and not by a rule that
 * looks at the product. The process covers itself alone.
 */
const process: RangeRule = (certificate) => {
  const name = awsName(certificate.process);
  // Under ASME IX pipe tests cover plate, too.
  return { covers: { processes: [name], plate: true }, items: () => [rangeItem('process', dualProcess(name))] };
};

/**
 * A groove test covers fillet welds of any thickness, hence the minimum of 0 that depends on
 * neither t nor the layers. Only the groove range comes from t. It may be null; then the groove
 * thickness is covered by null and the item has no citation.
 */
const weldMetal: RangeRule = (certificate) => {
  const t = depositOf(certificate);
  const { layers = 0 } = certificate;
  const range = qw452WeldMetal(t, layers);
  // The covers are ready at once and are what a requirement is compared with. The items are a
  // function, so their texts are put together only when they are asked for. The other rules keep
  // to this split, too.
  return {
    covers: { weldTypes: ['BW', 'FW'], filletThickness: { min: 0 }, grooveThickness: range },
    items: () => [
      rangeItem('weld', { tr: 'Oluk (groove) ve köşe (fillet)', en: 'Groove and fillet' }, { cited: QW452_6 }),
      rangeItem(
        'thickness',
        testedRange(range, 't', t, layers > 0 ? { tr: `${layers} katman`, en: `${layers} layers` } : undefined),
        { label: { tr: 'Kaynak metali kalınlığı t', en: 'Weld metal thickness t' }, cited: range?.citation() },
      ),
    ],
  };
};

const PLATE_DIAMETER = {
  tr: '73 mm (2 7/8 in.) ve üzeri (plaka testi, Not 3)',
  en: '73 mm (2 7/8 in.) and over (plate test, Note 3)',
};

/**
 * Any product but a pipe counts as plate and gets the fixed lower limit, without a look at the
 * diameter. A pipe gets its range from the diameter tested; if none follows, null is passed on as
 * the covered range and nothing is cited.
 */
const grooveDiameter: RangeRule = ({ product, diameter }) => {
  if (product !== 'T')
    return { covers: { pipeDiameter: { min: LEAST_DIAMETER } }, items: () => [rangeItem('diameter', PLATE_DIAMETER)] };
  const range = qw452Diameter(diameter);
  return {
    covers: { pipeDiameter: range },
    items: () => [rangeItem('diameter', rangeValue(range), { cited: range?.citation() })],
  };
};

const ALL_FILLETS = { tr: 'tüm kalınlıklar ve köşe boyutları', en: 'all thicknesses and fillet sizes' };

/**
 * Takes the place of both weldMetal and grooveDiameter for a fillet test, so it has to give weld
 * type, thickness and diameter by itself. Groove welds are not among what it covers.
 */
const fillet: RangeRule = ({ product, thickness, diameter }) => {
  const rule = qw452Fillet(thickness);
  const range = rule?.baseThickness ?? null;
  // A range without a maximum is shown in words. A missing range must not count as unlimited, so
  // null is ruled out first; it then goes to rangeValue like a limited one.
  const isUnlimited = range !== null && range.max === undefined;
  // Only a pipe can come under the rule for small diameters. Where that rule gives nothing, as for
  // plate, the limit is 73 mm. The item cites the rule that set the limit: the one for small pipes
  // if it applied, else the one for the thickness.
  const small = product === 'T' ? qw452SmallFilletDiameter(diameter) : null;
  const pipeDiameter = { min: small?.min ?? LEAST_DIAMETER };
  return {
    covers: { weldTypes: ['FW'], filletThickness: range, pipeDiameter },
    items: () => [
      rangeItem('weld', { tr: 'Köşe (fillet)', en: 'Fillet' }),
      rangeItem('fillet', isUnlimited ? ALL_FILLETS : rangeValue(range), {
        cited: rule?.citation(),
      }),
      rangeItem('diameter', rangeValue(pipeDiameter), { cited: (small ?? rule)?.citation() }),
    ],
  };
};

/**
 * Only the first label has a capital in Turkish and English, because a groove test joins the three
 * into one line with semicolons. A fillet test has its own capitalised label in positions.
 */
const COLUMNS = {
  groovePlate: { tr: 'Oluk (plaka, D > 610 mm)', en: 'Groove (plate, D > 610 mm)' },
  groovePipe: { tr: 'oluk (boru ≤ 610 mm)', en: 'groove (pipe ≤ 610 mm)' },
  fillet: { tr: 'köşe', en: 'fillet' },
};

/**
 * The row is looked up by product and weld together, for example pipe-fillet or plate-groove.
 * Every product but T is plate and every weld but FW is a groove here.
 */
const positions: RangeRule = ({ product, weld, position }) => {
  const row = qw4619Positions(position, `${product === 'T' ? 'pipe' : 'plate'}-${weld === 'FW' ? 'fillet' : 'groove'}`);
  // An unknown position covers nothing, but it is still shown as it was written, or as a dash if
  // it is blank.
  if (row === null) return { items: () => [rangeItem('positions', position.trim() || '—')] };
  const { groovePlate, groovePipe, fillet } = row;
  const text = (lang: Language) => {
    if (weld === 'FW') return `${lang === 'tr' ? 'Köşe' : 'Fillet'}: ${asmeLetters(fillet, lang)}`;
    const columns = ['groovePlate', 'groovePipe', 'fillet'] as const;
    return columns.map((column) => `${COLUMNS[column][lang]}: ${asmeLetters(row[column], lang)}`).join('; ');
  };
  // Plate and pipe grooves are kept apart because one test can differ in them: a 3G plate test
  // covers V on a pipe of 700 mm, but on one of 500 mm it covers only F. The row is passed on
  // whole, even where the text of a fillet test names the fillets alone.
  return {
    covers: { groovePositions: groovePlate, groovePipePositions: groovePipe, filletPositions: fillet },
    items: () => [rangeItem('positions', inBoth(text), { cited: row.citation() })],
  };
};

const BACKING: Readonly<Record<QualifiedFNumber['backing'], Bilingual>> = {
  with: { tr: ' (altlıklı)', en: ' (with backing)' },
  without: { tr: ' (altlıklı/altlıksız)', en: ' (with/without backing)' },
  any: { tr: '', en: '' },
};

/**
 * The second argument of fNumberCoverage tells whether the test had a backing. Blank and "ss nb"
 * count as without, in any case and with spaces around; any other code, such as "bs", counts as
 * with. No readable F-Number means no item and no coverage.
 */
const filler: RangeRule = ({ fillerGroup = '', backing = '' }) => {
  const f = readFNumber(fillerGroup);
  if (f === undefined) return { items: () => [] };
  const { entries, citation } = fNumberCoverage(f, !['', 'ss nb'].includes(backing.trim().toLowerCase()));
  // An entry for both cases gets no suffix, so a list may read "F3 (with backing), F4".
  const text = (lang: Language) => entries.map((entry) => `F${entry.f}${BACKING[entry.backing][lang]}`).join(', ');
  return {
    covers: { fNumbers: entries },
    items: () => [rangeItem('filler', inBoth(text), { label: { tr: 'F-No', en: 'F-No.' }, cited: citation() })],
  };
};

const UP = { tr: 'Yukarı (QW-405.3)', en: 'Uphill (QW-405.3)' };
const DOWN = { tr: 'Aşağı (QW-405.3)', en: 'Downhill (QW-405.3)' };

/**
 * For the reader only: it adds an item but no covers. Any value but "up" that is not empty is
 * shown as downhill, and no value leaves the item out.
 */
const progression: RangeRule = (certificate) => ({
  items: () =>
    certificate.progression ? [rangeItem('progression', certificate.progression === 'up' ? UP : DOWN)] : [],
});

/**
 * The two lists differ only in the rules for weld, thickness and diameter; process, positions,
 * filler and progression are shared and tell the welds apart by themselves where they must.
 */
const grooveRange = rangeBy('ASME', process, weldMetal, grooveDiameter, positions, filler, progression);
const filletRange = rangeBy('ASME', process, fillet, positions, filler, progression);

/**
 * Everything that is not FW is treated as a groove test.
 */
export const asmeRange = (certificate: TestedWeld): QualifiedRange =>
  (certificate.weld === 'FW' ? filletRange : grooveRange)(certificate);
