import type { Part } from '#model/drawing/objects.ts';
import { partBBox, worldPolygon } from '#model/drawing/parts/outline.ts';
import { maskWorld } from '#model/edit/partMask.ts';
import { bboxOf, inflate, unionBBox } from '#model/geometry/geometry.ts';
import { oncePerRecord } from '#model/perRecord.ts';
import { useMaskStore } from '#ui/drawing/scene/maskStore.ts';
import { ringPath } from '#ui/drawing/scene/svg.ts';
import { useLookup } from '#ui/text/lookup.ts';
import styles from './LayerRow.module.css';

/** What the part's mask hides, in small. A press edits the mask, the next one ends that. */
export function MaskThumb({ part }: { part: Part }) {
  const t = useLookup();
  const isEdited = useMaskStore(({ mask }) => mask?.mode === 'edit' && mask.id === part.id);
  const picture = pictureOf(part);
  if (!picture) return null;
  const { viewBox, lineWidth, outline, hidden } = picture;
  const { startEdit, cancel } = useMaskStore.getState();
  return (
    <button
      type="button"
      tabIndex={-1}
      title={t('mask.edit')}
      aria-label={t('mask.edit')}
      aria-pressed={isEdited}
      className={styles.mask}
      onClick={() => (isEdited ? cancel() : startEdit(part.id))}
    >
      <svg aria-hidden width={20} height={20} viewBox={viewBox}>
        <path d={outline} fill="#e9ebef" stroke="#8a8f99" strokeWidth={lineWidth} />
        <path d={hidden} fill="#2b2f36" fillOpacity={0.78} fillRule="evenodd" />
      </svg>
    </button>
  );
}

const pictureOf = oncePerRecord((part: Part) => {
  const corners = maskWorld(part);
  if (!corners) return undefined;
  const content = unionBBox(partBBox(part), bboxOf(corners));
  const side = Math.max(content.maxX - content.minX, content.maxY - content.minY);
  const { minX, minY, maxX, maxY } = inflate(content, 0.08 * side + 0.5);
  const everything = `M${minX} ${minY}H${maxX}V${maxY}H${minX}Z`;
  return {
    viewBox: `${minX} ${minY} ${maxX - minX} ${maxY - minY}`,
    lineWidth: Math.max(maxX - minX, maxY - minY) / 30,
    outline: ringPath(worldPolygon(part)),
    hidden: (part.mask?.invert ? everything : '') + ringPath(corners),
  };
});
