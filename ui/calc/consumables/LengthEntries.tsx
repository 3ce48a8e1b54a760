/*
 * Shows the entries for the weld length and, below them, an extra part that depends on the length
 * mode: the dimensions of the chosen pipe, the seams of a tank to tick, or a button that takes
 * branches from the drawing. What is displayed comes from the finished estimate, while edits go
 * back through change into the state, from which the parent estimates anew. Nothing is kept here
 * between renders.
 */
import { PenLine } from 'lucide-react';
import type { ReactNode } from 'react';
import { type ConsumablesToolState, type Estimate, lengthText } from '#model/calc/consumables/estimate.ts';
import { takeBranches } from '#model/calc/consumables/takeOff.ts';
import type { TankSeams } from '#model/calc/consumables/tankSeams.ts';
import type { PipeDimensions } from '#model/joints/pipeSizes.ts';
import { fx } from '#model/rounding.ts';
import { Button } from '#ui/kit/actions/Button.tsx';
import { Check } from '#ui/kit/entry/Check.tsx';
import type { TakeChange } from '#ui/records/fields/recordField.ts';
import { useLanguage } from '#ui/text/language.ts';
import { useTexts } from '#ui/text/texts.ts';
import { ToolEntries } from '../tool/Tool.tsx';
import { ToolTable } from '../tool/ToolTable.tsx';
import styles from './LengthEntries.module.css';
import { LENGTH_FIELDS } from './lengthFields.ts';
import { TEXTS } from './texts.ts';

interface Entries {
  state: ConsumablesToolState;
  change: TakeChange<ConsumablesToolState>;
}
interface LengthEntriesProps extends Entries {
  now: Estimate;
  /** Above the fields. */
  lead: ReactNode;
  /**
   * Receives the reading function itself, not its result: the parent runs it on the current
   * drawing and state and deals with an empty outcome.
   */
  onTake(from: typeof takeBranches): void;
}

export function LengthEntries({ state, change, now, lead, onTake }: LengthEntriesProps) {
  const text = useTexts(TEXTS);
  const { lenMode } = state;
  // The pipe and tank parts need their dimensions as well as their mode, so they stay away while
  // the estimate has none. The branch button depends on the mode alone, because it is the way to
  // get a length in the first place.
  return (
    <ToolEntries title={text.word.lengths} lead={lead} record={state} fields={LENGTH_FIELDS} onChange={change}>
      {lenMode === 'pipe' && now.pipe && <PipeLine pipe={now.pipe} {...{ state, change }} />}
      {lenMode === 'tank' && now.tank && <SeamChoice tank={now.tank} {...{ state, change }} />}
      {lenMode === 'branch' && (
        <>
          <Button size={28} icon={PenLine} className={styles.take} onClick={() => onTake(takeBranches)}>
            {text.take}
          </Button>
          <p>{text.branchNote}</p>
        </>
      )}
    </ToolEntries>
  );
}

function PipeLine({ pipe, state, change }: Entries & { pipe: PipeDimensions }) {
  const text = useTexts(TEXTS);
  const language = useLanguage();
  // Shown in millimetres whatever unit the entries use. With an OD of 168.3, π·OD is about 528.7
  // and appears without decimals as 529.
  const { od, wall, circumference } = pipe;
  const number = (value: number, digits: number) => fx(value, digits, language);
  // The button writes the wall into the thickness as text, the form in which the entries are held.
  // It also sets areaSrc back to 'calc', since the thickness field is hidden while the section
  // comes from the drawing.
  return (
    <div className={styles.pipe}>
      <span>
        OD {number(od, 1)} mm · {text.wall} {number(wall, 2)} mm · π·OD = {number(circumference, 0)} mm
      </span>
      <Button size={28} onClick={() => change({ t: lengthText(state, wall, 2), areaSrc: 'calc' })}>
        {text.useWall}
      </Button>
    </div>
  );
}

/** Which seams of the tank count. */
function SeamChoice({ tank, state, change }: Entries & { tank: TankSeams }) {
  const text = useTexts(TEXTS);
  const language = useLanguage();
  const { courses, platesPerCourse, seams, count, source } = tank;
  const { tankSel } = state;
  // Builds a new array instead of altering tankSel, which belongs to the state. With ['a', 'b'],
  // ticking c gives ['a', 'b', 'c'] and clearing a gives ['b']; other ids are left alone.
  const choose = (id: string, on: boolean) =>
    change({ tankSel: on ? [...tankSel, id] : tankSel.filter((chosen) => chosen !== id) });
  // The length column multiplies each seam by count, so a seam of 12.5 with a count of 2 reads as
  // 25 m. The closing paragraph stays empty if the source has no note.
  return (
    <>
      <p>
        {courses} {text.courses} · {platesPerCourse} {text.plates} · {text.seams}:
      </p>
      <ToolTable
        label={text.seams}
        rows={seams}
        rowKey={({ id }) => id}
        columns={[
          {
            label: '',
            cell: ({ id, label, joint }) => (
              <Check checked={tankSel.includes(id)} onChange={(on) => choose(id, on)}>
                <span>
                  {label[language]}
                  <small>{joint[language]}</small>
                </span>
              </Check>
            ),
          },
          { label: '', number: true, cell: ({ length }) => `${fx(length * count, 2, language)} m` },
        ]}
      />
      <p>{source.note?.[language]}</p>
    </>
  );
}
