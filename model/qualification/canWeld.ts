// Which welders may make a weld, the nearest first.
import type { Bilingual } from '../language.ts';
import {
  checkQualification,
  type MissingItem,
  type QualificationCheck,
  type QualificationRequirement,
} from './productionCheck.ts';
import type { WelderRecord } from './welder.ts';

export interface WelderCheck {
  ok: boolean;
  /** Of all certificates, the best first. */
  matches: readonly QualificationCheck[];
  best: QualificationCheck | undefined;
  /** What the best certificate lacks. */
  missing: readonly MissingItem[];
}

const NO_CERTIFICATES: Bilingual = {
  tr: 'Kaynakçının kayıtlı sertifikası yok.',
  en: 'The welder has no recorded certificates.',
};

/** Only what covers a weld lacks nothing. */
const byMissing = (a: Pick<WelderCheck, 'missing'>, b: Pick<WelderCheck, 'missing'>) =>
  a.missing.length - b.missing.length;

export function canWeld(
  { qualifications }: WelderRecord,
  required: QualificationRequirement,
  today: string,
): WelderCheck {
  const matches = qualifications
    .map((certificate) => checkQualification(certificate, required, today, qualifications))
    .sort(byMissing);
  const [best] = matches;
  const { ok, missing } = best ?? { ok: false, missing: [() => NO_CERTIFICATES] };
  return { ok, matches, best, missing };
}

export interface EligibleWelder {
  welder: WelderRecord;
  result: WelderCheck;
}

/** Of all who have not left. */
export function eligibleWelders(
  welders: readonly WelderRecord[],
  required: QualificationRequirement,
  today: string,
): EligibleWelder[] {
  return welders
    .filter(({ inactive }) => !inactive)
    .map((welder) => ({ welder, result: canWeld(welder, required, today) }))
    .sort((a, b) => byMissing(a.result, b.result) || names.compare(a.welder.name, b.welder.name));
}
const names = new Intl.Collator('tr');
