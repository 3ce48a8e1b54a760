/*
 * Pairs the columns of the table with the fields of the adapter. The session is only read here: a
 * new mapping leaves through `onMap`, new options through `onOptions`, and the screen follows when
 * the parent passes another session. The picked column, the search, the detail switch and the drag
 * flag are local state. `FieldRow` and `SourceColumns` report to this component, and their
 * assignments and releases go through `change`, which notes the visible fields before it hands the
 * mapping on.
 */
import { Search, TriangleAlert, WandSparkles } from 'lucide-react';
import { useEffect, useMemo, useState } from 'react';
import type { ImportAdapter } from '#model/import/adapter.ts';
import { isOrderOpen } from '#model/import/dayOrder.ts';
import type { ImportField } from '#model/import/headers/importField.ts';
import { assign, type ColumnMapping, mappedFields } from '#model/import/mapping.ts';
import type { ImportOptions } from '#model/import/plan.ts';
import type { Language } from '#model/language.ts';
import { Button } from '#ui/kit/actions/Button.tsx';
import { tooltip } from '#ui/kit/actions/Tooltip.tsx';
import { Check } from '#ui/kit/entry/Check.tsx';
import { Input } from '#ui/kit/entry/Input.tsx';
import { Select } from '#ui/kit/entry/Select.tsx';
import { Chip } from '#ui/kit/states/Chip.tsx';
import { Note } from '#ui/kit/states/Note.tsx';
import { useLanguage } from '#ui/text/language.ts';
import { useTexts } from '#ui/text/texts.ts';
import type { ImportSession } from '../session.ts';
import { FieldRow } from './FieldRow.tsx';
import styles from './MapStep.module.css';
import { SourceColumns } from './SourceColumns.tsx';
import { MAP_TEXTS } from './texts.ts';

interface MapStepProps<Item extends object, Context, Own> {
  adapter: ImportAdapter<Item, Context, Own>;
  context: Context;
  session: ImportSession;
  onMap(mapping: ColumnMapping): void;
  /**
   * Asks the parent for a mapping; none is worked out here, and `change` is not involved.
   */
  onAuto(): void;
  onOptions(options: ImportOptions): void;
}

/**
 * One shared empty set: resetting `kept` to it when it is already there is no change of state for
 * React.
 */
const NONE: ReadonlySet<string> = new Set();

/** Which column fills which field: by drag, by click, or from a list. */
export function MapStep<Item extends object, Context, Own>({
  adapter,
  context,
  session,
  onMap,
  onAuto,
  onOptions,
}: MapStepProps<Item, Context, Own>) {
  const text = useTexts(MAP_TEXTS);
  const language = useLanguage();
  const { table, mapping, restored, options } = session;
  const { fields } = adapter;
  // Undefined means no pick. An index of 0 is a valid pick, so the tests compare with undefined
  // and do not rely on truthiness.
  const [picked, setPicked] = useState<number>();
  const [query, setQuery] = useState('');
  const [isDetailed, setDetailed] = useState(false);
  /** Fields that have lost their column: they stay in sight until others are asked for. */
  const [kept, setKept] = useState(NONE);
  const [isDragging, setDragging] = useState(false);
  // Listens only while a column is picked; otherwise Escape keeps its usual effect.
  useEscape(picked !== undefined, () => setPicked(undefined));

  // Only an advanced field can be hidden, and only if it is optional, has no column, is not in
  // `kept`, and the detail switch is off.
  const isShown = ({ key, required, advanced }: ImportField) =>
    mapping[key] !== undefined || required || !advanced || isDetailed || kept.has(key);
  // A search takes the place of `isShown` and looks through all fields, so it also finds those
  // that are hidden. A query of blanks counts as none.
  const visible = query.trim() ? fields.filter((field) => isNamed(field, query, language)) : fields.filter(isShown);
  // The fields that the detail switch governs, whether it is on or off. If `isDetailed` were part
  // of this, the count would drop to 0 once the switch is on, and the switch itself would
  // disappear.
  const hidden = fields.filter(({ key, required, advanced }) => advanced && !required && mapping[key] === undefined);
  // `Map.groupBy` keeps the order of first appearance, so groups follow the order of the visible
  // fields. Fields without a group share the key '', which is drawn without a heading.
  const groups = Map.groupBy(visible, ({ group }) => group?.[language] ?? '');

  function change(next: ColumnMapping) {
    // `visible` is still that of the old mapping here. Without this step an advanced field that
    // loses its column would vanish from under the pointer at once.
    setKept(new Set(visible.map(({ key }) => key)));
    setPicked(undefined);
    onMap(next);
  }
  const used = mappedFields(mapping).length;
  const pickedName = table.columns.find(({ index }) => index === picked)?.name;
  const hasDates = fields.some(({ key, type }) => type === 'date' && mapping[key] !== undefined);
  // Worked out again only for another table, mapping or list of fields, not for each letter typed
  // into the search.
  const isAmbiguous = useMemo(() => isOrderOpen(table, mapping, fields), [table, mapping, fields]);
  // The samples in the rows get the same parse options as the session, so they follow the date
  // order chosen above.
  const source = { adapter, context, table, options: options.parse };

  return (
    <div className={styles.step}>
      <div className={styles.bar}>
        <b>{text.mapped({ count: used })}</b>
        <span className={styles.quiet}>
          {text.unused({ unused: table.columns.length - used, all: table.columns.length })}
        </span>
        {restored && (
          <Chip tone="info" {...tooltip(text.restoredTip)}>
            {text.restored}
          </Chip>
        )}
        <div className={styles.tools}>
          {hasDates && (
            <>
              {isAmbiguous && <TriangleAlert size={16} strokeWidth={1.75} className={styles.doubt} aria-hidden />}
              <span className={styles.quiet} id="import-dates">
                {text.dates}
              </span>
              <Select
                size={28}
                fit
                aria-labelledby="import-dates"
                warn={isAmbiguous}
                value={options.parse.dateOrder}
                options={(['dmy', 'mdy', 'ymd'] as const).map((value) => ({ value, label: text.dateOrders[value] }))}
                onChange={(dateOrder) =>
                  onOptions({ ...options, parse: { dateOrder: dateOrder as ImportOptions['parse']['dateOrder'] } })
                }
                {...tooltip(isAmbiguous ? text.ambiguous : undefined)}
              />
            </>
          )}
          <Button
            size={28}
            icon={WandSparkles}
            onClick={() => {
              // A pick left standing would outlive the new mapping, and the next press on a slot
              // would still assign that column.
              setPicked(undefined);
              onAuto();
            }}
            {...tooltip(text.autoTip)}
          >
            {text.auto}
          </Button>
          <Button size={28} kind="quiet" disabled={used === 0} onClick={() => change({})}>
            {text.clear}
          </Button>
        </div>
      </div>
      <div className={styles.columns}>
        <SourceColumns
          {...{ table, mapping, fields, picked, isDragging }}
          onPick={(column) => setPicked(column === picked ? undefined : column)}
          onRelease={(field) => change(assign(mapping, field, null))}
        />
        <section className={styles.fields} aria-label={text.fields({ title: adapter.title[language] })}>
          <div className={styles.search}>
            <Input
              type="search"
              size={28}
              icon={Search}
              className={styles.box}
              aria-label={text.searchLabel}
              placeholder={text.search}
              value={query}
              onChange={(event) => {
                setQuery(event.target.value);
                setKept(NONE);
              }}
              onKeyDown={(event) => {
                // With text in the box Escape only empties it and goes no further up; with an
                // empty box it passes on. If a column is picked as well, the listener of
                // `useEscape` comes first: one Escape drops the pick, the next clears the search.
                if (event.key !== 'Escape' || query === '') return;
                event.stopPropagation();
                setQuery('');
              }}
            />
            {!query.trim() && hidden.length > 0 && (
              <Check
                checked={isDetailed}
                onChange={(next) => {
                  setDetailed(next);
                  setKept(NONE);
                }}
              >
                {text.detailed({ count: hidden.length })}
              </Check>
            )}
          </div>
          {pickedName !== undefined && (
            <Note icon={null} role="status">
              {text.picked({ column: pickedName })}
            </Note>
          )}
          {visible.length === 0 && <p className={styles.quiet}>{text.noMatch}</p>}
          {[...groups].map(([group, members]) => (
            <section key={group} aria-label={group || undefined} className={styles.group}>
              {group && <h3>{group}</h3>}
              {members.map((field) => (
                <FieldRow
                  key={field.key}
                  {...{ field, fields, source, mapping, picked }}
                  onAssign={(column) => change(assign(mapping, field.key, column))}
                  onDrag={setDragging}
                />
              ))}
            </section>
          ))}
        </section>
      </div>
    </div>
  );
}

/** Advanced or not, by any of its names. */
function isNamed({ label, aliases = [] }: ImportField, query: string, language: Language): boolean {
  // Lower case depends on the language, so the Turkish label is also tried by Turkish rules.
  // 'FİYAT' becomes 'fiyat' under 'tr', but under English rules the İ leaves a combining dot
  // behind and 'fiyat' would not be found.
  const sought = query.trim().toLocaleLowerCase(language);
  return (
    [label[language], ...aliases].some((name) => name.toLocaleLowerCase(language).includes(sought)) ||
    label.tr.toLocaleLowerCase('tr').includes(query.trim().toLocaleLowerCase('tr'))
  );
}

/** Escape ends what has begun, and closes nothing. An open list hears it first. */
function useEscape(isOn: boolean, end: () => void): void {
  // There is no dependency list, so the listener is replaced after each draw and `end` is always
  // the latest one.
  useEffect(() => {
    if (!isOn) return;
    function take(event: KeyboardEvent) {
      const isOfList = event.target instanceof Element && event.target.closest('[role=listbox], [aria-expanded=true]');
      if (event.key !== 'Escape' || isOfList) return;
      event.stopPropagation();
      event.preventDefault();
      end();
    }
    // Capturing on the window runs before the handlers further down the page, so `stopPropagation`
    // keeps the key from them. The removal needs the same function and the same `true`, or the
    // listener would stay.
    addEventListener('keydown', take, true);
    return () => removeEventListener('keydown', take, true);
  });
}
