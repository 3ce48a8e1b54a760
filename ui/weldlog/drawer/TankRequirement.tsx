import type { Bilingual } from '#model/language.ts';
import type { WeldLogProject } from '#model/weldlog/record/project.ts';
import type { WeldRecord } from '#model/weldlog/record/weld.ts';
import type { DerivedRequirement } from '#model/weldlog/status/tankGates.ts';
import { tankOfWeld } from '#model/weldlog/tankViews.ts';
import { Button } from '#ui/kit/actions/Button.tsx';
import { Disclosure } from '#ui/kit/surfaces/Disclosure.tsx';
import { RecordSection } from '#ui/records/page/RecordSection.tsx';
import { useWeldLog } from '#ui/records/weldLogStore.ts';
import { requestTankFocus } from '#ui/tank/look/tankFocus.ts';
import { useLanguage } from '#ui/text/language.ts';
import { useTexts } from '#ui/text/texts.ts';
import styles from './TankRequirement.module.css';
import { TEXTS } from './texts.ts';

const label = (tr: string, en = tr): Bilingual => ({ tr, en });

/** Stored values for which the rules of the tank now stand, with what they are called. */
const REPLACED = {
  ndtRequired: label('NDT yöntemi', 'NDT method'),
  ndtPercent: label('NDT %'),
  qcSign: label('QC'),
  tpiSign: label('TPI'),
  clientSign: label('Müşteri', 'Client'),
} as const satisfies Partial<Record<keyof WeldRecord, Bilingual>>;

export const isReplaced = (field: string): boolean => Object.hasOwn(REPLACED, field);

interface TankRequirementProps {
  project: WeldLogProject;
  weld: WeldRecord;
  requirement: DerivedRequirement;
  onClose(): void;
}

/** How the weld is to be examined by the rules of its tank. */
export function TankRequirement({ project, weld, requirement, onClose }: TankRequirementProps) {
  const text = useTexts(TEXTS).requirement;
  const language = useLanguage();
  const { text: asked, percent, seam } = requirement;
  const kept = (Object.keys(REPLACED) as (keyof typeof REPLACED)[])
    .map((field) => [REPLACED[field][language], [weld[field] ?? ''].flat().join('+')])
    .filter(([, value]) => value !== '');
  function show() {
    const { setActiveTank, setView } = useWeldLog.getState();
    const tank = tankOfWeld(project, weld);
    // Seams of several tanks bear the same keys.
    if (tank && tank.id !== project.tank?.id) setActiveTank(project.id, tank.id);
    setView('map');
    requestTankFocus(seam);
    onClose();
  }
  return (
    <RecordSection
      title={text.title}
      note={text.note}
      tools={
        <Button size={24} onClick={show}>
          {text.show}
        </Button>
      }
    >
      <p className={styles.text}>
        <b>{asked[language]}</b>
        {percent !== null && (
          <>
            {' · '}
            <span className={styles.coverage}>{text.coverage({ percent })}</span>
          </>
        )}
      </p>
      {kept.length > 0 && (
        <Disclosure quiet title={text.legacy({ count: kept.length })}>
          <p className={styles.text}>{kept.map((pair) => pair.join(': ')).join(' · ')}</p>
        </Disclosure>
      )}
    </RecordSection>
  );
}
