// Who may be named as the welder of a weld: the welders of the register, and those that only this project knows.
import { splitWelderCodes } from '#model/archive/welderCodes.ts';
import { byNumberedText } from '#model/collation.ts';
import { type Bilingual, inBoth } from '#model/language.ts';
import { qualificationStatus } from '#model/qualification/validity/qualificationStatus.ts';
import type { QualificationStatus } from '#model/qualification/validity/validity.ts';
import { stampOf, type WelderRecord } from '#model/qualification/welder.ts';
import type { ProjectWelder } from './record/project.ts';

export interface WelderRef {
  /** The stamp, in capitals. */
  code: string;
  name?: string;
  /** Whether any certificate holds today. Absent where nobody can tell. */
  valid?: boolean;
  /** Why none does. */
  info?: Bilingual;
}

export interface WelderRefs {
  /** The welders by their codes, K-2 before K-10. */
  refs: readonly WelderRef[];
  lookup(code: string): WelderRef | undefined;
  /** Whether the register has any welder. */
  external: boolean;
}

const INVALID: readonly QualificationStatus[] = ['expired', 'confirmationOverdue', 'suspended'];

/** Undefined for a welder without a stamp, and for one who has left. */
export function adaptWelder(welder: WelderRecord, today: string): WelderRef | undefined {
  const code = stampOf(welder);
  if (code === '' || welder.inactive) return undefined;
  const { name, qualifications } = welder;
  const known = qualifications
    .map((one) => qualificationStatus(one, today, qualifications))
    .filter(({ status }) => status !== 'incomplete');
  const ref: WelderRef = { code, ...(name && { name }) };
  if (known.length === 0) return ref;
  if (known.some(({ status }) => !INVALID.includes(status))) return { ...ref, valid: true };
  const info = known.map(({ reason, expiry = '' }) => inBoth((lang) => reason()[lang] || expiry)).find(({ tr }) => tr);
  return { ...ref, valid: false, ...(info && { info }) };
}

/** The codes whose welders have no valid certificate today. */
export const invalidCodes = (codes: readonly string[], { lookup }: WelderRefs): string[] =>
  codes.filter((code) => lookup(code)?.valid === false);

/**
 * Whether a typed text names welders: known ones, or by what looks like a code. Any other text is a name that somebody is
 * looked for by; where nobody is known it is a code.
 */
export const areCodes = (typed: string, { refs, lookup }: WelderRefs): boolean =>
  refs.length === 0 || splitWelderCodes(typed).every((code) => /\d/.test(code) || lookup(code) !== undefined);

/** A welder of the register stands in place of the project's own entry with that code. */
export function welderRefs(
  own: readonly ProjectWelder[],
  register: readonly WelderRecord[],
  today: string,
): WelderRefs {
  const refs = new Map<string, WelderRef>();
  for (const { code, name } of own) refs.set(code.toUpperCase(), { code: code.toUpperCase(), ...(name && { name }) });
  for (const welder of register) {
    const ref = adaptWelder(welder, today);
    if (ref) refs.set(ref.code, ref);
  }
  return {
    refs: [...refs.values()].sort((a, b) => byNumberedText(a.code, b.code)),
    lookup: (code) => refs.get(code.toUpperCase()),
    external: register.length > 0,
  };
}
