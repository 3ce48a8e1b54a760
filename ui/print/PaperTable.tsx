import tones from '#ui/kit/tone.module.css';
import type { Tone } from '#ui/kit/tone.ts';
import styles from './PaperTable.module.css';
import type { PaperRow, PaperTable as Table } from './tablePages.ts';

interface PaperTableProps {
  table: Table;
  rows: readonly PaperRow[];
  /** The ground of a row, by its place in the table. */
  toneOf?(at: number): Tone;
}

/** The part of a long table that stands on one page. */
export const PaperTable = ({ table: { columns, widths, scale, heads }, rows, toneOf }: PaperTableProps) => (
  <table className={styles.table} style={{ fontSize: `${7.5 * scale}pt` }}>
    <colgroup>
      {widths.map((width, at) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: a column is nothing but its place
        <col key={at} style={{ width: `${width}mm` }} />
      ))}
    </colgroup>
    <thead>
      <tr>
        {columns.map(({ head, kind }, at) => (
          <th key={head} data-kind={kind}>
            {heads[at]}
          </th>
        ))}
      </tr>
    </thead>
    <tbody>
      {rows.map(({ at, texts, height }) => {
        const tone = toneOf?.(at);
        return (
          <tr key={at} data-tone={tone} className={tone && tones[tone]} style={{ height: `${height}mm` }}>
            {texts.map((text, column) => (
              // biome-ignore lint/suspicious/noArrayIndexKey: as above
              <td key={column} data-kind={columns[column]?.kind}>
                {text}
              </td>
            ))}
          </tr>
        );
      })}
    </tbody>
  </table>
);
