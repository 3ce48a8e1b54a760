/*
 * Lists the standards of the registry as tiles, in one section for ASME and one for EN, with a
 * note above when some are pending. It takes no props and changes nothing: all it shows comes from
 * the registry, the texts and the language.
 */
import type { StandardDef } from '#model/inspection/check/standardDef.ts';
import { FAMILY_LABEL } from '#model/inspection/families.ts';
import { codeOf, PENDING_STANDARDS, standardsFor } from '#model/inspection/registry.ts';
import { Note } from '#ui/kit/states/Note.tsx';
import { useLanguage } from '#ui/text/language.ts';
import { useTexts } from '#ui/text/texts.ts';
import { EditionNote } from './checks/EditionNote.tsx';
import styles from './StandardsView.module.css';
import { STANDARD_TEXTS } from './texts.ts';
import { StatusBadge } from './verdict/StatusBadge.tsx';

/** What the program can judge by. */
export function StandardsView() {
  const text = useTexts(STANDARD_TEXTS);
  // The registry keeps the pending ones in a list of their own. With none of them the note is left
  // out.
  const count = PENDING_STANDARDS.length;
  return (
    // biome-ignore lint/a11y/noNoninteractiveTabindex: the keyboard scrolls it
    <div tabIndex={0} className={styles.view}>
      {count > 0 && <Note tone="wait">{text.pending({ count })}</Note>}
      {(['ASME', 'EN'] as const).map((regime) => (
        <section key={regime} aria-label={text[regime]}>
          <h3 className={styles.title}>{text[regime]}</h3>
          <ul className={styles.tiles}>
            {standardsFor('all', regime).map((standard) => (
              <Tile key={standard.id} {...standard} />
            ))}
          </ul>
        </section>
      ))}
    </div>
  );
}

/**
 * Gets a whole standard spread into its props, so a tile needs nothing but the definition.
 */
function Tile({ id, title, edition, status, families, checks }: StandardDef) {
  const text = useTexts(STANDARD_TEXTS);
  const language = useLanguage();
  // A check counts as automatic when it has an `evaluate`. Of 8 checks with 5 such, the tile tells
  // 8 and adds the text for 5; with none the addition is left out.
  const automatic = checks.filter(({ evaluate }) => evaluate).length;
  // An edition of '—' turns into `false`, and the filter further down removes it together with its
  // dot.
  const facts = [
    families.map((family) => FAMILY_LABEL[family][language]).join(', '),
    edition !== '—' && edition,
    text.checks({ count: checks.length }) + (automatic > 0 ? text.automatic({ count: automatic }) : ''),
  ];
  return (
    <li className={styles.tile}>
      <header>
        <b>{codeOf(id, language)}</b>
        <StatusBadge status={status} />
      </header>
      <p>{title[language]}</p>
      <EditionNote standardId={id} compact />
      <small>{facts.filter(Boolean).join(' · ')}</small>
    </li>
  );
}
