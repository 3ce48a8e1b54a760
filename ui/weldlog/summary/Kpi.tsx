import { joined } from '#model/sheetTable.ts';
import type { DayFigures } from '#model/weldlog/daySummary/dayFigures.ts';
import { rateTone } from '#model/weldlog/daySummary/summarySheet.ts';
import { fmtPct, isBelow } from '#model/weldlog/rates.ts';
import { KPI_KEYS, type KpiKey, type SummaryPrefs } from '#model/weldlog/record/summaryPrefs.ts';
import tones from '#ui/kit/tone.module.css';
import { useLanguage } from '#ui/text/language.ts';
import { useTexts } from '#ui/text/texts.ts';
import styles from './Kpi.module.css';
import { KPI_LABEL, TEXTS, TONE_TAG, TOO_LOW } from './texts.ts';

interface KpiProps {
  label: string;
  value: string;
  /** What the value rests on. */
  sub: string;
  /** None: there is nothing to judge. */
  tone: keyof typeof TONE_TAG | undefined;
  /** The tag of a bad figure: too high, unless it says otherwise. */
  bad?: (typeof TONE_TAG)['bad'];
}

/** One figure of the day, and how good it is. */
export function Kpi({ label, value, sub, tone, bad = TONE_TAG.bad }: KpiProps) {
  const language = useLanguage();
  const tag = tone && { ...TONE_TAG, bad }[tone];
  return (
    <div data-tone={tone} className={tone ? `${styles.card} ${tones[tone]}` : styles.card}>
      <dt>{label}</dt>
      <dd className={styles.value}>{value}</dd>
      <dd className={styles.sub}>
        {sub} {tag && <b>{`${tag.mark} ${tag[language]}`}</b>}
      </dd>
    </div>
  );
}

/** The cards that the project wants to see. */
export function KpiCards({ figures, prefs }: { figures: DayFigures; prefs: SummaryPrefs }) {
  const text = useTexts(TEXTS).cards;
  const language = useLanguage();
  const shown = KPI_KEYS.filter((key) => prefs.kpis[key]);
  if (shown.length === 0) return null;

  const pct = (rate: number | null) => fmtPct(rate, language);
  const repairTone = (rate: number | null) => rateTone(rate, prefs.repairGreen, prefs.repairYellow, true);
  const di = (rate: number | null) => prefs.showDi && `DI ${pct(rate)}`;
  const { shootRate, dayRepairRate, projRepairRate, ndtActual, ndtTarget, openItems, carryOvers } = figures;
  const pending = figures.pendingRepairs.length;
  const isBehind = ndtTarget !== null && isBelow(ndtActual, ndtTarget);
  const cards: Record<KpiKey, Omit<KpiProps, 'label'>> = {
    shootRate: {
      value: pct(shootRate),
      sub: joined(
        ' · ',
        `${figures.done} / ${figures.requested}`,
        figures.carried > 0 && text.carried({ count: figures.carried }),
      ),
      tone: rateTone(shootRate, prefs.shootGreen, prefs.shootYellow, false),
      bad: TOO_LOW,
    },
    dayRepair: {
      value: pct(dayRepairRate),
      sub: joined(' · ', `${figures.repair} / ${figures.resulted}`, di(figures.dayRepairRateDi)),
      tone: repairTone(dayRepairRate),
    },
    projectRepair: {
      value: pct(projRepairRate),
      sub: joined(' · ', `${figures.projRejected} / ${figures.projExamined}`, di(figures.projRepairRateDi)),
      tone: repairTone(projRepairRate),
    },
    ndtProgress: {
      value: pct(ndtActual),
      sub: `${figures.buttExamined} / ${figures.buttWelds} · ${text.target({ rate: pct(ndtTarget) })}`,
      tone: ndtActual === null ? undefined : isBehind ? 'wait' : 'ok',
    },
    pendingRepairs: { value: `${pending}`, sub: text.welds, tone: pending > 0 ? 'bad' : 'ok' },
    openRequests: {
      value: `${openItems} / ${carryOvers}`,
      sub: text.awaiting,
      tone: openItems > 0 || carryOvers > 0 ? 'wait' : 'ok',
    },
  };
  return (
    <dl className={styles.cards}>
      {shown.map((key) => (
        <Kpi key={key} label={KPI_LABEL[key][language]} {...cards[key]} />
      ))}
    </dl>
  );
}
