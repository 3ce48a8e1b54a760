/*
 * Shows the checks of a standard for one record, in sections, with a filter and its counts. On
 * each drawing every check is paired with its entry, its verdict and whether it applies; the
 * counts, the filtered list and the sections all derive from these rows. A row in use escapes the
 * filter through useWorkedIn, which learns of it from the handler given to each CheckRow. Enter is
 * handled once, on the outer element, for all the boxes inside.
 */
import { type KeyboardEvent, useEffect, useRef, useState } from 'react';
import { applies } from '#model/inspection/check/outcome.ts';
import type { StandardDef } from '#model/inspection/check/standardDef.ts';
import { type CheckGroup, groupOf } from '#model/inspection/checkGroups.ts';
import type { InspectionRecord } from '#model/inspection/record/inspection.ts';
import { effectiveOf, entryOf } from '#model/inspection/record/verdicts.ts';
import { codeOf } from '#model/inspection/registry.ts';
import { Check } from '#ui/kit/entry/Check.tsx';
import { Segmented } from '#ui/kit/entry/Segmented.tsx';
import { Count } from '#ui/kit/states/Count.tsx';
import { RecordSection } from '#ui/records/page/RecordSection.tsx';
import { useLanguage } from '#ui/text/language.ts';
import { useTexts } from '#ui/text/texts.ts';
import { StatusBadge } from '../verdict/StatusBadge.tsx';
import { CheckRow } from './CheckRow.tsx';
import styles from './ChecksTab.module.css';
import { TEXTS } from './texts.ts';
import { useWorkedIn } from './useWorkedIn.ts';

interface ChecksTabProps {
  record: InspectionRecord;
  standard: StandardDef;
  /** The first box takes the keyboard. */
  enter: boolean;
}

/**
 * Each value is also a key of found and of TEXTS, and all but 'all' are compared directly with a
 * verdict. A new filter needs its match in each.
 */
const FILTERS = ['all', 'open', 'nok'] as const;
type Filter = (typeof FILTERS)[number];

/** What Enter goes through: boxes to write in, lists without a choice, and what adds a row of them. */
const ENTRY = 'input:not([type=checkbox], [aria-hidden]), [role=combobox][data-blank], [data-next]';

/** Enter leads on to the next box, so that values are typed one after the other without a look at the screen. */
function goOn(event: KeyboardEvent): void {
  const { key, repeat, target, currentTarget } = event;
  // In a text area Enter keeps its own meaning, a new line.
  if (key !== 'Enter' || target instanceof HTMLTextAreaElement) return;
  if (repeat) event.preventDefault(); // held down, it would add row after row
  // A single Enter on a button is left to the browser, so the add button still works. The contains
  // test drops events that React bubbles up from elements lying elsewhere in the page.
  if (repeat || !(target instanceof HTMLInputElement) || !currentTarget.contains(target)) return;
  // Queried anew on each press, in document order, because rows and columns come and go.
  const entries = [...currentTarget.querySelectorAll<HTMLElement>(ENTRY)];
  // An input that ENTRY leaves out, such as a checkbox, has index -1, so -1 + 1 = 0 leads to the
  // first entry. After the last one next is undefined and the focus stays.
  const next = entries[entries.indexOf(target) + 1];
  next?.focus();
  // With the old value selected, typing replaces it.
  if (next instanceof HTMLInputElement) next.select();
  // Without this the same key press could act on the button that has just received the focus and
  // add a row at once.
  event.preventDefault();
}

/** The checks of the record's standard. */
export function ChecksTab({ record, standard, enter }: ChecksTabProps) {
  const { id, context } = record;
  // An edition of '—' counts as none: the bar then shows the code alone.
  const { edition, status } = standard;
  const text = useTexts(TEXTS);
  const language = useLanguage();
  const code = codeOf(standard.id, language);
  const [filter, setFilter] = useState<Filter>('all');
  const [showsAll, setShowsAll] = useState(false);
  const workedIn = useWorkedIn();
  const tab = useRef<HTMLDivElement>(null);
  // Runs on mounting and when enter changes, not on each drawing, which would pull the focus away
  // while the user types.
  useEffect(() => {
    if (enter) tab.current?.querySelector<HTMLElement>(ENTRY)?.focus({ preventScroll: true });
  }, [enter]);

  const rows = standard.checks.map((check) => {
    const entry = entryOf(record, check.id);
    return { check, entry, isApplied: applies(check, context), eff: effectiveOf(check, entry, context).eff };
  });
  const applied = rows.filter(({ isApplied }) => isApplied);
  const left = rows.length - applied.length;
  // Counts come from the applicable checks only, whatever showsAll says. Of 10 checks with 3 not
  // applicable, left is 3 and the badge for all shows 7, even while 10 rows are listed.
  const found = {
    all: applied,
    open: applied.filter(({ eff }) => eff === 'open'),
    nok: applied.filter(({ eff }) => eff === 'nok'),
  };
  // With the filter on open, a value that turns a check to ok lowers the count at once, but its
  // row stays as long as workedIn lists it.
  const shown = (showsAll ? rows : applied).filter(
    ({ check, eff }) => filter === 'all' || eff === filter || workedIn.rows.includes(check.id),
  );
  // A Map keeps the order of insertion, so sections follow the first shown check of each group. A
  // group without shown rows gets no section.
  const groups = new Map<string, { group: CheckGroup; rows: typeof rows }>();
  for (const row of shown) {
    const group = groupOf(row.check.id);
    if (!groups.has(group.key)) groups.set(group.key, { group, rows: [] });
    groups.get(group.key)?.rows.push(row);
  }
  // The tally of a section covers its shown rows: ok, nok, na and open together give 2/4, since na
  // is not counted as decided here.
  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: the boxes inside take the keys
    <div ref={tab} className={styles.tab} onKeyDown={goOn}>
      <div className={styles.bar}>
        <Segmented<Filter>
          size={28}
          aria-label={text.filter}
          value={filter}
          options={FILTERS.map((value) => ({
            value,
            label: text[value],
            badge: (
              <Count tone={value === 'nok' && found.nok.length > 0 ? 'bad' : undefined}>{found[value].length}</Count>
            ),
          }))}
          onChange={setFilter}
        />
        {left > 0 && (
          <Check checked={showsAll} onChange={setShowsAll}>
            {text.notApplicable({ count: left })}
          </Check>
        )}
        <span className={styles.standard}>{edition && edition !== '—' ? `${code} · ${edition}` : code}</span>
        <StatusBadge status={status} />
      </div>
      {shown.length === 0 && <p className={styles.none}>{filter === 'nok' ? text.noNok : text.noneOpen}</p>}
      {[...groups.values()].map(({ group, rows }) => (
        <RecordSection
          key={group.key}
          title={group.title[language]}
          tools={
            <span className={styles.decided}>
              {rows.filter(({ eff }) => eff === 'ok' || eff === 'nok').length}/{rows.length}
            </span>
          }
        >
          <div className={styles.rows}>
            {rows.map(({ check, entry }) => (
              <CheckRow
                key={check.id}
                record={id}
                standard={standard}
                check={check}
                entry={entry}
                context={context}
                onWork={workedIn.work}
              />
            ))}
          </div>
        </RecordSection>
      ))}
    </div>
  );
}
