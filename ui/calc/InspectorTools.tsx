/*
 * Puts the field calculators behind an inner strip of tabs and offers the whole as one tab for a
 * tools page. A table ties each id to a bilingual label and a component; the strip is built from
 * that table, and the chosen id is persisted and looked up in it again to decide what to render.
 * Adding a calculator therefore takes one more row and no change to the component.
 */
import { Wrench } from 'lucide-react';
import type { ComponentType } from 'react';
import type { Bilingual } from '#model/language.ts';
import { Tabs } from '#ui/kit/surfaces/Tabs.tsx';
import type { ToolTab } from '#ui/page/toolTab.ts';
import { usePersist } from '#ui/page/usePersist.ts';
import { useLanguage } from '#ui/text/language.ts';
import { HardnessTool } from './convert/HardnessTool.tsx';
import { UnitsTool } from './convert/UnitsTool.tsx';
import { AcceptanceTool } from './examination/AcceptanceTool.tsx';
import { Iso5817Tool } from './examination/Iso5817Tool.tsx';
import { SamplingTool } from './examination/SamplingTool.tsx';
import { HeatTool } from './heat/HeatTool.tsx';
import styles from './InspectorTools.module.css';
import { PipeTool } from './pipe/PipeTool.tsx';
import { PressureTool } from './pipe/PressureTool.tsx';
import { CarbonTool } from './steel/CarbonTool.tsx';
import { PreheatTool } from './steel/PreheatTool.tsx';

/**
 * The id serves as tab value and as stored choice, so it must be unique, and renaming one makes a
 * stored choice of the old name fall back to the first tool.
 */
interface FieldTool {
  id: string;
  label: Bilingual;
  Component: ComponentType;
}

/** In the order of the strip. */
// biome-ignore format: a table is read by columns
const SUB: readonly [FieldTool, ...FieldTool[]] = [
  { id: 'heat',       label: { tr: 'Isı girdisi',                 en: 'Heat input' },            Component: HeatTool },
  { id: 'preheat',    label: { tr: 'Ön tav',                      en: 'Preheat' },               Component: PreheatTool },
  { id: 'carbon',     label: { tr: 'Karbon eşdeğeri',             en: 'Carbon equivalent' },     Component: CarbonTool },
  { id: 'hardness',   label: { tr: 'Sertlik dönüştürme',          en: 'Hardness conversion' },   Component: HardnessTool },
  { id: 'units',      label: { tr: 'Birim dönüştürücü',           en: 'Unit converter' },        Component: UnitsTool },
  { id: 'pipe',       label: { tr: 'Boru tablosu',                en: 'Pipe schedule' },         Component: PipeTool },
  { id: 'pressure',   label: { tr: 'Test basıncı',                en: 'Test pressure' },         Component: PressureTool },
  { id: 'iso5817',    label: { tr: 'ISO 5817 hızlı bakış',        en: 'ISO 5817 quick look' },   Component: Iso5817Tool },
  { id: 'acceptance', label: { tr: 'Kabul kriterleri — ASME/API', en: 'Acceptance — ASME/API' }, Component: AcceptanceTool },
  { id: 'sampling',   label: { tr: 'NDT örnekleme',               en: 'NDT sampling' },          Component: SamplingTool },
];

function InspectorTools() {
  const language = useLanguage();
  // Holds the id alone, not the row, since a component cannot be stored.
  const [{ sub }, change] = usePersist('vnl.tools.inspector', { sub: 'heat' });
  // An id that no row has leads to the first row. The tuple type of SUB promises at least one row,
  // which lets SUB[0] count as defined. Since the component type changes with the tab, React
  // unmounts the former tool, and whatever it held in plain component state is gone.
  const tool = SUB.find(({ id }) => id === sub) ?? SUB[0];
  return (
    <Tabs
      inner
      wraps
      className={styles.tools}
      value={tool.id}
      tabs={SUB.map(({ id, label }) => ({ value: id, label: label[language] }))}
      onChange={(id) => change({ sub: id })}
    >
      <tool.Component />
    </Tabs>
  );
}

export const inspectorTab: ToolTab = {
  id: 'inspector',
  label: { tr: 'Saha araçları', en: 'Field tools' },
  Icon: Wrench,
  Component: InspectorTools,
};
