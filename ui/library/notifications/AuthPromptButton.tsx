import type { LucideIcon } from 'lucide-react';
import { Btn } from '../../kit/actions/Btn.tsx';
import { Button } from '../../kit/actions/Button.tsx';
import { byKeyboard, ClosesPopover, Popover } from '../../kit/surfaces/Popover.tsx';
import { useTexts } from '../../text/texts.ts';
import { openAuth } from '../connection/libNotify.ts';
import styles from './AuthPromptButton.module.css';
import { PROMPT } from './texts.ts';

interface AuthPromptButtonProps {
  icon: LucideIcon;
  label: string;
  /** What signing in is good for. */
  text: string;
}

/** Stands in a bar for what only those have who are signed in to the library. */
export function AuthPromptButton({ icon, label, text }: AuthPromptButtonProps) {
  const { signIn, signUp } = useTexts(PROMPT);
  return (
    <Popover
      trigger={<Btn keep icon={icon} label={label} />}
      label={label}
      align="end"
      initialFocus={byKeyboard}
      className={styles.prompt}
    >
      <p>{text}</p>
      <ClosesPopover>
        <Button kind="primary" onClick={() => openAuth('login')}>
          {signIn}
        </Button>
      </ClosesPopover>
      <ClosesPopover>
        <Button onClick={() => openAuth('signup')}>{signUp}</Button>
      </ClosesPopover>
    </Popover>
  );
}
