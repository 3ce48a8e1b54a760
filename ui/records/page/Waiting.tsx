import { CircleAlert, RotateCw } from 'lucide-react';
import type { StoreApi, UseBoundStore } from 'zustand';
import { Button } from '#ui/kit/actions/Button.tsx';
import { useLongBusy } from '#ui/kit/actions/Spinner.tsx';
import { Empty } from '#ui/kit/states/Empty.tsx';
import { useLanguage } from '#ui/text/language.ts';
import { useTexts } from '#ui/text/texts.ts';
import type { Loading } from '../store/useLoaded.ts';
import styles from './RecordPage.module.css';
import { RecordPage } from './RecordPage.tsx';
import { TEXTS } from './texts.ts';

/** What stands on a page until its records are there: once they could not be read, why not. */
export function Waiting({ store }: { store: UseBoundStore<StoreApi<Loading>> }) {
  const text = useTexts(TEXTS);
  const language = useLanguage();
  const unread = store((state) => state.unread);
  const isLong = useLongBusy(!unread);
  if (!unread) return <p className={styles.waiting}>{isLong ? text.reading : '…'}</p>;
  return (
    <RecordPage>
      <Empty icon={CircleAlert} text={unread[language]} className={styles.empty}>
        <Button icon={RotateCw} onClick={() => store.getState().load()}>
          {text.readAgain}
        </Button>
      </Empty>
    </RecordPage>
  );
}
