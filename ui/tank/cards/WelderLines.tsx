/*
 * Tells who did which part of a weld, whether each welder was qualified for that part, and how
 * often their welds are rejected. `workOn` turns the welder fields and the repairs of the record
 * into a flat list of work, one entry for each code and part. For every entry `qualification`
 * picks a tone and a text from the issues of this weld, and `Rates` adds the figures of the
 * welder. Names, issues, rates and the threshold come ready in `info`; nothing is computed from
 * other welds here.
 */
import { splitWelderCodes } from '#model/archive/welderCodes.ts';
import type { Language } from '#model/language.ts';
import { exactText } from '#model/rounding.ts';
import type { WeldIssue } from '#model/weldlog/alerts/welderChecks.ts';
import { isAbove } from '#model/weldlog/rates.ts';
import type { WeldRecord } from '#model/weldlog/record/weld.ts';
import { useLanguage } from '#ui/text/language.ts';
import { useTexts } from '#ui/text/texts.ts';
import { pct, ROLE, type WelderRole } from '../look/words.ts';
import { TEXTS, type Texts } from './texts.ts';
import type { WelderCheckInfo } from './welderCheck.ts';

/**
 * One welder's share in the weld. A welder with several roles has one entry for each.
 */
interface Work {
  role: WelderRole;
  /** The repair, from 1. */
  cycle?: number;
  code: string;
}

/**
 * The order here is the order on the card: root, fill, cap, the weld as a whole, then the repairs
 * from the first to the last.
 */
function workOn({ welderRoot, welderFill, welderCap, welders, repairs }: WeldRecord): Work[] {
  // A missing field counts as no codes. The set drops a code repeated within one field; the same
  // code for root and cap still gives two entries, as each part is judged by itself.
  const by = (codes = '', work: Omit<Work, 'code'>): Work[] =>
    [...new Set(splitWelderCodes(codes))].map((code) => ({ ...work, code }));
  return [
    ...by(welderRoot, { role: 'root' }),
    ...by(welderFill, { role: 'fill' }),
    ...by(welderCap, { role: 'cap' }),
    ...by(welders, { role: 'weld' }),
    ...repairs.flatMap((repair, at) => by(repair.welders, { role: 'repair', cycle: at + 1 })),
  ];
}

interface WelderLinesProps {
  weld: WeldRecord;
  info: WelderCheckInfo;
}

/** Who has made the weld, whether they were qualified for it, and how many of their welds are rejected. */
export function WelderLines({ weld, info }: WelderLinesProps) {
  const text = useTexts(TEXTS).welders;
  const language = useLanguage();
  const work = workOn(weld);
  if (work.length === 0) return null;
  // Without issues for this weld the list is empty, and the judgement then rests on the welder's
  // own entry.
  const issues = info.issues?.get(weld.id) ?? [];
  return (
    <>
      <h4>{text.title}</h4>
      {work.map((one) => {
        const { code, role, cycle } = one;
        const label = ROLE[role][language];
        // An unlisted welder has no name and a role may have no label; both are dropped, so the
        // code can stand alone. A second repair reads "R2" after its label.
        const who = [info.lookup(code)?.name, label && `${label}${cycle ? ` R${cycle}` : ''}`].filter(Boolean);
        const [tone, judged] = qualification(one, issues, info, text, language);
        // Role, cycle and code together are unique, because codes are unique within each part.
        return (
          <p key={`${role} ${cycle} ${code}`}>
            <b>{code}</b>
            {who.map((part) => ` · ${part}`)} · <span data-tone={tone}>{judged}</span>
            <Rates code={code} info={info} />
          </p>
        );
      })}
      <p data-tone="muted">{text.note({ threshold: exactText(info.threshold, language) })}</p>
    </>
  );
}

/**
 * The first case that fits wins: a welder not on the list, then what is missing for this very
 * work, then a welder marked as not valid. Past these it is good if a check was made or the welder
 * is marked valid, and otherwise unknown, without a tone.
 */
function qualification(
  { code, role, cycle }: Work,
  issues: readonly WeldIssue[],
  { lookup, checked }: WelderCheckInfo,
  text: Texts['welders'],
  language: Language,
): [tone: 'ok' | 'wait' | 'bad' | undefined, text: string] {
  const welder = lookup(code);
  if (!welder) return ['wait', text.unlisted];
  // Work recorded for the weld as a whole takes the issues of every role but repair. Other work
  // must match in role and cycle, so an issue of repair 1 is not held against the same welder in
  // repair 2.
  const isOfWork = (issue: WeldIssue) =>
    role === 'weld' ? issue.role !== 'repair' : issue.role === role && issue.cycle === cycle;
  const own = issues.filter((issue) => issue.code === code && isOfWork(issue));
  // Items are functions that give their text in each language. Those of one issue are joined by
  // spaces, the issues themselves by semicolons.
  const missing = own.map((issue) => issue.missing.map((item) => item()[language]).join(' '));
  if (missing.length > 0) return ['bad', missing.join('; ')];
  if (welder.valid === false) return ['bad', `${text.invalid}${welder.info ? ` (${welder.info[language]})` : ''}`];
  return checked || welder.valid ? ['ok', text.valid] : [undefined, text.unknown];
}

/**
 * The welder's share of rejected welds, marked as bad with a sign when it is above the threshold.
 * The DI rate is added only if something was examined for it.
 */
function Rates({ code, info }: { code: string; info: WelderCheckInfo }) {
  const text = useTexts(TEXTS).welders;
  const language = useLanguage();
  // A code without figures adds nothing to its line, not even the separator.
  const own = info.rates.get(code);
  if (!own) return null;
  const { welds, examined, rejected, rejectRate, diExamined, rejectRateDi } = own;
  // The wider figures are told only if they cover another number of examined welds: with 20 in
  // both they are left out, with 20 and 35 they follow.
  const all = info.allRates.get(code);
  const isHigh = isAbove(rejectRate, info.threshold);
  return (
    <>
      {' · '}
      <span data-tone={isHigh ? 'bad' : undefined}>
        {text.reject({ rate: `${pct(rejectRate, language)} (${rejected}/${examined})` })}
        {diExamined > 0 && ` · DI ${pct(rejectRateDi, language)}`}
        {isHigh && ' ⚠'}
      </span>
      <span data-tone="muted">
        {` · ${text.counts({ welds, examined })}`}
        {all &&
          all.examined !== examined &&
          ` · ${text.everywhere({ rate: `${pct(all.rejectRate, language)} (${all.rejected}/${all.examined})` })}`}
      </span>
    </>
  );
}
