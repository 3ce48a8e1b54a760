import { useStore } from '#ui/drawing/store.ts';
import { Popover } from '#ui/kit/surfaces/Popover.tsx';
import { useTexts } from '#ui/text/texts.ts';
import { CONTACT_EMAIL, CONTACT_LINKS } from './contact.ts';
import styles from './Feedback.module.css';
import { FEEDBACK } from './texts.ts';

const mail = CONTACT_EMAIL && <a href={`mailto:${CONTACT_EMAIL}`}>{CONTACT_EMAIL}</a>;
const links = CONTACT_LINKS.filter(({ url }) => url !== '');

/** A line at the foot of the window that says where ideas are welcome. */
export function Feedback() {
  const text = useTexts(FEEDBACK);
  // The form reaches the foot of the window: the line would lie on its texts.
  const isCovered = useStore(({ view }) => view === 'wps');
  if (isCovered || (!mail && links.length === 0)) return null;
  return (
    <p className={styles.feedback}>
      Trivane
      {mail && (
        <>
          {' · '}
          {text.text} {mail}
        </>
      )}
      {' · '}
      <Popover trigger={<button type="button">{text.contact}</button>} label={text.contact} align="start">
        <h2 className={styles.title}>{text.contact}</h2>
        <dl className={styles.entries}>
          {mail && (
            <div>
              <dt>{text.email}</dt>
              <dd>{mail}</dd>
            </div>
          )}
          {links.map(({ key, label, url }) => (
            <div key={key}>
              <dt>{text[key]}</dt>
              <dd>
                <a href={url}>{label || url}</a>
              </dd>
            </div>
          ))}
        </dl>
      </Popover>
    </p>
  );
}
