/*
 * Draws a warning about the stamps the caller found missing, with a radio group that says what
 * becomes of them. It keeps no state: the list and the choice come in as props, and clicks go back
 * through onChoice and onImport. The choice also decides what else is drawn: a button for
 * 'import', or the full list of stamps for 'create'.
 */
import { TriangleAlert, Upload } from 'lucide-react';
import type { WelderStampUse } from '#model/import/weldlog/welderStamps.ts';
import { Button } from '#ui/kit/actions/Button.tsx';
import { tooltip } from '#ui/kit/actions/Tooltip.tsx';
import { Radio } from '#ui/kit/entry/Radio.tsx';
import { useTexts } from '#ui/text/texts.ts';
import { rowsText } from './steps/shownText.ts';
import { SCREEN_TEXTS } from './texts.ts';
import styles from './UnknownWelders.module.css';

/**
 * Both the type and the radio options come from this list. Each value is also a key of the texts,
 * and so is the value with More added, so a new choice needs two texts.
 */
const CHOICES = ['import', 'create', 'leave'] as const;
export type WelderChoice = (typeof CHOICES)[number];

/**
 * At most 12 stamps are drawn one by one and the rest as a number: 15 missing ones give 12 and
 * (+3). The 20 goes to rowsText with the rows of a single stamp.
 */
const [SHOW_STAMPS, NAMED] = [12, 20];

interface UnknownWeldersProps {
  missing: readonly WelderStampUse[];
  choice: WelderChoice;
  onChoice(choice: WelderChoice): void;
  onImport(): void;
}

/** Stamps of the table that neither the register nor the project knows, and what becomes of them. */
export function UnknownWelders({ missing, choice, onChoice, onImport }: UnknownWeldersProps) {
  const text = useTexts(SCREEN_TEXTS).unknown;
  return (
    <section className={styles.panel} aria-label={text.title({ count: missing.length })}>
      <div className={styles.stamps}>
        <TriangleAlert size={16} strokeWidth={1.75} aria-hidden />
        <p>
          <b>{text.title({ count: missing.length })}</b>
          {missing.slice(0, SHOW_STAMPS).map(({ stamp, rows }) => (
            <span key={stamp} {...tooltip(text.rows({ count: rows.length, rows: rowsText(rows, NAMED) }))}>
              {stamp} ×{rows.length}
            </span>
          ))}
          {missing.length > SHOW_STAMPS && <span>(+{missing.length - SHOW_STAMPS})</span>}
        </p>
        {choice === 'create' && <b>{text.fresh({ count: missing.length })}</b>}
        {choice === 'import' && (
          <Button size={28} icon={Upload} onClick={onImport}>
            {text.open}
          </Button>
        )}
      </div>
      <Radio
        aria-label={text.title({ count: missing.length })}
        className={styles.choices}
        value={choice}
        options={CHOICES.map((value) => ({ value, label: text[value], hint: text[`${value}More`] }))}
        onChange={onChoice}
      />
      {choice === 'create' && (
        <p className={styles.all}>
          {text.toCreate} {missing.map(({ stamp }) => stamp).join(', ')}
        </p>
      )}
    </section>
  );
}
