import { clsx } from 'clsx';
import { CalendarClock } from 'lucide-react';
import { ALERT_ORDER, type AlertKind, type WelderAlert } from '#model/qualification/register/welderAlerts.ts';
import tones from '#ui/kit/tone.module.css';
import { type Tone, toneIcon } from '#ui/kit/tone.ts';
import { AlertToggle, severityCounts } from '#ui/records/page/AlertToggle.tsx';
import { useLanguage } from '#ui/text/language.ts';
import { useTexts } from '#ui/text/texts.ts';
import { TEXTS } from './texts.ts';
import styles from './WelderAlerts.module.css';

const SEVERITY: Readonly<Record<AlertKind, 'error' | 'warn' | 'info'>> = {
  expired: 'error',
  confirmationOverdue: 'error',
  confirmationDue: 'warn',
  renewalDue: 'warn',
  examSoon: 'info',
  examAwaiting: 'warn',
};
const TONE: Readonly<Record<(typeof SEVERITY)[AlertKind], Tone>> = { error: 'bad', warn: 'wait', info: 'info' };
/** So many alerts of a kind are told in words. */
const TOLD = 6;

interface WelderAlertsProps {
  alerts: readonly WelderAlert[];
  /** Whether the register has been read. */
  loaded: boolean;
  /** The kind by which the list is filtered. */
  filter: AlertKind | undefined;
  onFilter(kind: AlertKind | undefined): void;
  onPick(welder: string): void;
}

/** What needs attention in the register, a line for each kind. */
export function WelderAlerts({ alerts, loaded, filter, onFilter, onPick }: WelderAlertsProps) {
  const text = useTexts(TEXTS).alerts;
  const language = useLanguage();
  const groups = ALERT_ORDER.map((kind) => ({
    kind,
    severity: SEVERITY[kind],
    alerts: alerts.filter((alert) => alert.kind === kind),
  })).filter((group) => group.alerts.length > 0);
  if (loaded && groups.length === 0) return null;
  return (
    <AlertToggle storeKey="vnl.welders.alertsHidden" known={loaded} counts={severityCounts(groups)}>
      {groups.map(({ kind, severity, alerts }) => {
        const Icon = kind.startsWith('exam') ? CalendarClock : toneIcon[TONE[severity]];
        const isOn = filter === kind;
        return (
          <div key={kind} className={clsx(styles.group, tones[TONE[severity]])} data-on={isOn || undefined}>
            <button
              type="button"
              className={styles.kind}
              aria-pressed={isOn}
              title={isOn ? text.filtered : text.filter}
              onClick={() => onFilter(isOn ? undefined : kind)}
            >
              <Icon size={14} strokeWidth={1.75} aria-hidden />
              {text[kind]} ({alerts.length})
            </button>
            <span className={styles.alerts}>
              {alerts.slice(0, TOLD).map((alert) => {
                const told = alert.text()[language];
                return (
                  <button
                    key={alert.qualificationId ?? alert.examId}
                    type="button"
                    className={styles.alert}
                    title={told}
                    onClick={() => onPick(alert.welderId)}
                  >
                    {told}
                  </button>
                );
              })}
              {alerts.length > TOLD && <span>+{alerts.length - TOLD}</span>}
            </span>
            <button
              type="button"
              tabIndex={-1}
              className={styles.filter}
              onClick={() => onFilter(isOn ? undefined : kind)}
            >
              {isOn ? text.filtered : text.filter}
            </button>
          </div>
        );
      })}
    </AlertToggle>
  );
}
