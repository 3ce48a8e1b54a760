/*
 * Greets a newcomer for as long as the demo store holds a `welcome` decision. That decision sets
 * the order of the two answers, which of them stands out, and how the check begins. A click hands
 * the answer and the check together to `chooseWelcome`; closing the dialog in another way does
 * nothing, as `onClose` is empty.
 */
import { useRef, useState } from 'react';
import type { WelcomeChoice } from '#bridge/demo.ts';
import { DEMO_LOGO_PNG } from '#model/demo/logo.ts';
import { Button } from '#ui/kit/actions/Button.tsx';
import { Check } from '#ui/kit/entry/Check.tsx';
import { Segmented } from '#ui/kit/entry/Segmented.tsx';
import { Note } from '#ui/kit/states/Note.tsx';
import { Dialog } from '#ui/kit/surfaces/Dialog.tsx';
import type { WelcomeDecision } from '#ui/page/welcomeDecision.ts';
import { setLanguage, useLanguage } from '#ui/text/language.ts';
import { useLookup } from '#ui/text/lookup.ts';
import { useTexts } from '#ui/text/texts.ts';
import { useDemo } from './demoStore.ts';
import type { ReportsLine } from './reportsLine.ts';
import { TEXTS } from './texts.ts';
import styles from './Welcome.module.css';
import { chooseWelcome } from './welcome.ts';

const LANGUAGES = ['tr', 'en'] as const;

interface WelcomeProps {
  Reports: ReportsLine;
}

/** The greeting of newcomers. Only one of its two answers closes it. */
export function Welcome({ Reports }: WelcomeProps) {
  // The greeting mounts only once there is a decision, so its state can begin with the values of
  // that decision.
  const welcome = useDemo((state) => state.welcome);
  return welcome && <Greeting {...welcome} Reports={Reports} />;
}

function Greeting({ existing, defaultChoice, dontShowDefault, Reports }: WelcomeDecision & WelcomeProps) {
  const text = useTexts(TEXTS).welcome;
  const t = useLookup();
  const busy = useDemo((state) => state.busy);
  // `dontShowDefault` counts only at the first render. After that the check belongs to the user,
  // and it leaves this component only with an answer.
  const [dontShow, setDontShow] = useState(dontShowDefault);
  const box = useRef<HTMLDivElement>(null);
  // The default comes last: 'demo' gives empty, demo, and 'empty' gives demo, empty. The initial
  // focus looks for the last button of the footer, so another order here would part the focus from
  // the button that is drawn as primary.
  const choices: WelcomeChoice[] = defaultChoice === 'demo' ? ['empty', 'demo'] : ['demo', 'empty'];
  return (
    <Dialog
      ref={box}
      open
      title={text.title}
      note={text.line}
      icon={<img src={DEMO_LOGO_PNG} alt="" width={56} height={56} className={styles.logo} />}
      width={640}
      aside={
        <Segmented
          size={28}
          className={styles.language}
          aria-label={t('language.label')}
          value={useLanguage()}
          options={LANGUAGES.map((value) => ({ value, label: t(`language.${value}`) }))}
          onChange={setLanguage}
        />
      }
      initialFocus={() => box.current?.querySelector<HTMLElement>('footer button:last-of-type')}
      status={
        <Check checked={dontShow} onChange={setDontShow}>
          {text.dontShow}
        </Check>
      }
      footer={choices.map((choice) => (
        <Button
          key={choice}
          kind={choice === defaultChoice ? 'primary' : 'default'}
          busy={busy && choice === 'demo'}
          disabled={busy}
          onClick={() => chooseWelcome(choice, dontShow)}
        >
          {text[choice]}
        </Button>
      ))}
      onClose={() => {}}
    >
      <ul className={styles.points}>
        {[text.drawings, text.procedures, text.site, text.people].map((point) => (
          <li key={point}>{point}</li>
        ))}
      </ul>
      <Note>{existing ? text.existing : text.fresh}</Note>
      <p className={styles.small}>{text.hint}</p>
      <Reports className={styles.small} />
    </Dialog>
  );
}
