/*
 * Shows one inspection as a head with verdict, number and marks, a row of actions, and three tabs
 * for information, checks and result. The caller owns the record and the shown tab, and hears
 * through onShow which tab or inspection should come next. The editor itself only remembers which
 * tab may take the keyboard. Verdict, badge and progress bar come from one summaryOf(record), so
 * they agree with each other. Duplicating and adding a sample yield the id of another inspection,
 * which is then opened on its first tab.
 */
import { CopyPlus, FileDown, Layers, Trash2 } from 'lucide-react';
import { memo, useState } from 'react';
import { familyLabel } from '#model/inspection/families.ts';
import type { InspectionRecord } from '#model/inspection/record/inspection.ts';
import { LONGEST } from '#model/inspection/record/longest.ts';
import type { InspectionSummary } from '#model/inspection/record/verdicts.ts';
import { codeOf, findStandard } from '#model/inspection/registry.ts';
import { summaryOf } from '#model/inspection/summary.ts';
import { askText } from '#ui/feedback/askQueue.ts';
import { Btn } from '#ui/kit/actions/Btn.tsx';
import { Button } from '#ui/kit/actions/Button.tsx';
import { tooltip } from '#ui/kit/actions/Tooltip.tsx';
import { Count } from '#ui/kit/states/Count.tsx';
import { Note } from '#ui/kit/states/Note.tsx';
import { Tabs } from '#ui/kit/surfaces/Tabs.tsx';
import { confirmRemoval } from '#ui/records/access/confirmRemoval.ts';
import { rkInspection } from '#ui/records/access/lanRecordKeys.ts';
import { useAccess } from '#ui/records/access/useAccess.ts';
import { RecordBadges } from '#ui/records/colleagues/RecordBadges.tsx';
import { tooLong } from '#ui/records/fields/tooLong.ts';
import { useInspection } from '#ui/records/inspectionStore.ts';
import { RecordTop } from '#ui/records/page/ListDetail.tsx';
import { useLanguage } from '#ui/text/language.ts';
import { useTexts } from '#ui/text/texts.ts';
import { ChecksTab } from '../checks/ChecksTab.tsx';
import { saveReport } from '../report/saveReport.tsx';
import { Verdict } from '../verdict/Verdict.tsx';
import { InfoTab } from './InfoTab.tsx';
import { LotChip, NcrChip } from './Marks.tsx';
import styles from './RecordEditor.module.css';
import { ResultTab } from './ResultTab.tsx';
import { EDITOR_TEXTS } from './texts.ts';

/**
 * The order here is the order on screen. Each name also needs a label in EDITOR_TEXTS and an entry
 * in badges.
 */
const EDITOR_TABS = ['info', 'checks', 'result'] as const;
/**
 * Derived from the list, so a tab added there is part of the type as well.
 */
export type EditorTab = (typeof EDITOR_TABS)[number];

interface RecordEditorProps {
  record: InspectionRecord;
  /** A colleague has deleted it, and these words say so. */
  gone: string | undefined;
  /**
   * Not changed here: a click calls onShow, and the new tab comes back through this prop.
   */
  tab: EditorTab;
  /** It has just been made: its first field takes the keyboard. */
  isNew: boolean;
  /** Shows another tab, or another inspection. */
  onShow(what: { tab: EditorTab; sel?: string }): void;
}

/** All of one inspection. Drawn anew only when that changes. */
export const RecordEditor = memo(({ record, gone, tab, isNew, onShow }: RecordEditorProps) => {
  const text = useTexts(EDITOR_TEXTS);
  const language = useLanguage();
  /** The tab whose first field takes the keyboard. */
  const [entered, setEntered] = useState<EditorTab | undefined>(isNew ? 'info' : undefined);
  // May find nothing. The checks tab then shows a note instead of the checks, and the information
  // tab still opens so that a standard can be chosen.
  const standard = findStandard(record.standardId);
  const summary = summaryOf(record);
  const files = record.photos.length + record.docs.length;
  // The checks tab counts what is still undecided, the result tab the photos and documents. A
  // count of 0 draws no badge, so the information tab has none.
  const badges = { info: 0, checks: summary.open, result: files };
  // A tab name that is not in the list falls back to the first tab instead of leaving the page
  // blank.
  const shown = EDITOR_TABS.find((one) => one === tab) ?? 'info';
  // Parts that are empty are dropped before joining, so no separator is left hanging.
  const about = [codeOf(record.standardId, language), familyLabel(record.family)[language], record.item.description]
    .filter(Boolean)
    .join(' · ');
  // Used by the button at the end of the information tab. Unlike a click on the tab itself, it
  // lets the first check take the keyboard.
  function goToChecks() {
    setEntered('checks');
    onShow({ tab: 'checks' });
  }
  return (
    <>
      <RecordTop />
      <header className={styles.head}>
        <Verdict verdict={summary.final} large />
        <h2 className={styles.no}>{record.no || '—'}</h2>
        <LotChip record={record} />
        <NcrChip record={record} />
        <RecordBadges rk={rkInspection(record.id)} gone={gone} />
      </header>
      <div className={styles.head}>
        <p className={styles.about} title={about}>
          {about}
        </p>
        <Actions record={record} onShow={onShow} />
      </div>
      <Tabs
        inner
        className={styles.tabs}
        value={shown}
        tabs={EDITOR_TABS.map((value) => ({
          value,
          label: text[value],
          badge: badges[value] > 0 && <Count>{badges[value]}</Count>,
        }))}
        aside={<Progress {...summary} />}
        onChange={(next) => {
          // Clears the wish for the keyboard. Otherwise, coming back to a tab that once had it
          // would take the keyboard again.
          setEntered(undefined);
          onShow({ tab: next as EditorTab });
        }}
      >
        <RecordTop key={shown} />
        {shown === 'info' && (
          <InfoTab record={record} standard={standard} enter={entered === 'info'} onChecks={goToChecks} />
        )}
        {shown === 'checks' &&
          (standard ? (
            <ChecksTab record={record} standard={standard} enter={entered === 'checks'} />
          ) : (
            <Note tone="wait">{text.noStandard}</Note>
          ))}
        {shown === 'result' && <ResultTab record={record} />}
      </Tabs>
    </>
  );
});

/**
 * The buttons that act on the whole inspection. Adding, duplicating and deleting take their button
 * props from the access rights; the report can be saved without asking them.
 */
function Actions({ record, onShow }: Pick<RecordEditorProps, 'record' | 'onShow'>) {
  const { id, no, lot, item } = record;
  const text = useTexts(EDITOR_TEXTS);
  const language = useLanguage();
  const access = useAccess('inspection');
  // Read once without subscribing, as only the store's functions are needed and not its data.
  const { duplicate, addLotSample, remove } = useInspection.getState();
  // An empty or null id opens nothing, so the present inspection stays on screen.
  const open = (sel: string | null) => sel && onShow({ sel, tab: 'info' });

  async function addSample() {
    // A record that is in a lot already skips the question, and size is undefined. Otherwise the
    // user is asked for the lot size, with the item's quantity filled in.
    const size = lot
      ? undefined
      : await askText({
          title: text.lot,
          label: text.lotSize,
          defaultValue: item.qty,
          lang: language,
          // Measured after trimming, just as the size is trimmed before it is stored, so spaces at
          // the ends don't count towards the limit.
          validate: (typed) => tooLong(LONGEST.quantity, typed.trim())?.[language],
        });
    // Only null stops here. Undefined must pass, as it is the normal case for a further sample of
    // an existing lot, and so must an empty text.
    if (size !== null) open(addLotSample(id, size?.trim()));
  }
  async function removeIt() {
    const question = { title: text.deleteTitle({ no }), text: text.deleteText, ok: text.delete };
    // The removal waits for the answer, and nothing is removed unless it is a yes.
    if (await confirmRemoval('inspection', question)) remove(id);
  }
  return (
    <div className={styles.acts}>
      <Button
        icon={Layers}
        size={28}
        onClick={addSample}
        {...tooltip(access.reason('add') ?? text.lotTip)}
        {...access.props('add')}
      >
        {lot ? text.addSample : text.lot}
      </Button>
      <Btn
        icon={CopyPlus}
        label={text.duplicate}
        size={28}
        onClick={() => open(duplicate(id))}
        {...access.props('add')}
      />
      <Btn icon={Trash2} label={text.delete} size={28} tone="danger" onClick={removeIt} {...access.props('delete')} />
      <Button kind="primary" icon={FileDown} size={28} onClick={() => saveReport(record)}>
        {text.report}
      </Button>
    </div>
  );
}

/** How many checks are decided. Those that don't apply are not counted. */
function Progress({ ok, nok, open }: InspectionSummary) {
  const text = useTexts(EDITOR_TEXTS);
  // With 6 ok, 2 nok and 4 open this is 12. The bar is then 50% ok and about 17% nok, the rest
  // stays empty, and the words get 8 done of 12.
  const all = ok + nok + open;
  // Without checks the total is 0, and dividing by it would give NaN as a width.
  const share = (count: number) => ({ width: `${all > 0 ? (100 * count) / all : 0}%` });
  return (
    <div className={styles.progress} title={text.progressTip({ ok, nok, open })}>
      <span className={styles.track} aria-hidden>
        <span className={styles.ok} style={share(ok)} />
        <span className={styles.nok} style={share(nok)} />
      </span>
      {text.progress({ done: ok + nok, all })}
      {nok > 0 && <b> · {nok} NOK</b>}
    </div>
  );
}
