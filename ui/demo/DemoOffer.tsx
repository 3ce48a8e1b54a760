// The demo as other screens offer it.
import { SettingRow } from '#ui/kit/entry/SettingRow.tsx';
import { useTexts } from '#ui/text/texts.ts';
import { DemoStartButton } from './DemoStartButton.tsx';
import { TEXTS } from './texts.ts';

/** A row of the settings. */
export const DemoRow = () => (
  <SettingRow label={useTexts(TEXTS).offer.title}>
    <DemoStartButton />
  </SettingRow>
);

/** A group in the list of keys. */
export function DemoGroup() {
  const { offer } = useTexts(TEXTS);
  return (
    <>
      <h3>{offer.title}</h3>
      <p>{offer.hint}</p>
      <DemoStartButton />
    </>
  );
}
