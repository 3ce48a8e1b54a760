/*
 * Lists the tank's radiographs in a table, one row per film, with a heading that gives their
 * number, the rule set and a count per kind. The rows come from the rule model; each is then
 * marked if it opens a new group, so that the table can set groups apart. Opening a row passes its
 * group to `onFocus`.
 */
import { Film, Paperclip } from 'lucide-react';
import { useMemo } from 'react';
import { type FilmRow, filmKindCounts, filmRows } from '#model/tank/dashboard/filmRows.ts';
import { filmPlace, filmReason } from '#model/tank/dashboard/filmTexts.ts';
import { MARK_KIND_LABEL } from '#model/tank/marks/markKind.ts';
import { SPOT_LABEL } from '#model/tank/marks/markLabels.ts';
import { sourceLine } from '#model/tank/marks/markText.ts';
import type { TankRuleModel } from '#model/tank/plan/tankRuleModel.ts';
import { ruleSetLabel } from '#model/tank/record/ruleSetLabel.ts';
import { DataTable } from '#ui/kit/tables/DataTable.tsx';
import type { TableColumn } from '#ui/kit/tables/tableColumn.ts';
import { useLanguage } from '#ui/text/language.ts';
import { useTexts } from '#ui/text/texts.ts';
import { SpotDot } from '../look/Swatches.tsx';
import styles from './FilmListView.module.css';
import { Section } from './Section.tsx';
import { TEXTS } from './texts.ts';

interface FilmListViewProps {
  model: TankRuleModel;
  /** Gets the key of a seam or segment. */
  onFocus(key: string): void;
}

interface Line extends FilmRow {
  /** The film before it lies on something else. */
  isFirst: boolean;
}
/**
 * Joins the seam and the mark's key, so equal mark keys on two seams still give different row
 * keys.
 */
const keyOf = ({ seam, mark }: Line) => `${seam} ${mark.key}`;

/** The radiographs of a tank. */
export function FilmListView({ model, onFocus }: FilmListViewProps) {
  const text = useTexts(TEXTS).films;
  const language = useLanguage();
  const films = filmRows(model);
  // Each film is compared only with the one before it, so films of a group have to be neighbours:
  // groups A, A, B give true, false, true. The first film has nothing before it and so counts as
  // first.
  const lines = useMemo(
    () => films.map((film, at): Line => ({ ...film, isFirst: film.group !== films[at - 1]?.group })),
    [films],
  );
  const columns = useMemo((): TableColumn<Line>[] => {
    const stateOf = ({ mark }: Line) => SPOT_LABEL[mark.status][language];
    return [
      {
        ...{ key: 'code', label: text.seam, width: 144, kind: 'name', text: ({ code }) => code },
        // `undefined` makes React leave the attribute out; `false` would be written as "false" and
        // still match a selector for `data-first`.
        cell: ({ code, isFirst }) => <span data-first={isFirst || undefined}>{code}</span>,
      },
      { key: 'filmId', label: text.filmId, width: 112, text: ({ filmId }) => filmId },
      {
        ...{ key: 'type', label: text.type, width: 304 },
        text: (line) => `${MARK_KIND_LABEL[line.kind][language]} · ${filmReason(line, language)}`,
        cell: (line) => (
          <span>
            <b>{MARK_KIND_LABEL[line.kind][language]}</b> · {filmReason(line, language)}
          </span>
        ),
      },
      { key: 'pos', label: text.pos, width: 88, kind: 'number', text: (line) => filmPlace(line, language) || '—' },
      {
        ...{ key: 'status', label: text.status, width: 192, text: stateOf },
        cell: (line) => (
          <>
            <SpotDot status={line.mark.status} /> {stateOf(line)}
          </>
        ),
      },
      {
        ...{ key: 'report', label: text.report, width: 152, text: ({ mark }) => mark.result?.reportNo ?? '' },
        // A mark may have no result, and a result no files. Without files the cell is just the
        // report number, possibly empty; with two it adds a paperclip and "2", and the tooltip
        // names both.
        cell({ mark: { result } }) {
          const { reportNo = '', attachments: files = [] } = result ?? {};
          if (files.length === 0) return reportNo;
          return (
            <span title={files.map(({ name }) => name).join(', ')}>
              {reportNo} <Paperclip size={13} strokeWidth={1.75} aria-hidden /> {files.length}
            </span>
          );
        },
      },
      { key: 'basis', label: text.basis, width: 288, text: ({ mark }) => sourceLine(mark.source, language) },
    ];
  }, [text, language]);
  // `Object.entries` types its keys as plain strings, hence the cast back to a film kind for the
  // label lookup.
  const counts = Object.entries(filmKindCounts(films)).map(
    ([kind, count]) => `${MARK_KIND_LABEL[kind as FilmRow['kind']][language]} ${count}`,
  );
  // `onOpen` hands over `group` and not `seam`, so all films of a group lead to the same place.
  return (
    <Section
      icon={Film}
      title={text.title}
      count={films.length}
      note={`— ${ruleSetLabel(model.t, language)} · ${counts.join(' · ')}`}
    >
      <DataTable
        framed
        label={text.title}
        rows={lines}
        rowKey={keyOf}
        columns={columns}
        className={styles.films}
        onOpen={({ group }) => onFocus(group)}
      />
    </Section>
  );
}
