import { Button } from '@base-ui/react/button';
import { type ComponentProps, useContext } from 'react';
import { InBar } from './Bar.tsx';
import { useKeptPlace } from './keepPlace.ts';
import { tooltip } from './Tooltip.tsx';

export interface PressProps extends Omit<ComponentProps<'button'>, 'value'> {
  /** Why it can't be pressed now. Given, the button is disabled, yet takes the focus and tells the reason. */
  reason?: string;
  /** Given at all, the button keeps a state: on or off. */
  pressed?: boolean;
  /** A press leaves the open popovers open. */
  keep?: boolean;
}

/** What `Btn` and `Button` share: when they can be pressed, and what they tell about it. They give it its look. */
export function Press({
  ref,
  tip,
  reason,
  pressed,
  keep,
  busy = false,
  disabled = false,
  ...rest
}: PressProps & { tip?: string; busy?: boolean }) {
  const inBar = useContext(InBar);
  const off = disabled || busy || Boolean(reason);
  return (
    <Button
      ref={useKeptPlace(ref)}
      aria-busy={busy || undefined}
      aria-description={reason || undefined}
      aria-pressed={pressed}
      data-popover-keep={keep}
      disabled={off}
      focusableWhenDisabled // the one just pressed may be off the next moment, and the keyboard would start at the top
      {...(disabled && !reason && !inBar && { tabIndex: -1 })}
      {...tooltip(reason || tip)}
      {...rest}
    />
  );
}
