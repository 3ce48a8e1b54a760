import { type ComponentProps, useState } from 'react';
import { Button } from './Button.tsx';

interface JobButtonProps extends Omit<ComponentProps<typeof Button>, 'busy' | 'onClick'> {
  /** A dialog that it opens may stay for long: meanwhile a second press does nothing. */
  job(): Promise<unknown>;
}

/** A button that begins something which takes its time. */
export function JobButton({ job, ...rest }: JobButtonProps) {
  const [busy, setBusy] = useState(false);
  async function run() {
    setBusy(true);
    await job().finally(() => setBusy(false));
  }
  return <Button busy={busy} onClick={run} {...rest} />;
}
