/*
 * Lists the acceptance limits of a chosen code and judges one measured imperfection against them.
 * The code sets the entry fields, the rows of the table and the source named below it. The entries
 * are turned into numeric input once per render, and that input gives the limit of each row. The
 * verdict takes its own path through resultOf, so narrowing the list by method or name doesn't
 * affect it.
 */
import { type AcceptanceDefect, limitOf } from '#model/calc/examination/acceptance.ts';
import { findCode } from '#model/calc/examination/codes/codes.ts';
import { matches } from '#model/search.ts';
import { Chip } from '#ui/kit/states/Chip.tsx';
import { Note } from '#ui/kit/states/Note.tsx';
import { useLanguage } from '#ui/text/language.ts';
import { useTexts } from '#ui/text/texts.ts';
import { HowTo } from '../tool/HowTo.tsx';
import { Tool, ToolEntries, ToolResult } from '../tool/Tool.tsx';
import { ToolTable } from '../tool/ToolTable.tsx';
import { useTool } from '../tool/useTool.ts';
import styles from './AcceptanceTool.module.css';
import { acceptanceFields, inputOf, measuredDefect, NEW_ACCEPTANCE, resultOf } from './acceptanceFields.ts';
import { LimitText } from './LimitText.tsx';
import { TEXTS } from './texts.ts';
import { Verdict } from './Verdict.tsx';

/**
 * This only explains the rule to the reader; the judging is done by resultOf. With a limit of 3 a
 * measured 3 is accepted, and with a minimum of 3 it is accepted as well.
 */
const FORMULAS = [
  {
    tr: 'Ölçülen ≤ sınır → KABUL; "izin verilmez" → yalnız 0 kabul; alt sınırda (≥) ölçülen ≥ sınır',
    en: 'Measured ≤ limit → ACCEPT; "not permitted" → only 0 accepted; for minimum (≥) limits measured ≥ limit',
  },
];

export function AcceptanceTool() {
  const { judgement, acceptance: text } = useTexts(TEXTS);
  const language = useLanguage();
  const [entries, change] = useTool('vnl.tools.acceptance', NEW_ACCEPTANCE);
  // Looked up from the stored id on each render, so choosing another code replaces the option
  // fields, the dimensions and the rows together.
  const code = findCode(entries.code);
  // Needs no measured value, so the limits fill the table before anything has been measured.
  const input = inputOf(entries);
  // Undefined until the measured value can be read, and then no verdict is shown.
  const result = resultOf(entries);
  // Words for each outcome, looked up by its name. The tool's own words for `manual` and `na` are
  // spread last, so they win over shared ones of the same name.
  const words = { ...judgement, manual: text.manual, na: text.na };
  // A row must pass both the method and the search. The choice 'all' skips the first test;
  // otherwise one matching method is enough, so a defect found by several methods is listed under
  // each of them. The search looks at the name in the current language only.
  const isListed = ({ methods, name }: AcceptanceDefect) =>
    (entries.method === 'all' || methods.some((method) => method === entries.method)) &&
    matches(entries.filter, name[language]);
  return (
    <Tool
      tabled
      entries={
        <ToolEntries title={text.title} record={entries} fields={acceptanceFields(code)} onChange={change}>
          {result && (
            <Verdict outcome={result.outcome} word={words[result.outcome]} limit={result.limit?.text[language]} />
          )}
        </ToolEntries>
      }
    >
      <ToolResult>
        <ToolTable
          long
          label={text.title}
          rows={code.defects.filter(isListed)}
          rowKey={({ id }) => id}
          chosen={(defect) => defect === measuredDefect(entries)}
          columns={[
            { label: text.method, width: 88, cell: ({ methods }) => methods.join(', ') },
            {
              label: text.imperfection,
              names: true,
              // Compared with false on purpose: `verified` may be left out, and a defect without
              // it gets no chip. The note under the table uses the same comparison, and looks at
              // all the defects of the code, even those filtered out.
              cell: ({ name, verified }) => (
                <>
                  {name[language]}
                  {verified === false && (
                    <>
                      {' '}
                      <Chip tone="bad" title={text.unverifiedTip}>
                        {text.unverified}
                      </Chip>
                    </>
                  )}
                </>
              ),
            },
            { label: text.limit, cell: (defect) => <LimitText limit={limitOf(defect, input)} /> },
            {
              label: text.reference,
              width: 184,
              // The reference is shown together with its page, so that a limit can be looked up in
              // the source.
              cell: ({ ref, page }) => (
                <small>
                  {ref} · <span className={styles.page}>{`${text.page} ${page}`}</span>
                </small>
              ),
            },
          ]}
        />
        {code.defects.some(({ verified }) => verified === false) && <Note>{text.unverifiedRows}</Note>}
        <p>{text.abridged}</p>
        <HowTo formulas={FORMULAS} sources={[code.source]} />
      </ToolResult>
    </Tool>
  );
}
