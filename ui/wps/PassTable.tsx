import { Plus, RefreshCw } from 'lucide-react';
import { useCallback, useMemo } from 'react';
import type { DrawingDocument } from '#model/drawing/document.ts';
import { rowsHaveSideB } from '#model/wps/wpsRowGroups.ts';
import { rowAfter, type WpsRow } from '#model/wps/wpsRows.ts';
import type { FindingsIndex } from '#model/wpsrules/findings/findingsIndex.ts';
import type { Finding } from '#model/wpsrules/wpsRule.ts';
import { usePrefs } from '#ui/drawing/state/preferencesStore.ts';
import { FindingsSummary } from '#ui/findings/FindingsSummary.tsx';
import { Button } from '#ui/kit/actions/Button.tsx';
import { Segmented } from '#ui/kit/entry/Segmented.tsx';
import { FormTable } from '#ui/kit/forms/FormTable.tsx';
import { Note } from '#ui/kit/states/Note.tsx';
import { useMedia } from '#ui/kit/tables/useMedia.ts';
import { useLanguage } from '#ui/text/language.ts';
import { useTexts } from '#ui/text/texts.ts';
import { Card } from './fields/Card.tsx';
import { useFormTerms } from './fields/formTerms.ts';
import { passColumns } from './passColumns.tsx';
import { duplicateRows, hasLegacyRows, rowsFromPasses } from './passEdits.ts';
import { type PassLine, passLines, type RowMode, sameLine } from './passLines.ts';
import { RowTools } from './RowTools.tsx';
import { TEXTS } from './texts.ts';
import styles from './WpsForm.module.css';

interface PassTableProps {
  doc: DrawingDocument;
  mode: RowMode;
  findings: FindingsIndex;
  /** The copy that is printed lists all findings. */
  printed?: boolean;
}

/** With what each pass is welded, and what the standards have against it. */
export function PassTable({ doc, mode, findings, printed }: PassTableProps) {
  const { objects, settings, wps } = doc;
  const { rows } = wps;
  const language = useLanguage();
  const text = useTexts(TEXTS).passes;
  const { rowsStep } = text;
  const terms = useFormTerms();
  const { edit } = terms;

  const lines = passLines(rows, mode, settings.passPrefix, findings.all);
  const sided = rowsHaveSideB(rows);
  const isNarrow = useMedia('(width <= 1180px)') && !printed; // on paper the texts themselves make room
  const columns = useMemo(
    () => passColumns(terms, { mode, sided, isNarrow, language }),
    [terms, mode, sided, isNarrow, language],
  );
  const tools = useCallback(
    ({ rows }: PassLine, index: number) => {
      const ids = rows.map(({ id }) => id);
      const change = (rowsAfter: (rows: readonly WpsRow[]) => WpsRow[]) => () =>
        edit(rowsStep, ({ wps }) => {
          wps.rows = rowsAfter(wps.rows);
        });
      return (
        <RowTools
          index={index}
          onDuplicate={change((rows) => duplicateRows(rows, ids))}
          onDelete={change((rows) => rows.filter(({ id }) => !ids.includes(id)))}
        />
      );
    },
    [edit, rowsStep],
  );

  function choose(next: RowMode) {
    usePrefs.getState().setPrefs({ wpsRowMode: next });
    edit(rowsStep, ({ wps }) => {
      wps.rowMode = next;
    });
  }
  const create = () => edit(rowsStep, rowsFromPasses);
  const passes = objects.filter(({ type }) => type === 'pass').length;
  const banner =
    passes === 0
      ? undefined
      : hasLegacyRows(rows)
        ? { says: text.legacyBanner, act: text.convert }
        : rows.length === 0
          ? { says: text.rowsBanner({ count: passes }), act: text.createRows }
          : undefined;

  function placeOf({ rowId, passNumber }: Finding) {
    const place = rowId ? rows.findIndex(({ id }) => id === rowId) : -1;
    return place < 0 ? undefined : (passNumber ?? (rows[place]?.layer || place + 1));
  }

  return (
    <>
      <Card
        section="params"
        title={text.title}
        tools={
          <>
            {text.view}
            <Segmented<RowMode>
              aria-label={text.view}
              size={24}
              options={[
                { value: 'pass', label: text.perPass, title: text.perPassHint },
                { value: 'layer', label: text.perLayer, title: text.perLayerHint },
              ]}
              value={mode}
              onChange={choose}
            />
            <Button size={24} icon={RefreshCw} disabled={passes === 0} onClick={create}>
              {text.create}
            </Button>
          </>
        }
      >
        {banner && (
          <Note
            className={styles.banner}
            action={
              <Button size={24} onClick={create}>
                {banner.act}
              </Button>
            }
          >
            {banner.says}
          </Note>
        )}
        <FormTable
          label={text.table}
          columns={columns}
          rows={lines}
          rowKey={({ key }) => key}
          same={sameLine}
          least={isNarrow ? 1 : undefined}
          tools={tools}
          empty={text.none}
          add={
            <Button
              kind="quiet"
              size={24}
              icon={Plus}
              onClick={() => edit(rowsStep, ({ wps }) => void wps.rows.push(rowAfter(wps.rows.at(-1))))}
            >
              {text.layer}
            </Button>
          }
        />
      </Card>
      <FindingsSummary
        findings={findings.all}
        placeOf={placeOf}
        placeName={(places) => `${text.layer} ${places}`}
        defaultOpen={printed}
      />
    </>
  );
}
