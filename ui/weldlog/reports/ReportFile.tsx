import { Paperclip } from 'lucide-react';
import type { AttachmentRef } from '#model/archive/attachmentRef.ts';
import { openAttachment } from '#ui/records/fields/attachedFiles.ts';
import styles from './ReportFile.module.css';

const LONGEST = 18; // letters

interface ReportFileProps {
  file: AttachmentRef;
  /** In a narrow place only the beginning of a long name is shown. */
  short?: boolean;
}

/** A report by its name. A press opens it. */
export const ReportFile = ({ file, short }: ReportFileProps) => (
  <button type="button" className={styles.file} title={file.name} onClick={() => openAttachment(file)}>
    <Paperclip size={13} strokeWidth={1.75} aria-hidden />
    <span>{short && file.name.length > LONGEST ? `${file.name.slice(0, LONGEST - 2)}…` : file.name}</span>
  </button>
);
