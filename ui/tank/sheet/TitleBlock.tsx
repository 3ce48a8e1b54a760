/*
 * Draws the title block of the sheet as a table of names and values. The rows are gathered first,
 * because their number decides the row height and that in turn the font size. Each value is then
 * fitted into its cell, on several lines or smaller if need be, and written beside its name. The
 * texts follow the chosen language.
 */
import { titleBlockDay } from '#model/days.ts';
import { wholeText } from '#model/rounding.ts';
import { joined } from '#model/sheetTable.ts';
import { ruleSetLabel } from '#model/tank/record/ruleSetLabel.ts';
import { TANK_PAPER } from '#model/tank/sheet/sheetLayout.ts';
import type { WeldLogProject } from '#model/weldlog/record/project.ts';
import { useLanguage } from '#ui/text/language.ts';
import { useTexts } from '#ui/text/texts.ts';
import { PAPER_INK } from '../look/paperLook.ts';
import type { DrawingProps } from './ShellDrawing.tsx';
import { TEXTS } from './texts.ts';
import { fitted } from './titleLines.ts';
import { mm, Writing } from './Writing.tsx';

/** Where the values begin, as a share of the width, and the line before them. */
const [VALUES, COLUMN] = [0.2, 0.19];

/** What the sheet shows, of which project, at which scale and when. */
export function TitleBlock({ model, sheet, project }: DrawingProps & { project: WeldLogProject }) {
  const { title, minFont } = sheet;
  const { x, y, w, h } = title;
  // The order matters: the first two rows, project and tank, are written bold.
  const rows = useRows({ model, sheet, project });
  // All rows are equally high: a block of 30 mm with its five rows gives 6 mm each.
  const height = h / rows.length;
  // Rows of 6 mm give 2.52; higher ones stop at 2.6, and minFont is the floor.
  const size = Math.max(minFont, Math.min(2.6, 0.42 * height));
  const rule = { stroke: '#000', strokeWidth: 0.15 };
  return (
    <>
      <rect x={mm(x)} y={mm(y)} width={mm(w)} height={mm(h)} fill="#fff" stroke="#000" strokeWidth={0.4} />
      <path d={`M${mm(x + COLUMN * w)} ${mm(y)}v${mm(h)}`} {...rule} />
      {rows.map(([key, value], at) => {
        const top = y + at * height;
        // The width is what remains right of VALUES, less 2 mm: 142 for a block of 180. If VALUES
        // moves, the 0.8 must follow. A single line sits at 0.62 of the row; several start higher,
        // at 0.42, and step down by 1.15 of the fitted size.
        const { lines, size: fit } = fitted(value, size, { width: 0.8 * w - 2, height, least: minFont });
        return (
          <g key={key}>
            {at > 0 && <path d={`M${mm(x)} ${mm(top)}h${mm(w)}`} {...rule} />}
            <Writing
              {...{ x: x + 1.2, y: top + 0.62 * height, text: key, size: Math.max(minFont, 0.8 * size) }}
              color={PAPER_INK.quiet}
            />
            {lines.map((text, line) => (
              <Writing
                key={text}
                {...{ x: x + VALUES * w, text, size: fit, weight: at < 2 ? 700 : 500 }}
                y={top + (lines.length > 1 ? 0.42 : 0.62) * height + line * 1.15 * fit}
              />
            ))}
          </g>
        );
      })}
      <Writing {...{ x: x + w - 1, y: y + h - 0.8, text: 'Trivane', size: minFont, anchor: 'end' }} color="#888" />
    </>
  );
}

/**
 * Calls hooks, so it must run on every render of the block and never behind a condition.
 */
function useRows({ model, sheet, project }: DrawingProps & { project: WeldLogProject }) {
  const text = useTexts(TEXTS).block;
  const language = useLanguage();
  const { t, layout } = model;
  const { pageW, scaleN, compression } = sheet;
  // An enabled api653 takes precedence over the tank's standard; when it is absent, the standard
  // decides.
  const kind = t.api653?.enabled ? text.api653 : t.standard === 'EN14015' ? text.en14015 : text.other;
  // Told from the page width alone: whatever is not as wide as A2 is called A3.
  const paper = pageW === TANK_PAPER.A2[0] ? 'A2' : 'A3';
  // A missing or empty value is returned as it is, so no name is left standing with nothing after
  // its colon.
  const party = (name: string, value: string | undefined) => value && `${name}: ${value}`;
  return [
    [text.project, joined(' / ', project.mainProject, project.name)],
    [
      text.tank,
      joined(
        ' · ',
        t.tag,
        `Ø ${wholeText(t.diameter, language)} mm`,
        `H ${wholeText(layout.shellHeight, language)} mm`,
        `${t.courses.length} ${text.courses}`,
        text[t.build],
      ),
    ],
    [text.standard, `${ruleSetLabel(t, language)} — ${kind}`],
    [
      text.scale,
      joined(
        ' · ',
        `≈ 1:${wholeText(scaleN, language)}`,
        compression > 1 ? `${text.compressed} ×${compression}` : text.trueAspect,
        `${paper} ${text.landscape}`,
      ),
    ],
    [
      text.date,
      joined(
        ' · ',
        titleBlockDay(language),
        party(text.client, project.client),
        party(text.contractor, project.contractor),
      ),
    ],
  ] as const;
}
