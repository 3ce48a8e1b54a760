import styles from './Overlay.module.css';
import { useScale } from './onScreen.tsx';

/** What is being placed, as the scene would draw it. */
export function Draft({ markup }: { markup: string }) {
  return (
    <g
      className={styles.draft}
      transform={`scale(${useScale()})`}
      // biome-ignore lint/security/noDangerouslySetInnerHtml: the scene escapes every text of the drawing
      dangerouslySetInnerHTML={{ __html: markup }}
    />
  );
}
