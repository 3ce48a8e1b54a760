import { useMemo } from 'react';
import type { DrawingDocument } from '#model/drawing/document.ts';
import type { ViewNumber } from '#model/drawing/objects.ts';
import { renderViewSvg } from '#ui/drawing/picture/renderSvg.ts';
import { XML_HEAD } from '#ui/drawing/picture/svgDocument.ts';
import { FormRow } from '#ui/kit/forms/FormRow.tsx';
import { FormSection } from '#ui/kit/forms/FormSection.tsx';
import { useTexts } from '#ui/text/texts.ts';
import { jointPicture } from './jointPicture.ts';
import { TEXTS } from './texts.ts';
import styles from './WpsForm.module.css';

interface DrawingCardsProps {
  doc: DrawingDocument;
  /** Begins the names of the pictures' definitions: a copy of the form in the same page needs its own. */
  prefix: string;
}

/** The joint before it is welded, and its passes. */
export function DrawingCards({ doc, prefix }: DrawingCardsProps) {
  const text = useTexts(TEXTS).drawings;
  return (
    <FormRow>
      <FormSection title={text.joint} width={706}>
        <Picture doc={doc} view={1} prefix={`${prefix}1`} />
      </FormSection>
      <FormSection title={text.passes} width={706}>
        <Picture doc={doc} view={2} prefix={`${prefix}2`} />
      </FormSection>
    </FormRow>
  );
}

function Picture({ doc, view, prefix }: DrawingCardsProps & { view: ViewNumber }) {
  const { empty } = useTexts(TEXTS).drawings;
  const { objects, settings } = doc;
  // biome-ignore lint/correctness/useExhaustiveDependencies: nothing else of the drawing is in its picture
  const { picture, notes } = useMemo(() => {
    const joint = jointPicture(doc, view);
    return { picture: renderViewSvg(joint.doc, view, false, joint.region, prefix), notes: joint.notes };
  }, [objects, settings, view, prefix]);
  if (!picture) return <p className={styles.noPicture}>{empty}</p>;
  const markup = { __html: picture.svg.slice(XML_HEAD.length) };
  return (
    <>
      {/* biome-ignore lint/security/noDangerouslySetInnerHtml: written by the drawing itself, with its texts escaped */}
      <div className={styles.picture} dangerouslySetInnerHTML={markup} />
      {notes.length > 0 && <p className={styles.notes}>{notes.join('\n')}</p>}
    </>
  );
}
