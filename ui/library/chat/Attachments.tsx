/*
 * Shows the picture and the tagged drawings of a chat draft, each with a button that takes it off
 * again. The draft belongs to the parent: a button only hands up a function that makes the next
 * draft from the current one. With neither picture nor tags nothing is drawn.
 */
import { AtSign, X } from 'lucide-react';
import { memo, useEffect, useState } from 'react';
import { formatRef } from '#ui/drawing/drawingRef.ts';
import { Btn } from '#ui/kit/actions/Btn.tsx';
import { useTexts } from '#ui/text/texts.ts';
import styles from './Composer.module.css';
import type { ChatDraft } from './chatDraft.ts';
import { COMPOSER } from './texts.ts';

interface AttachmentsProps {
  draft: Pick<ChatDraft, 'image' | 'tags'>;
  /**
   * Takes a function, not a finished draft, so that a removal does not undo a change made since
   * this render.
   */
  onChange(next: (now: ChatDraft) => ChatDraft): void;
}

/** The picture and the drawings that go with a message. */
export function Attachments({ draft: { image, tags }, onChange }: AttachmentsProps) {
  const text = useTexts(COMPOSER);
  if (!image && tags.length === 0) return null;
  return (
    <div className={styles.attachments}>
      {image && (
        <span className={styles.preview}>
          <Preview image={image} />
          <Btn
            icon={X}
            size={24}
            label={text.removeImage}
            onClick={() => onChange((now) => ({ ...now, image: null }))}
          />
        </span>
      )}
      {tags.map((tag) => (
        <span key={tag.id} title={`${tag.title} · ${formatRef(tag.id)}`} className={styles.tag}>
          <AtSign size={13} strokeWidth={1.75} aria-hidden />
          <b>{tag.title || '—'}</b>
          <span>{formatRef(tag.id.slice(0, 6))}…</span>
          <Btn
            icon={X}
            size={24}
            label={`${text.removeTag}: ${tag.title || formatRef(tag.id)}`}
            onClick={() => onChange((now) => ({ ...now, tags: now.tags.filter((one) => one !== tag) }))}
          />
        </span>
      ))}
    </div>
  );
}

const Preview = memo(function Preview({ image }: { image: Blob }) {
  const [url, setUrl] = useState<string>();
  // An object URL keeps the picture in memory until it is revoked, so the cleanup runs for each
  // new image and on unmount. Until the effect has run, `url` is undefined and the image has no
  // source.
  useEffect(() => {
    const made = URL.createObjectURL(image);
    setUrl(made);
    return () => URL.revokeObjectURL(made);
  }, [image]);
  return <img src={url} alt="" />;
});
