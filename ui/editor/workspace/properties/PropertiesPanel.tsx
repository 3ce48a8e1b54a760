import { Component, type ReactNode } from 'react';
import { useTranslation } from 'react-i18next';
import { findObject } from '../../../../model/drawing/objectIndex.ts';
import { type DrawingObject, isPart } from '../../../../model/drawing/objects.ts';
import { Panel } from '../../../kit/Panel.tsx';
import { useShownDoc } from '../../canvas/canvasStore.ts';
import { isEditView } from '../../state/view.ts';
import { useStore } from '../../store.ts';
import { objLabelKey } from '../objLabelKey.ts';
import { DimensionEditor } from './DimensionEditor.tsx';
import { PartEditor } from './PartEditor.tsx';
import { PartLengthEditor } from './PartLengthEditor.tsx';
import styles from './PropertiesPanel.module.css';
import { NoteEditor, TextEditor } from './TextEditor.tsx';
import { WeldEditor } from './WeldEditor.tsx';

/** What can be changed by number and by choice of the selected object, in the views that are drawn in. */
export function PropertiesPanel() {
  const isDrawing = useStore(({ view }) => isEditView(view));
  const only = useStore(({ selection }) => (selection.length === 1 ? selection[0] : undefined));
  return isDrawing && only !== undefined && <ObjectPanel id={only} />;
}

function ObjectPanel({ id }: { id: string }) {
  const { t } = useTranslation();
  const object = findObject(useShownDoc(), id);
  const editor = object && editorOf(object);
  if (!editor) return null;
  const isWeld = object.type === 'weld'; // its editor has a heading of its own
  return (
    <Panel
      title={isWeld ? undefined : t(objLabelKey(object))}
      aria-label={t('props.title')}
      aria-labelledby={undefined}
      className={isWeld ? styles.wide : styles.panel}
    >
      {/* Boxes of its own for each object: what is typed for one never reaches the next. */}
      <DamageGuard key={id}>{editor}</DamageGuard>
    </Panel>
  );
}

/** None for a kind of object that only a newer version knows. */
function editorOf(object: DrawingObject): ReactNode {
  if (object.type === 'weld') return <WeldEditor weld={object} />;
  if (object.type === 'dimension') return <DimensionEditor dimension={object} />;
  if (object.type === 'text') return <TextEditor text={object} />;
  if (object.type === 'note') return <NoteEditor note={object} />;
  return (
    isPart(object) && (
      <>
        <PartEditor part={object} />
        <PartLengthEditor part={object} />
      </>
    )
  );
}

/** A file may hold objects that lack what their fields show. That costs the fields, not the page. */
class DamageGuard extends Component<{ children: ReactNode }> {
  override state = { isDamaged: false };
  static getDerivedStateFromError() {
    return { isDamaged: true };
  }
  override render() {
    return !this.state.isDamaged && this.props.children;
  }
}
