// ASME IX: what the test of a welder qualifies.
import { inBoth } from '#model/language.ts';
import { QW452_6, QW461_9 } from '#model/qualification/asme/clauses.ts';
import { lengthsIn } from '#model/qualification/asme/lengths.ts';
import { qw4619Positions } from '#model/qualification/asme/welderPositions.ts';
import {
  qw452Diameter,
  qw452Fillet,
  qw452SmallFilletDiameter,
  qw452WeldMetal,
} from '#model/qualification/asme/welderRanges.ts';
import { isPositive } from '#model/qualification/citedRange.ts';
import { asmeLetters } from '#model/qualification/codes/positionNames.ts';
import {
  codeList,
  type LineMaker,
  linesOf,
  rangeLine,
  type ScopeInputs,
  type ScopeLine,
  textLine,
} from './scopeLine.ts';

const ANY_THICKNESS = { tr: 'Tüm kalınlıklar', en: 'All thicknesses' };

const base: LineMaker = ({ t, joint, imperial }) => {
  const tested = joint === 'FW' ? qw452Fillet(t, imperial) : null;
  if (tested === null) return null;
  const { baseThickness: range, citation } = tested;
  return rangeLine('base', range, imperial, citation(), range.max === undefined ? { value: ANY_THICKNESS } : {});
};

const UNLIMITED = { tr: 'Sınırsız (kaynatılacak en büyük kalınlık)', en: 'Unlimited (maximum to be welded)' };

const deposit: LineMaker = ({ s, joint, layers, imperial }) => {
  const range = joint === 'BW' ? qw452WeldMetal(s, layers, imperial) : null;
  return (
    range &&
    rangeLine('deposit', range, imperial, range.citation(), range.max === undefined ? { value: UNLIMITED } : {})
  );
};

const ANY_FILLET = { tr: 'Tüm köşe boyutları', en: 'All fillet sizes' };
const GROOVE_COVERS_FILLET = {
  tr: 'Oluk testi tüm boyutlarda köşe kaynağını da kapsar',
  en: 'A groove test also qualifies fillet welds of all sizes',
};

const fillet: LineMaker = ({ t, joint, imperial }) => {
  if (joint === 'BW') return textLine('fillet', GROOVE_COVERS_FILLET, QW452_6);
  const tested = qw452Fillet(t, imperial);
  if (tested === null) return null;
  const { maxFilletSize: max, citation } = tested;
  return max === undefined
    ? textLine('fillet', ANY_FILLET, citation())
    : rangeLine('fillet', { min: 0, max }, imperial, citation());
};

const diameter: LineMaker = ({ D, joint, imperial }) => {
  if (!isPositive(D)) return null;
  const range = joint === 'FW' ? qw452SmallFilletDiameter(D, imperial) : qw452Diameter(D, imperial);
  return range
    ? rangeLine('diameter', range, imperial, range.citation())
    : rangeLine('diameter', { min: lengthsIn(imperial).i278 }, imperial, QW452_6);
};

const positions: LineMaker = ({ position, joint, D }) => {
  if (position === '') return null;
  const [isFillet, isPipe] = [joint === 'FW', isPositive(D)];
  const row = qw4619Positions(position, `${isPipe ? 'pipe' : 'plate'}-${isFillet ? 'fillet' : 'groove'}`);
  if (row === null)
    return textLine(
      'positions',
      {
        tr: `"${position}" Tablo QW-461.9'da yok. 1G–6G veya 1F–5F girin.`,
        en: `"${position}" is not in Table QW-461.9. Enter 1G–6G or 1F–5F.`,
      },
      QW461_9,
      { severity: 'warning' },
    );
  const letters = isFillet ? row.fillet : isPipe ? row.groovePipe : row.groovePlate;
  return textLine('positions', letters.length === 4 ? ALL_POSITIONS : codeList(letters), row.citation(), {
    items: letters.map((letter) => inBoth((lang) => asmeLetters([letter], lang))),
  });
};
const ALL_POSITIONS = { tr: 'Tüm pozisyonlar (F, H, V, O)', en: 'All positions (F, H, V, O)' };

export const asmeWelderScope = (inputs: ScopeInputs): ScopeLine[] =>
  linesOf([base, deposit, fillet, diameter, positions], inputs);
