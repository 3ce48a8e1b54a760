/*
 * One button for both ways: without a demo a click runs `startDemo` at once, with one it only
 * raises `confirmEnd`, and the question in the banner does the rest.
 */
import { Button } from '#ui/kit/actions/Button.tsx';
import { useTexts } from '#ui/text/texts.ts';
import { useDemo } from './demoStore.ts';
import { startDemo } from './switchDemo.ts';
import { TEXTS } from './texts.ts';

/** Starts the demo, or asks whether to end it. */
export function DemoStartButton({ className }: { className?: string }) {
  const text = useTexts(TEXTS);
  const { active, busy, setConfirmEnd } = useDemo();
  return (
    <Button busy={busy} className={className} onClick={active ? () => setConfirmEnd(true) : startDemo}>
      {active ? text.end.label : text.start.label}
    </Button>
  );
}
