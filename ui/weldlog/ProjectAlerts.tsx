import type { WeldLogAlert } from '#model/weldlog/alerts/alert.ts';
import { Alert } from '#ui/kit/states/Alert.tsx';
import { AlertToggle, severityCounts } from '#ui/records/page/AlertToggle.tsx';
import { useLanguage } from '#ui/text/language.ts';
import { citeRef } from './weld/CiteLine.tsx';

const TONE = { error: 'bad', warn: 'wait', info: 'info' } as const;

interface ProjectAlertsProps {
  /** Undefined until the welds have been judged. */
  alerts: readonly WeldLogAlert[] | undefined;
  onPick(alert: WeldLogAlert): void;
}

/** What calls for attention in the project. A press shows what an alert is about. */
export function ProjectAlerts({ alerts: found, onPick }: ProjectAlertsProps) {
  const language = useLanguage();
  const alerts = found ?? [];
  return (
    <AlertToggle storeKey="vnl.weldlog.alertsHidden" known={found !== undefined} counts={severityCounts(alerts)}>
      {alerts.map((alert, place) => {
        const { severity, text, cite } = alert;
        return (
          <Alert
            // biome-ignore lint/suspicious/noArrayIndexKey: an alert is nothing but what it says in its place
            key={place}
            tone={TONE[severity]}
            detail={cite && citeRef(cite, language)}
            title={cite && `${citeRef(cite, language)} — ${cite.text[language]}`}
            onClick={() => onPick(alert)}
          >
            {text[language]}
          </Alert>
        );
      })}
    </AlertToggle>
  );
}
