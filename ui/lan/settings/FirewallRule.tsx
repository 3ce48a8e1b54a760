/*
 * Tells that the firewall rule is missing or doesn't hold in some networks, and offers to add it
 * or to check again. The answer to adding is kept here and shown below the buttons, with commands
 * to run by hand if it failed and brought some. Checking keeps nothing here: both notes follow the
 * props.
 */
import { useState } from 'react';
import { api } from '#bridge/api.ts';
import type { FirewallAnswer } from '#bridge/lan.ts';
import { errText } from '#model/errText.ts';
import { JobButton } from '#ui/kit/actions/JobButton.tsx';
import { Note } from '#ui/kit/states/Note.tsx';
import { useTexts } from '#ui/text/texts.ts';
import { lanText } from '../state/lanErrText.ts';
import page from '../state/page.module.css';
import styles from './FirewallRule.module.css';
import { FIREWALL_TEXTS } from './texts.ts';

/**
 * The two are independent: with the rule in place, addresses can still be listed, and then only
 * the button that checks remains.
 */
interface FirewallRuleProps {
  isMissing: boolean;
  /** This computer's addresses in networks where the rule does not hold. */
  publicAddresses: readonly string[];
}

/** Windows lets nobody reach the server, or only some. */
export function FirewallRule({ isMissing, publicAddresses }: FirewallRuleProps) {
  const text = useTexts(FIREWALL_TEXTS);
  const [answer, setAnswer] = useState<FirewallAnswer | null>(null);
  // A rejected call becomes an answer of the same shape, so one note serves both kinds of failure.
  // Its list of commands is empty, which keeps the part for doing it by hand away.
  const add = () =>
    api.lan.firewallAdd().then(setAnswer, (error) => setAnswer({ ok: false, message: errText(error), commands: [] }));
  return (
    <>
      {isMissing && <Note tone="wait">{text.text}</Note>}
      {publicAddresses.length > 0 && (
        <Note tone="wait">{text.publicNetwork({ addresses: publicAddresses.join(' · ') })}</Note>
      )}
      <div className={page.row}>
        {isMissing && <JobButton job={add}>{text.add}</JobButton>}
        {/* What it finds comes with the next status. */}
        <JobButton job={() => api.lan.firewallCheck().catch(() => {})}>{text.check}</JobButton>
      </div>
      {answer && (
        <Note tone={answer.ok ? 'ok' : 'bad'} role="status">
          {answer.ok ? text.added : lanText(answer.message || text.failed)}
        </Note>
      )}
      {answer && !answer.ok && answer.commands.length > 0 && (
        <div>
          <p className={page.text}>{text.manual}</p>
          <pre className={styles.commands}>{answer.commands.join('\n')}</pre>
        </div>
      )}
    </>
  );
}
