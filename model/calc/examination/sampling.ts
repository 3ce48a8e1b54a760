// How many welds a percentage means, and how the sample grows when some of them are defective.
import { T } from '#model/inspection/check/inputs.ts';
import type { Bilingual } from '#model/language.ts';
import { roundTo } from '#model/rounding.ts';
import type { CalcSource } from '../calcSource.ts';
import { roundUp } from '../roundUp.ts';

interface SampleSize {
  /** Welds, or a length in the unit of the total. */
  required: number;
  /** Before it was rounded up. */
  exact: number;
  actualPercent: number;
}

/** None for a total that is no number of welds, or a percentage that is none. */
export function sampleSize(
  mode: 'count' | 'length',
  total: number,
  percent: number,
  step = 0.01,
): SampleSize | undefined {
  if (!(total > 0 && percent >= 0 && percent <= 100)) return undefined;
  if (mode === 'count' && Math.abs(total - Math.round(total)) > 1e-9) return undefined;
  const exact = (total * percent) / 100;
  const required = mode === 'count' ? roundUp(exact) : Math.min(roundTo(roundUp(exact / step) * step, 9), total);
  return { required, exact, actualPercent: (required / total) * 100 };
}

interface SamplingStep {
  text: Bilingual;
  /** The defective joints that it has found. */
  rejects?: number;
}

export interface ProgressiveSampling {
  steps: readonly SamplingStep[];
  /** "continue": the result of the last step is still to come. "full": all that is left is examined or replaced. */
  outcome: 'accept' | 'continue' | 'full';
  extraJoints: number;
}

/** What each defective joint of one step asks for in the next. */
const PER_REJECT = 2;

const FOLLOWING: readonly ((joints: number) => Bilingual)[] = [
  (joints) =>
    T(
      `341.3.4(a): her ret için 2 → ${joints} ek kaynak (aynı lot, aynı kaynakçı). Retler 341.3.3'e göre onarılır/değiştirilir ve yeniden muayene edilir.`,
      `341.3.4(a): 2 per defective joint → ${joints} additional joints (same lot, same welder). Defective joints are repaired/replaced and re-examined per 341.3.3.`,
    ),
  (joints) =>
    T(
      `341.3.4(c): (a) adımındaki her ret için 2 → ${joints} ek kaynak.`,
      `341.3.4(c): 2 per defective joint from (a) → ${joints} additional joints.`,
    ),
];
const INITIAL = T('İlk (nokta / rastgele) örnek muayenesi.', 'Initial spot / random examination.');
const REMAINDER = T(
  '341.3.4(e): temsil edilen lotun muayene edilmemiş kalan kaynaklarının tamamı ya değiştirilir ya da %100 muayene edilir (retler onarılır/değiştirilir).',
  '341.3.4(e): all remaining unexamined joints of the represented lot are either replaced or fully examined (defective ones repaired/replaced).',
);

/** The defective joints of the first sample, of step (a) and of step (c); NaN for a result that is not known yet. */
export function progressiveSampling(found: readonly number[]): ProgressiveSampling {
  const steps: SamplingStep[] = [];
  let [extraJoints, examined] = [0, Infinity];
  for (const [place, text] of [() => INITIAL, ...FOLLOWING].entries()) {
    const rejects = Math.min(Math.max(0, Math.floor(found[place] ?? Number.NaN)), examined);
    if (Number.isNaN(rejects)) return { steps: [...steps, { text: text(examined) }], outcome: 'continue', extraJoints };
    steps.push({ text: text(examined), rejects });
    if (rejects === 0) return { steps, outcome: 'accept', extraJoints };
    examined = PER_REJECT * rejects;
    if (place < FOLLOWING.length) extraJoints += examined;
  }
  return { steps: [...steps, { text: REMAINDER }], outcome: 'full', extraJoints };
}

export const SAMPLING_SOURCE: CalcSource = {
  title: 'ASME B31.3-2024',
  ref: '341.3.4 (p. 86–87)',
  note: {
    tr: "Nokta ya da rastgele muayenede bulunan her retli kaynak için aynı lottan, aynı kaynakçının iki kaynağı daha muayene edilir. Bunlarda da ret çıkarsa her biri için iki kaynak daha muayene edilir. Yine ret çıkarsa lotun kalanı tümüyle muayene edilir ya da değiştirilir. Onarılmış bir kaynakta bulunan ret, kademeli örneklemenin sürdürülmesini gerektirmez (341.3.4(f)). Normal akışkan servisinde çevresel alın kaynaklarının en az %5'i, her kaynakçının işi temsil edilecek biçimde rastgele RT ya da UT ile muayene edilir (341.4.1(b)(1), s. 91).",
    en: 'A defect found by spot or random examination calls for two more joints of the same welder from the same lot per defective joint. A defect among those calls for two more per defective joint. A further defect calls for full examination or replacement of the rest of the lot. A defect found in a repaired joint does not require progressive sampling to go on (341.3.4(f)). In Normal Fluid Service at least 5 % of the circumferential butt welds are examined by random RT or UT, with the work of each welder represented (341.4.1(b)(1), p. 91).',
  },
};
