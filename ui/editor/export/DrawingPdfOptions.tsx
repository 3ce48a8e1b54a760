import { drawingName } from '#ui/drawing/drawingName.ts';
import { useStore } from '#ui/drawing/store.ts';
import { Field } from '#ui/kit/entry/Field.tsx';
import { Input } from '#ui/kit/entry/Input.tsx';
import { Segmented } from '#ui/kit/entry/Segmented.tsx';
import { Select } from '#ui/kit/entry/Select.tsx';
import { Note } from '#ui/kit/states/Note.tsx';
import { useLookup } from '#ui/text/lookup.ts';
import styles from './DrawingPdfDialog.module.css';
import { useDrawingPdf } from './drawingPdfStore.ts';
import { ISO_SCALES, PAPER_SIZES, type PageLayout, type Paper, scaleLabel } from './paper.ts';

/** Smaller ones come only from fitting: they are for drawings that nothing else can hold. */
const SCALES = ISO_SCALES.filter((scale) => scale >= 0.1);

interface DrawingPdfOptionsProps {
  /** In use, chosen or not. */
  paper: Paper;
  /** Its id. */
  drawing: string;
  /** What stands for a number that isn't given. */
  drawingNo: string;
  /** None when there is no drawing to lay out. */
  layout?: PageLayout;
}

export function DrawingPdfOptions({ paper, drawing, drawingNo, layout }: DrawingPdfOptionsProps) {
  const t = useLookup();
  const { prefs, setPrefs, drawingNos, setDrawingNo } = useDrawingPdf();
  const { title } = useStore((state) => state.doc.meta);
  const setTitle = (next: string) =>
    useStore.getState().exec('Başlık', ({ meta }) => void Object.assign(meta, { title: next }), { mergeKey: 'title' });
  const fitted = prefs.scale === 'fit' && layout ? ` (${scaleLabel(layout.scale)})` : '';
  const scales = SCALES.map((scale) => ({ value: `${scale}`, label: scaleLabel(scale) }));
  return (
    <div className={styles.options}>
      <Field label={t('export.paper')}>
        <Segmented full options={PAPER_SIZES} value={paper} onChange={(next) => setPrefs({ paper: next })} />
      </Field>
      <Field label={t('export.orientation')}>
        <Segmented
          full
          options={(['landscape', 'portrait'] as const).map((value) => ({ value, label: t(`export.${value}`) }))}
          value={prefs.orientation}
          onChange={(orientation) => setPrefs({ orientation })}
        />
      </Field>
      <Field label={t('export.scale')}>
        <Select
          options={[{ value: 'fit', label: t('export.fit') + fitted }, ...scales]}
          value={`${prefs.scale}`}
          onChange={(scale) => setPrefs({ scale: scale === 'fit' ? scale : Number(scale) })}
        />
      </Field>
      <Field label={t('export.tbTitle')}>
        <Input value={title} placeholder={useStore(drawingName)} onChange={(event) => setTitle(event.target.value)} />
      </Field>
      <Field label={t('export.drawingNo')}>
        <Input
          value={drawingNos.get(drawing) ?? ''}
          placeholder={drawingNo}
          onChange={(event) => setDrawingNo(drawing, event.target.value)}
        />
      </Field>
      <Field label={t('export.drawnBy')}>
        <Input value={prefs.drawnBy} onChange={(event) => setPrefs({ drawnBy: event.target.value })} />
      </Field>
      <Field label={t('export.company')}>
        <Input value={prefs.company} onChange={(event) => setPrefs({ company: event.target.value })} />
      </Field>
      <p className={styles.hint}>{t('export.pdfHint')}</p>
      {layout?.fits === false && <Note tone="wait">{t('export.notFit')}</Note>}
      {!layout && <Note tone="wait">{t('export.empty')}</Note>}
    </div>
  );
}
