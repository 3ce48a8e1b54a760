import type { PrintedTable } from '#model/inspection/check/standardDef.ts';
import { inLanguage, type Language } from '#model/language.ts';
import { exactText } from '#model/rounding.ts';
import { useLanguage } from '#ui/text/language.ts';
import styles from './FigureBody.module.css';
import { FIGS, TABLES } from './figures.ts';
import { IMAGES } from './images.ts';
import { TEXTS } from './texts.ts';

export function captionOf(id: string, language: Language): string {
  if (FIGS.has(id)) return TEXTS.sketch[language];
  const hasGaps = TABLES.get(id)?.rows.some((cells) => cells.includes('?'));
  return TEXTS.source[language] + (IMAGES[id] ?? id) + (hasGaps ? TEXTS.gaps[language] : '');
}

/** A sketch, or a table of a standard. */
export function FigureBody({ id }: { id: string }) {
  const Sketch = FIGS.get(id);
  const table = TABLES.get(id);
  if (Sketch) return <Sketch />;
  return table && <Table table={table} name={IMAGES[id]} />;
}

type Cell = PrintedTable['rows'][number][number];

/** More columns than fit side by side, even on paper: such a table is turned, so that its heads stand below each other. */
const MANY = 14;

function Table({ table: { heads, rows }, name }: { table: PrintedTable; name: string | undefined }) {
  const language = useLanguage();
  const lines: Cell[][] = [[...heads], ...rows.map((row) => heads.map((_, at) => row[at] ?? null))];
  const isTurned = heads.length > MANY && rows.length < heads.length;
  const [top = [], ...body] = isTurned ? heads.map((_, at) => lines.map((line) => line[at] ?? null)) : lines;
  return (
    <table className={styles.table} aria-label={name}>
      <thead>
        <tr>
          {top.map((cell, at) => (
            // biome-ignore lint/suspicious/noArrayIndexKey: a printed table never changes
            <th key={at} scope="col">
              {cellText(cell, language)}
            </th>
          ))}
        </tr>
      </thead>
      <tbody>
        {body.map(([first = null, ...cells], at) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: as above
          <tr key={at}>
            <th scope="row">{cellText(first, language)}</th>
            {cells.map((cell, at) => (
              // biome-ignore lint/suspicious/noArrayIndexKey: as above
              <td key={at} data-number={typeof cell === 'number' || undefined}>
                {cellText(cell, language)}
              </td>
            ))}
          </tr>
        ))}
      </tbody>
    </table>
  );
}

/** A size such as DN 1200 has no sign between its thousands. */
const cellText = (cell: Cell, language: Language): string =>
  typeof cell === 'number' ? exactText(cell, language) : cell === null ? '' : inLanguage(cell, language);
