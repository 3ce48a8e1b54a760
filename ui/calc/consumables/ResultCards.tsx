/*
 * Turns a finished estimate into tiles of figures, followed by the formulas and sources behind
 * them. The outer component decides whether there is enough to show and otherwise asks for the
 * missing entries; the inner one formats the figures and chooses which tiles apply. No quantity of
 * material is worked out here: apart from turning the efficiency into a percentage, the numbers
 * are those of the estimate, rounded for display.
 */
import type { ConsumablesCost, ConsumablesResult } from '#model/calc/consumables/consumables.ts';
import type { ConsumablesToolState, Estimate } from '#model/calc/consumables/estimate.ts';
import { processDef } from '#model/calc/consumables/fillerProcesses.ts';
import type { SectionAreaResult } from '#model/calc/consumables/sectionArea.ts';
import { CONSUMABLE_SOURCES, FORMULAS } from '#model/calc/consumables/sources.ts';
import { PIPE_SOURCE } from '#model/joints/pipeSizes.ts';
import { fx } from '#model/rounding.ts';
import { n } from '#model/typedNumber.ts';
import { Note } from '#ui/kit/states/Note.tsx';
import { type Stat, StatTiles } from '#ui/kit/states/StatTiles.tsx';
import { useLanguage } from '#ui/text/language.ts';
import { useTexts } from '#ui/text/texts.ts';
import { HowTo } from '../tool/HowTo.tsx';
import { ToolResult } from '../tool/Tool.tsx';
import { TEXTS } from './texts.ts';

interface ResultCardsProps {
  state: ConsumablesToolState;
  now: Estimate;
}

export function ResultCards({ state, now }: ResultCardsProps) {
  const text = useTexts(TEXTS);
  const { section, tank, result } = now;
  // Both section and result must be present, as the cards take neither as null. The explanation
  // below is outside that test, so formulas and sources can be read before the entries are
  // complete; the section's own formula leads the list once there is one, and pipe or tank sources
  // join when they apply.
  return (
    <ToolResult title={text.results}>
      {section && result ? (
        <Cards state={state} section={section} length={now.length} result={result} />
      ) : (
        <Note tone="wait">{text.missing}</Note>
      )}
      <HowTo
        formulas={[...(section ? [section.formula] : []), ...FORMULAS]}
        sources={[
          ...CONSUMABLE_SOURCES,
          ...(state.lenMode === 'pipe' ? [PIPE_SOURCE] : []),
          ...(tank ? [tank.source] : []),
        ]}
      />
    </ToolResult>
  );
}

interface CardsProps {
  state: ConsumablesToolState;
  section: SectionAreaResult;
  /**
   * Comes from the estimate itself, as the result is passed separately.
   */
  length: number;
  result: ConsumablesResult;
}

function Cards({ state, section, length, result }: CardsProps) {
  const text = useTexts(TEXTS);
  const language = useLanguage();
  const { word } = text;
  const number = (value: number, digits: number) => fx(value, digits, language);
  const { electrodes, electrodeMassG, packs, packKg, gasM3, flux, cost } = result;
  const packed = `${number(packs, 0)} × ${number(packKg, 0)} kg`;
  // Names the shares that make up the cost and drops those that are exactly zero. With filler 120,
  // gas 0, flux 0 and labor 300, two entries remain, and the tile joins them with a dot.
  const parts = (of: ConsumablesCost) =>
    (['filler', 'gas', 'flux', 'labor'] as const)
      .filter((part) => of[part] !== 0)
      .map((part) => `${text.part[part]} ${number(of[part], 0)}`);

  // A tile that does not apply is left in its place as false, which keeps the order readable in
  // one list. Electrodes being null means the filler is not counted in pieces, so the packs become
  // the main figure; otherwise the packs move to the small line under the piece count. Gas appears
  // if the process has a flow or the user typed one above zero, and cost appears unless it is
  // null. An efficiency of 0.6 is shown as 60 %.
  const stats: (Stat | false)[] = [
    {
      label: word.section,
      value: number(section.total, 1),
      unit: 'mm²',
      sub: `${text.groove} ${number(section.groove, 1)} + ${text.reinforcement} ${number(section.reinforcement, 1)}`,
    },
    { label: word.length, value: number(length, 2), unit: 'm' },
    { label: text.perMetre, value: number(result.kgPerM, 3), unit: 'kg/m' },
    { label: word.deposit, value: number(result.deposit, 2), unit: 'kg' },
    {
      label: word.filler,
      value: number(result.filler, 2),
      unit: 'kg',
      sub: `η = ${number(result.efficiency * 100, 0)} %`,
      tone: 'main',
    },
    electrodes === null
      ? { label: word.packs, value: number(packs, 0), unit: `× ${number(packKg, 0)} kg`, tone: 'main' }
      : {
          label: word.electrodes,
          value: number(electrodes, 0),
          unit: text.pieces,
          sub: `${number(electrodeMassG ?? 0, 0)} g/${text.pieces} · ${packed}`,
          tone: 'main',
        },
    (processDef(state.proc).gasFlow > 0 || n(state.gas) > 0) && {
      label: word.gas,
      value: number(gasM3, 2),
      unit: 'm³',
      sub: `${number(result.cylinders, 0)} ${text.cylinders}`,
    },
    flux > 0 && { label: word.flux, value: number(flux, 1), unit: 'kg' },
    { label: word.arcTime, value: number(result.arcHours, 2), unit: word.hours },
    { label: word.manHours, value: number(result.manHours, 1), unit: word.hours },
    cost !== null && {
      label: word.cost,
      value: number(cost.total, 0),
      unit: state.currency,
      sub: parts(cost).join(' · '),
    },
  ];
  // Comparing with false removes the gaps and also narrows the type to Stat, which filter(Boolean)
  // would not do.
  return <StatTiles stats={stats.filter((stat) => stat !== false)} />;
}
