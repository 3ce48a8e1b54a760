import { X } from 'lucide-react';
import { Btn } from '#ui/kit/actions/Btn.tsx';
import { Modal } from '#ui/kit/surfaces/Modal.tsx';
import { useTexts } from '#ui/text/texts.ts';
import styles from './ImageViewer.module.css';
import { CHAT } from './texts.ts';

/** A picture of the chat as large as the window allows. A press anywhere closes it. */
export function ImageViewer({ url, onClose }: { url: string | undefined; onClose(): void }) {
  const { imageAlt, closeViewer } = useTexts(CHAT);
  return (
    <Modal open={url !== undefined} aria-label={imageAlt} className={styles.viewer} onClick={onClose} onClose={onClose}>
      <img src={url} alt={imageAlt} />
      <Btn icon={X} label={closeViewer} className={styles.close} />
    </Modal>
  );
}
