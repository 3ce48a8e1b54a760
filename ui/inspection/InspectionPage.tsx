/*
 * Puts a tool tab together from the records of the inspection store: a narrowed list with an
 * editor beside it, the reports on what did not conform, and the standards. View, open id, editor
 * tab and filters lie in one persisted state, and handlers pass `change` just the fields they
 * alter. The records run through `filterInspections` to the table, while the open one is looked up
 * by id among all records. Judging is slow enough to be put off until after a frame, so a filter
 * by result has to wait for it. The badge does its own count on the same store.
 */
import { ClipboardCheck, FileSpreadsheet } from 'lucide-react';
import { useCallback, useLayoutEffect, useMemo, useRef, useState } from 'react';
import type { ItemFamily } from '#model/inspection/check/standardDef.ts';
import { FAMILIES, FAMILY_LABEL } from '#model/inspection/families.ts';
import { hasNcr } from '#model/inspection/record/ncr.ts';
import type { FinalVerdict } from '#model/inspection/record/verdicts.ts';
import { VERDICT_TEXT } from '#model/inspection/record/verdictText.ts';
import { summaryOf } from '#model/inspection/summary.ts';
import { Segmented } from '#ui/kit/entry/Segmented.tsx';
import { Select } from '#ui/kit/entry/Select.tsx';
import { Count } from '#ui/kit/states/Count.tsx';
import { comeIntoSight } from '#ui/page/comeIntoSight.ts';
import type { ToolTab } from '#ui/page/toolTab.ts';
import { useAfterFrame } from '#ui/page/useAfterFrame.ts';
import { usePersist } from '#ui/page/usePersist.ts';
import { rkInspection } from '#ui/records/access/lanRecordKeys.ts';
import { useOpenRecord } from '#ui/records/colleagues/useOpenRecord.ts';
import { useInspection } from '#ui/records/inspectionStore.ts';
import { changedNames } from '#ui/records/page/changedRecords.ts';
import { FoldingButton } from '#ui/records/page/FoldingButton.tsx';
import { ListDetail } from '#ui/records/page/ListDetail.tsx';
import { PageRow, Push, ReadOnlyMark, RecordPage } from '#ui/records/page/RecordPage.tsx';
import { SearchBox } from '#ui/records/page/SearchBox.tsx';
import { UndoButtons } from '#ui/records/page/UndoButtons.tsx';
import { useLoaded } from '#ui/records/store/useLoaded.ts';
import { useLanguage } from '#ui/text/language.ts';
import { useTexts } from '#ui/text/texts.ts';
import { InspectionTable } from './InspectionTable.tsx';
import { filterInspections, type InspectionFilter, NO_FILTER, newInspection, prepare } from './inspectionList.ts';
import { NcrView, ncrLists, type ShownNcrs } from './NcrView.tsx';
import { NewInspection, Welcome } from './NewInspection.tsx';
import { type EditorTab, RecordEditor } from './record/RecordEditor.tsx';
import { StandardsView } from './StandardsView.tsx';
import { saveInspectionList } from './saveInspectionList.ts';
import { TEXTS } from './texts.ts';

/**
 * The filter fields lie flat beside the others, so one `change` call can open a record and clear
 * the filters in the same step.
 */
interface PageState extends InspectionFilter {
  view: 'records' | 'ncr' | 'standards';
  /** The id of the open record, or empty. */
  sel: string;
  /**
   * Kept for the page and not for a record: whoever picks another row stays on the same tab of the
   * editor.
   */
  tab: EditorTab;
}

/**
 * `NO_FILTER` is spread here and again wherever a record is opened from outside the list, so that
 * a filter left over from earlier does not hide its row.
 */
const START: PageState = { view: 'records', sel: '', tab: 'info', ...NO_FILTER };
/**
 * The order is that of the choices in the result filter. `satisfies` makes the compiler refuse a
 * word that is no verdict, but it does not notice a verdict that is left out.
 */
const RESULTS = ['ok', 'nok', 'conditional', 'open'] as const satisfies readonly FinalVerdict[];

/** The receiving inspections: as a list with the open one beside it, by what did not conform, and the standards. */
export function InspectionPage() {
  const text = useTexts(TEXTS);
  const language = useLanguage();
  const loaded = useLoaded(useInspection);
  const records = useInspection((state) => state.records);
  const focusId = useInspection((state) => state.focusId);
  const [state, change] = usePersist('vnl.tools.inspection', START);
  const { view, sel, tab, q, filter, family } = state;
  // The id of the record made last on this page. The editor gets `isNew` while that record is the
  // open one. It is not persisted, so a record counts as an ordinary one after the page has been
  // mounted anew.
  const [added, setAdded] = useState<string>();
  /** Shows an inspection that has just been made from another one. */
  const show = useCallback(
    (next: { tab: EditorTab; sel?: string }) => {
      // A call with a tab alone just turns to that tab. With an id as well, the record is new, and
      // it is marked before it is opened.
      if (next.sel) setAdded(next.sel);
      change(next);
    },
    [change],
  );
  const list = useRef<HTMLDivElement>(null);
  // Each filter control goes through here: the filter changes first, then the list is brought into
  // view, so that the effect of the choice can be seen.
  const narrow = (next: Partial<InspectionFilter>) => {
    change(next);
    comeIntoSight(list.current);
  };

  // Another screen has asked for it. It may still be on its way.
  const wanted = records.some(({ id }) => id === focusId) ? focusId : null;
  // A layout effect runs before the browser paints, so the record that was open before does not
  // flash up first. While the id is not among the records `wanted` is null and the request stays
  // in the store; the effect runs again when the record arrives.
  useLayoutEffect(() => {
    if (wanted === null) return;
    // The filters go, since any of them could hide the row. The tab of the editor stays as it was.
    change({ sel: wanted, view: 'records', ...NO_FILTER });
    // The request is used up here. Left in the store, it would open the same record again at the
    // next mount, over whatever had been chosen since.
    useInspection.getState().focus(null);
  }, [wanted, change]);

  // The records are read from the store when the work runs, not when this line does. As long as
  // there is no answer, `?? false` counts them as not yet judged.
  const isPrepared = useAfterFrame(loaded, () => prepare(useInspection.getState().records)) ?? false;
  const isListed = loaded && (isPrepared || filter === 'all'); // a result is known only when all have been judged
  // With the filter on 'nok' and the judging not done, this is an empty list, but the table gets
  // `loaded` as false along with it and so does not claim that nothing matches. Search and family
  // need no verdict and do not wait.
  const listed = useMemo(
    () => (isListed ? filterInspections(records, { q, filter, family }) : []),
    [isListed, records, q, filter, family],
  );
  // Made from all records, whatever the filters of the list say. The count on the button shows the
  // open ones while there are any: 3 open of 10 gives 3 in the waiting tone, none open of 10 gives
  // a plain 10.
  const reports = useMemo(() => ncrLists(records.filter(hasNcr)), [records]);
  // Not persisted, unlike the rest of the page's state: a new mount begins with the open reports.
  const [shownReports, showReports] = useState<ShownNcrs>('open');
  // What the export writes is what the view shows: the narrowed list or the chosen reports. The
  // standards give an empty list, which disables the button.
  const inView = { records: listed, ncr: reports[shownReports], standards: [] }[view];
  // Looked up among all records and not in `listed`, so narrowing the list does not close the
  // editor on a record whose row has gone from it.
  const { open, gone } = useOpenRecord(
    records.find(({ id }) => id === sel),
    rkInspection(sel),
  );

  function add(chosen?: ItemFamily) {
    // The first that applies wins: the type picked in the menu, the family of the filter, the
    // family of the open record, and last 'flange'. With the filter on 'all' and nothing open, the
    // plain button therefore makes a flange.
    const type = chosen ?? (family === 'all' ? (open?.family ?? 'flange') : family);
    // The open record goes along even when a type was picked; `newInspection` decides what to take
    // from it.
    const id = useInspection.getState().add(newInspection(type, open));
    if (!id) return; // refused, which the store has told
    setAdded(id);
    // The search and the result filter are cleared, as a record without findings would hardly
    // match them.
    change({ sel: id, view: 'records', filter: 'all', q: '', tab: 'info' });
  }
  return (
    <RecordPage>
      <PageRow>
        <Segmented
          aria-label={text.view}
          value={view}
          options={[
            { value: 'records', label: text.records, badge: <Count>{records.length}</Count> },
            {
              value: 'ncr',
              label: text.ncr,
              title: text.ncrTip,
              badge: (
                <Count tone={reports.open.length > 0 ? 'wait' : undefined}>
                  {reports.open.length || reports.all.length}
                </Count>
              ),
            },
            { value: 'standards', label: text.standards },
          ]}
          onChange={(next) => {
            // Every use of the switch goes back to the open reports, so a look at the closed ones
            // does not linger.
            change({ view: next });
            showReports('open');
          }}
        />
        {view === 'records' && (
          <>
            <SearchBox value={q} placeholder={text.search} onChange={(next) => narrow({ q: next })} />
            <Select
              fit
              aria-label={text.family}
              value={family}
              options={[
                { value: 'all', label: text.allFamilies },
                ...FAMILIES.map((value) => ({ value, label: FAMILY_LABEL[value][language] })),
              ]}
              onChange={(next) => narrow({ family: next })}
            />
            <Select
              fit
              aria-label={text.result}
              value={filter}
              options={[
                { value: 'all', label: text.allResults },
                ...RESULTS.map((value) => ({ value, label: VERDICT_TEXT[value][language] })),
              ]}
              onChange={(next) => narrow({ filter: next })}
            />
          </>
        )}
        <ReadOnlyMark module="inspection" />
        <Push>
          <UndoButtons
            store={useInspection}
            tell={(now, before) => changedNames(now.records, before.records, ({ no }) => no)}
          />
          <FoldingButton
            icon={FileSpreadsheet}
            label={text.excel}
            tip={text.excelTip}
            disabled={inView.length === 0}
            onClick={() => saveInspectionList(inView)}
          />
          <NewInspection onAdd={add} />
        </Push>
      </PageRow>
      {view === 'ncr' && (
        <NcrView
          loaded={loaded}
          lists={reports}
          shown={shownReports}
          onShow={showReports}
          onOpen={(id) => change({ sel: id, view: 'records', tab: 'result', ...NO_FILTER })}
        />
      )}
      {view === 'standards' && <StandardsView />}
      {view === 'records' && (
        <ListDetail
          module="inspection"
          locked={gone}
          listRef={list}
          list={(enter) => (
            <InspectionTable
              loaded={isListed}
              records={listed}
              selected={sel}
              isEmpty={records.length === 0}
              onSelect={(id, byKey) => {
                // Only the id changes. `enter` then learns whether the row was opened with the
                // keyboard.
                change({ sel: id });
                enter(byKey);
              }}
            />
          )}
          detail={
            open ? (
              <RecordEditor key={open.id} record={open} gone={gone} tab={tab} isNew={open.id === added} onShow={show} />
            ) : (
              loaded && <Welcome onAdd={add} />
            )
          }
        />
      )}
    </RecordPage>
  );
}

/** How many inspections have failed. All are judged for it, in small steps and after what is on the screen. */
function InspectionBadge() {
  const text = useTexts(TEXTS);
  useLoaded(useInspection);
  const records = useInspection((state) => state.records);
  // Undefined until the first judging is through. The count is 0 until then and no badge is drawn.
  const judged = useAfterFrame(records, prepare);
  const count = useMemo(() => judged?.filter((one) => summaryOf(one).final === 'nok').length ?? 0, [judged]);
  // React draws nothing for `false`, so a count of 0 leaves no empty mark.
  return count > 0 && <Count title={text.nokCount({ count })}>{count}</Count>;
}

/**
 * Page and badge are handed over as separate components. What they have in common is the store,
 * not any state of the page.
 */
export const inspectionTab: ToolTab = {
  id: 'inspection',
  label: TEXTS.tab,
  Icon: ClipboardCheck,
  Component: InspectionPage,
  Badge: InspectionBadge,
};
