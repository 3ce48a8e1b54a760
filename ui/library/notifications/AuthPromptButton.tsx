import type { LucideIcon } from 'lucide-react';
import { useStore } from '#ui/drawing/store.ts';
import { Btn } from '#ui/kit/actions/Btn.tsx';
import { Button } from '#ui/kit/actions/Button.tsx';
import { byKeyboard, ClosesPopover, Popover } from '#ui/kit/surfaces/Popover.tsx';
import { useTexts } from '#ui/text/texts.ts';
import { openAuth } from '../connection/libNotify.ts';
import { useLibraryNow } from '../connection/libraryNow.ts';
import styles from './AuthPromptButton.module.css';
import { PROMPT } from './texts.ts';

interface AuthPromptButtonProps {
  icon: LucideIcon;
  label: string;
  /** What signing in is good for. */
  text: string;
  /** Said instead where the library is a shared folder. */
  inFolder: string;
}

/** Stands in a bar for what only those have who are signed in to the library. */
export function AuthPromptButton({ icon, label, text, inFolder }: AuthPromptButtonProps) {
  const { signIn, signUp, openLibrary } = useTexts(PROMPT);
  const { isFolder } = useLibraryNow();
  return (
    <Popover
      trigger={<Btn keep icon={icon} label={label} />}
      label={label}
      align="end"
      initialFocus={byKeyboard}
      className={styles.prompt}
    >
      <p>{isFolder ? inFolder : text}</p>
      <ClosesPopover>
        <Button
          kind="primary"
          onClick={() => (isFolder ? useStore.getState().setLibraryOpen(true) : openAuth('login'))}
        >
          {isFolder ? openLibrary : signIn}
        </Button>
      </ClosesPopover>
      {!isFolder && (
        <ClosesPopover>
          <Button onClick={() => openAuth('signup')}>{signUp}</Button>
        </ClosesPopover>
      )}
    </Popover>
  );
}
