/*
 * Shows, on the page of a weld, the seam it lies on and the examinations there, and lets users
 * dismiss, restore or delete them. `TankSeamSection` finds the way from the weld to its tank, the
 * tank's model and the seam, and makes `edit`, the one way back into the store. `SeamOfWeld`
 * splits the examinations into planned marks, which can be dismissed but not removed, and stored
 * marks, which can be deleted. Both tables pass a function from tank to tank to `edit`.
 */
import { Trash2 } from 'lucide-react';
import { changed } from '#model/change.ts';
import { exactText, wholeText } from '#model/rounding.ts';
import { SPOT_LABEL } from '#model/tank/marks/markLabels.ts';
import { dismissMark, restoreMark } from '#model/tank/marks/markState.ts';
import { fmtDate, markLine, planLine } from '#model/tank/marks/markText.ts';
import type { PlannedMark } from '#model/tank/marks/plannedMark.ts';
import { removeMark } from '#model/tank/marks/storedMarks.ts';
import { seamOrSegment } from '#model/tank/numbering/segments.ts';
import { marksAt } from '#model/tank/plan/gates.ts';
import { type TankRuleModel, tankRuleModelFor } from '#model/tank/plan/tankRuleModel.ts';
import { plateByKey } from '#model/tank/plates/layoutIndex.ts';
import type { LayoutSeam } from '#model/tank/plates/tankLayout.ts';
import { wholeSeam } from '#model/tank/record/keys.ts';
import type { TankDefinition } from '#model/tank/record/tank.ts';
import type { WeldLogProject } from '#model/weldlog/record/project.ts';
import type { WeldRecord } from '#model/weldlog/record/weld.ts';
import { tankOfWeld, tanksOf } from '#model/weldlog/tankViews.ts';
import { askText } from '#ui/feedback/askQueue.ts';
import { Btn } from '#ui/kit/actions/Btn.tsx';
import { Button } from '#ui/kit/actions/Button.tsx';
import { FormTable } from '#ui/kit/forms/FormTable.tsx';
import { allows } from '#ui/records/access/rights.ts';
import { RecordSection } from '#ui/records/page/RecordSection.tsx';
import { useWeldLog } from '#ui/records/weldLogStore.ts';
import { useLanguage } from '#ui/text/language.ts';
import { useTexts } from '#ui/text/texts.ts';
import { type MarkOnSeam, marksOnSeam } from './marksOnSeam.ts';
import styles from './TankSeamSection.module.css';
import { TEXTS } from './texts.ts';

/** Whether the tank is another one now. */
type EditTank = (edit: (tank: TankDefinition) => TankDefinition) => boolean;

/** On which seam of its tank a weld lies, and which examinations that seam needs. */
export function TankSeamSection({ project, weld }: { project: WeldLogProject; weld: WeldRecord }) {
  const text = useTexts(TEXTS).section;
  // A project without tanks gets no section at all. One with tanks whose weld lies on no known
  // seam gets the section with a note instead.
  if (tanksOf(project).length === 0) return null;
  const tank = tankOfWeld(project, weld);
  const model = tank && tankRuleModelFor(project, tank);
  // Each step needs the one before: no tank means no model, and no model means no seam. The check
  // on `seam` below therefore settles all three, and `tank` and `model` can be used after it.
  const seam = model && seamOrSegment(model.layout, model.links.seamOfWeld.get(weld.id) ?? '');
  if (!seam) return <RecordSection title={text.title} note={text.unplaced} />;
  // The store is asked when a button is pressed, not when the section is drawn. The change works
  // on the tank that the store hands over, so an edit doesn't write back the tank of an older
  // render.
  const edit: EditTank = (change) =>
    useWeldLog.getState().changeTank(project.id, tank.id, (view) => changed(view, { tank: change(view.tank) }));
  return <SeamOfWeld {...{ model, seam, weld, edit }} />;
}

/**
 * Everything here is already found: the section above doesn't render this part without a seam.
 */
interface SeamOfWeldProps {
  model: TankRuleModel;
  seam: LayoutSeam;
  weld: WeldRecord;
  edit: EditTank;
}

function SeamOfWeld({ model, seam, weld, edit }: SeamOfWeldProps) {
  const text = useTexts(TEXTS).section;
  const { active, plan } = model;
  // Planned and stored marks are both looked up by the key the weld is linked to, which may be
  // that of a segment.
  const planned = marksAt(plan, seam.key);
  const stored = marksOnSeam(model, seam.key);
  // Unlike the marks, activity is asked of the whole seam, so a segment is active together with
  // its seam.
  const isActive = active.has(wholeSeam(seam.key));
  return (
    <RecordSection title={text.title} note={<SeamLine {...{ model, seam, weld }} />}>
      {!isActive && <p className={styles.note}>{text.notActive}</p>}
      {planned.length > 0 && <PlannedMarks marks={planned} edit={edit} />}
      {stored.length > 0 && <StoredMarks marks={stored} edit={edit} />}
    </RecordSection>
  );
}

/** So many are named. */
const PLATES = 4;

/**
 * The note under the title. The number of the weld is told only if it differs from the code of the
 * seam, and the plates only if there are one to four.
 */
function SeamLine({ model, seam, weld: { weldNo } }: Omit<SeamOfWeldProps, 'edit'>) {
  const text = useTexts(TEXTS).section;
  const language = useLanguage();
  const { code, thickness, length } = seam;
  // Keys without a plate in the layout drop out here, before the limit is applied.
  const plates = seam.plates.flatMap((key) => plateByKey(model.layout).get(key) ?? []);
  // A plate P1 with heat 123 becomes "P1 (heat 123)"; without a heat only its code is left.
  const named = plates.map((plate) => `${plate.code}${plate.heatNo ? ` (heat ${plate.heatNo})` : ''}`);
  return (
    <>
      {text.seam} <b>{code}</b> {code !== weldNo && `${text.weldNo({ weldNo })} `}· t={exactText(thickness, language)}{' '}
      mm · {wholeText(length, language)} mm
      {plates.length > 0 && plates.length <= PLATES && ` · ${named.join(' + ')}`}
    </>
  );
}

/** In px. */
const [TEXT, BUTTON] = [640, 100];

/** What the rules and the users ask for. None of them is deleted: one that is not needed says why. */
function PlannedMarks({ marks, edit }: { marks: readonly PlannedMark[]; edit: EditTank }) {
  const text = useTexts(TEXTS).section;
  const language = useLanguage();

  async function dismiss(key: string) {
    // The right is checked before the question, so nobody types a reason that could not be used.
    if (!allows('tank', 'edit')) return;
    // A question that is closed without an answer gives nothing, and one of blanks alone is
    // trimmed to nothing. In both cases the mark stays as it was.
    const reason = (await askText({ ...text.ask, lang: language, required: true }))?.trim();
    // Called only after the wait. As `edit` asks the store anew, changes made while the question
    // was open are not overwritten by an old tank.
    if (reason) edit((tank) => dismissMark(tank, key, reason));
  }
  return (
    <FormTable
      light
      maxHeight={360} // a long seam has dozens
      label={text.planned}
      rows={marks}
      rowKey={({ key }) => key}
      columns={[
        { key: 'mark', label: text.planned, width: TEXT, cell: (mark) => <PlannedText mark={mark} /> },
        {
          key: 'act',
          label: '',
          width: BUTTON,
          // The one button turns with the status: a dismissed mark can be restored at once, any
          // other can be dismissed after a reason is given. The status itself is in the button's
          // title.
          cell: ({ key, status }) => (
            <div className={styles.act}>
              {status === 'dismissed' ? (
                <Button size={24} onClick={() => edit((tank) => restoreMark(tank, key))}>
                  {text.restore}
                </Button>
              ) : (
                <Button size={24} title={SPOT_LABEL[status][language]} onClick={() => void dismiss(key)}>
                  {text.dismiss}
                </Button>
              )}
            </div>
          ),
        },
      ]}
    />
  );
}

/**
 * A dismissed mark stays in the table, struck through, with the reason, the user and the date
 * behind it.
 */
function PlannedText({ mark }: { mark: PlannedMark }) {
  const text = useTexts(TEXTS).section;
  const language = useLanguage();
  const line = planLine(mark, language);
  if (mark.status !== 'dismissed') return <div className={styles.text}>{line}</div>;
  // The details may be missing as a whole or in part; what is empty is left out of the joined
  // text.
  const { reason, by, at } = mark.dismissInfo ?? {};
  return (
    <div className={styles.text}>
      <s>{line}</s>
      <span>{text.dismissed({ why: [reason, by, fmtDate(at, language)].filter(Boolean).join(' · ') })}</span>
    </div>
  );
}

/** What users, requests and imports have put on the seam. */
function StoredMarks({ marks, edit }: { marks: readonly MarkOnSeam[]; edit: EditTank }) {
  const text = useTexts(TEXTS).section;
  const language = useLanguage();
  // A mark is named by `under` together with its own key. Deleting needs the same pair, so both
  // must stay in the row and in its key.
  return (
    <FormTable
      light
      label={text.stored}
      rows={marks}
      rowKey={({ under, mark }) => `${under} ${mark.key}`}
      columns={[
        {
          key: 'mark',
          label: text.stored,
          width: TEXT,
          // These are worded by `markLine`, the planned ones by `planLine`.
          cell: ({ mark }) => <div className={styles.text}>{markLine(mark, language)}</div>,
        },
      ]}
      tools={({ under, mark }) => (
        <Btn
          icon={Trash2}
          size={24}
          label={text.delete}
          onClick={() => edit((tank) => removeMark(tank, under, mark.key))}
        />
      )}
    />
  );
}
