/*
 * Lays out one inspection record as a sheet for printing. PrintReport looks up the standard, keeps
 * the checks that apply in the record's context and hands each with its entry to CheckLine, while
 * Facts prints the table at the head. Verdicts and limits are worked out during rendering from the
 * entry and the context, and the final decision comes from summaryOf. Nothing here changes the
 * record. Without a known standard the table of checks stays empty, but facts, note and signatures
 * still print.
 */
import { disciplineText } from '#model/archive/discipline.ts';
import { citeText } from '#model/inspection/check/cite.ts';
import { applies } from '#model/inspection/check/outcome.ts';
import type { CheckDef, StandardDef, Values } from '#model/inspection/check/standardDef.ts';
import { familyLabel } from '#model/inspection/families.ts';
import { isAsked } from '#model/inspection/record/checkEntry.ts';
import type { CheckEntry, InspectionRecord } from '#model/inspection/record/inspection.ts';
import { kind, measText } from '#model/inspection/record/reportText.ts';
import { effectiveOf, entryOf, multiOutcomes } from '#model/inspection/record/verdicts.ts';
import { VERDICT_TEXT } from '#model/inspection/record/verdictText.ts';
import { codeOf, findStandard } from '#model/inspection/registry.ts';
import { summaryOf } from '#model/inspection/summary.ts';
import { formatDate } from '#model/weldlog/formatDate.ts';
import { PageFoot } from '#ui/print/PageFoot.tsx';
import { useLanguage } from '#ui/text/language.ts';
import { useTexts } from '#ui/text/texts.ts';
import { Figure } from '../figures/Figures.tsx';
import { knownFigures } from '../figures/figures.ts';
import styles from './PrintReport.module.css';
import { TEXTS } from './texts.ts';

/** On paper: what was inspected, every check with its limit, and the decision. */
export function PrintReport({ record }: { record: InspectionRecord }) {
  const { context, note, inspector, photos, docs } = record;
  const text = useTexts(TEXTS);
  const language = useLanguage();
  // Undefined for an id that the registry doesn't know, so every use below has to allow for that.
  const standard = findStandard(record.standardId);
  // The decision goes to the head of the sheet; the remaining counts are passed on whole, so their
  // names must match the placeholders in the counts text.
  const { final, ...counts } = summaryOf(record);
  // Line numbers are given after this filter: if the second of three checks doesn't apply, the
  // third is printed as number 2.
  const checks = (standard?.checks ?? []).filter((check) => applies(check, context));
  // Photos come before documents. With neither, this is an empty string and the line of
  // attachments is dropped.
  const files = [...photos, ...docs].map(({ name }) => name).join(', ');
  // A check brings its figures only once values, defects or a manual verdict were entered, so
  // untouched checks don't lengthen the print.
  const figures = knownFigures(
    checks.filter((check) => isWorkedOn(entryOf(record, check.id))).flatMap((check) => check.figures ?? []),
  );
  return (
    <div className={styles.sheet}>
      <PageFoot of={record.no} />
      <header className={styles.head}>
        <div>
          <h1>{text.title}</h1>
          <p>{standard?.title[language]}</p>
        </div>
        <strong className={styles.final}>{text.final[final]}</strong>
      </header>
      <Facts record={record} standard={standard} />
      {standard && (
        <p className={styles.small}>{measText({ inputs: standard.context }, context, language).join(' · ')}</p>
      )}
      <table className={styles.checks}>
        <thead>
          <tr>
            <th>#</th>
            <th>{text.column.check}</th>
            <th>{text.column.measured}</th>
            <th>{text.column.limit}</th>
            <th>{text.column.reference}</th>
            <th>{text.column.result}</th>
          </tr>
        </thead>
        <tbody>
          {checks.map((check, place) => (
            <CheckLine key={check.id} place={place} check={check} entry={entryOf(record, check.id)} context={context} />
          ))}
        </tbody>
      </table>
      {figures.length > 0 && (
        <section>
          <h2>{text.figures}</h2>
          {figures.map((id) => (
            <Figure key={id} id={id} />
          ))}
        </section>
      )}
      {note && (
        <p className={styles.note}>
          <b>{text.note}</b> {note}
        </p>
      )}
      {files && <p className={styles.small}>{text.files({ names: files })}</p>}
      <p className={styles.small}>
        {text.counts(counts)}
        {standard?.status === 'pending' && text.pending}
      </p>
      <footer className={styles.signatures}>
        <p>
          {text.inspectedBy}
          <br />
          {inspector}
        </p>
        <p>{text.quality}</p>
        <p>{text.client}</p>
      </footer>
    </div>
  );
}

/** Whether anything but a note was entered. What was typed and emptied again counts. */
const isWorkedOn = (entry: CheckEntry | undefined): boolean =>
  entry !== undefined && (Object.keys(entry.values).length > 0 || Boolean(entry.items?.length || entry.manual));

interface FactsProps {
  record: InspectionRecord;
  /**
   * When undefined, the standard is still named by its id through codeOf, just without an edition.
   */
  standard: StandardDef | undefined;
}

/** What the record says about the item and the inspection, two to a line. */
function Facts({ record, standard }: FactsProps) {
  const { no, date, mainProject, project, discipline, inspector, family, standardId, item, ncrNo } = record;
  const text = useTexts(TEXTS).fact;
  const language = useLanguage();
  // A dash as edition counts as none: "2020" gives " (2020)", while "—" or a missing edition adds
  // nothing.
  const edition = standard?.edition && standard.edition !== '—' ? ` (${standard.edition})` : '';
  // Empty parts go before joining, so no stray slash remains: "A", "" and "C" give "A / C".
  const joined = (...parts: (string | undefined)[]) => parts.filter(Boolean).join(' / ');
  // Neighbours in this list share a printed row, so inserting one fact shifts all that follow. The
  // count has to stay even to fill the rows, and the first label of each pair must be unique
  // because it is the row's key.
  const facts: [string, string][] = [
    [text.no, no],
    [text.date, formatDate(date, language)],
    [text.project, joined(mainProject, project, disciplineText(discipline, language))],
    [text.inspector, inspector],
    [text.family, familyLabel(family)[language]],
    [text.standard, codeOf(standardId, language) + edition],
    [text.description, item.description],
    [text.tag, item.tag],
    [text.material, item.material],
    [text.heatNo, item.heatNo],
    [text.certificate, [item.mtcNo, item.mtcType && `EN 10204 ${item.mtcType}`].filter(Boolean).join(' · ')],
    [text.supplier, item.supplier],
    [text.poNo, item.poNo],
    [text.quantity, joined(item.qty, item.qtyAccepted)],
  ];
  // The blank pair fills the right half of the added row: 14 facts become 16, which makes 8 rows.
  if (ncrNo) facts.push([text.ncrNo, ncrNo], ['', '']);
  return (
    <table className={styles.facts}>
      <tbody>
        {facts.map(([label, value], place) => {
          // Even places draw a row with their right-hand neighbour; odd places yield false, which
          // React leaves out. The empty array covers a last fact without a neighbour.
          const [otherLabel, otherValue] = facts[place + 1] ?? [];
          return (
            place % 2 === 0 && (
              <tr key={label}>
                <th>{label}</th>
                <td>{value}</td>
                <th>{otherLabel}</th>
                <td>{otherValue}</td>
              </tr>
            )
          );
        })}
      </tbody>
    </table>
  );
}

interface CheckLineProps {
  /**
   * Counts from 0 among the printed checks; the cell shows it plus one.
   */
  place: number;
  check: CheckDef;
  /**
   * Undefined for a check with no entry; it still gets its line, with a verdict and any limit.
   */
  entry: CheckEntry | undefined;
  context: Values;
}

function CheckLine({ place, check, entry, context }: CheckLineProps) {
  const language = useLanguage();
  // The result cell shows eff, while out supplies the limit and the detail.
  const { eff, out } = effectiveOf(check, entry, context);
  // Items count only for a check marked multi; otherwise the list is empty and the entry's own
  // values are printed.
  const defects = (check.multi && entry?.items) || [];
  // Matched to the defects by index below, so both lists must keep the same order.
  const outcomes = defects.length > 0 ? multiOutcomes(check, entry, context).rows : [];
  // With defects listed, the measurements and limits move to the defect rows, and the main row
  // keeps only the note in this column.
  const measured = defects.length > 0 ? [] : measText(check, entry?.values ?? {}, language);
  return (
    <>
      <tr>
        <td>{place + 1}</td>
        <td>{check.label[language]}</td>
        <td>{[...measured, entry?.note].filter(Boolean).join('; ')}</td>
        <td>
          {defects.length === 0 && out.limit?.[language]}
          {out.detail && <div className={styles.small}>{out.detail[language]}</div>}
        </td>
        <td className={styles.small}>{citeText(check.cite, language)}</td>
        <td className={styles.result} data-eff={eff}>
          {VERDICT_TEXT[eff][language]}
        </td>
      </tr>
      {defects.map((values, at) => {
        // The fallback serves a defect that has no outcome at its index: it counts as incomplete
        // and shows no limit.
        const { verdict, limit } = outcomes[at] ?? { verdict: 'incomplete' };
        // Asked per defect, since the values of one may call for inputs that another doesn't need.
        const inputs = check.inputs.filter((input) => isAsked(input, values));
        // The raw verdict must pass through kind first: "incomplete", for one, is no key of the
        // shown verdicts.
        const result = VERDICT_TEXT[kind(verdict)][language] + (limit ? ` (${limit[language]})` : '');
        return (
          // biome-ignore lint/suspicious/noArrayIndexKey: paper does not change
          <tr key={at} className={styles.defect}>
            <td />
            <td colSpan={5}>
              {at + 1}. {measText({ inputs }, values, language).join('; ')} → {result}
            </td>
          </tr>
        );
      })}
    </>
  );
}
