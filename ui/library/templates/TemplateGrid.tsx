/*
 * Lays out templates as cards in up to two sections, each divided by category. `templateSections`
 * does the grouping and drops empty sections; the grid adds headings, notes and pictures and hands
 * its caller's callbacks on to each card. Pictures of ready-made joints come from a hook that
 * draws them one after another, so the grid renders again as they arrive, while templates of the
 * library bring a `thumbUrl` of their own.
 */
import { FolderOpen, Pencil, Trash2 } from 'lucide-react';
import { Btn } from '#ui/kit/actions/Btn.tsx';
import { Chip } from '#ui/kit/states/Chip.tsx';
import { Empty } from '#ui/kit/states/Empty.tsx';
import { keepTileFocus, TILE } from '#ui/page/tileFocus.ts';
import { useTexts } from '#ui/text/texts.ts';
import { STRINGS } from '../texts/strings.ts';
import styles from './TemplateGrid.module.css';
import { Thumb } from './Thumb.tsx';
import { type ListedTemplate, templateSections } from './templateSections.ts';
import { useBuiltinThumbs } from './useBuiltinThumbs.ts';

interface TemplateActs {
  onPick(template: ListedTemplate): void;
  /** Both are absent for who may not manage templates. */
  onEdit?(template: ListedTemplate): void;
  /**
   * A card shows its two buttons only if both callbacks are given and the template isn't a
   * ready-made one. Passing just one of them shows neither.
   */
  onRemove?(template: ListedTemplate): void;
}

interface TemplateGridProps extends TemplateActs {
  builtins: readonly ListedTemplate[];
  /** Null as long as the library has not answered. */
  library: readonly ListedTemplate[] | null;
  /** Whether the templates of the library could not be fetched. */
  failed?: boolean;
}

/** The ready-made joints, then the library's own templates. */
export function TemplateGrid({ builtins, library, failed, ...acts }: TemplateGridProps) {
  const text = useTexts(STRINGS);
  const words = text.templates;
  // This makes a new array on each render. The hook joins the ids to a string for its effect, so
  // drawing starts anew only when the ids or the language change.
  const thumbs = useBuiltinThumbs(builtins.map(({ id }) => id));
  // A library that is still null counts as empty here: the ready-made section stands alone until
  // the answer comes. Without ready-made templates the notice for an empty list appears meanwhile.
  const sections = templateSections(builtins, library ?? [], words.other);
  return (
    <div ref={keepTileFocus} className={styles.sections}>
      {sections.length === 0 && <Empty icon={FolderOpen} text={text.emptyTemplates} />}
      {sections.map(({ key, groups }) => {
        // The key also decides about the note below the heading, which belongs to the ready-made
        // section alone.
        const heading = key === 'builtin' ? words.builtinSection : words.librarySection;
        return (
          <section key={key} aria-label={heading}>
            <h3 className={styles.heading}>{heading}</h3>
            {key === 'builtin' && <p className={styles.note}>{words.builtinNote}</p>}
            {groups.map(([category, templates]) => (
              <div key={category}>
                <h4 className={styles.category}>{category}</h4>
                <div className={styles.grid}>
                  {templates.map((template) => (
                    <TemplateCard
                      key={template.id}
                      template={template}
                      thumb={template.builtin ? thumbs.get(template.id) : template.thumbUrl}
                      {...acts}
                    />
                  ))}
                </div>
              </div>
            ))}
          </section>
        );
      })}
      {failed && <p className={styles.note}>{words.libraryError}</p>}
    </div>
  );
}

interface TemplateCardProps extends TemplateActs {
  template: ListedTemplate;
  /**
   * Null while a ready-made picture is not drawn yet, and also when it can't be drawn. `Thumb`
   * shows its placeholder for null and undefined alike.
   */
  thumb: string | null | undefined;
}

/**
 * Edit and remove lie beside the large button, not inside it: HTML allows no button within a
 * button, and a click on them would also bubble up to `onPick`.
 */
function TemplateCard({ template, thumb, onPick, onEdit, onRemove }: TemplateCardProps) {
  const text = useTexts(STRINGS);
  const words = text.templates;
  // With `||` an empty title gets the substitute as well. The labels of edit and remove contain
  // the result, which tells the same buttons on different cards apart.
  const title = template.title || text.untitled;
  return (
    <div {...TILE} className={styles.card}>
      <button
        type="button"
        tabIndex={-1}
        title={`${words.open} — ${words.openHint}`}
        className={styles.pick}
        onClick={() => onPick(template)}
      >
        <span className={styles.strip}>{template.badge && <Chip>{template.badge}</Chip>}</span>
        <Thumb url={thumb} />
        <b className={styles.title}>{title}</b>
        {template.description && <span className={styles.description}>{template.description}</span>}
      </button>
      {!template.builtin && onEdit && onRemove && (
        <div className={styles.acts}>
          <Btn
            icon={Pencil}
            size={24}
            label={`${words.edit}: ${title}`}
            tabIndex={-1}
            onClick={() => onEdit(template)}
          />
          <Btn
            icon={Trash2}
            size={24}
            tone="danger"
            label={`${words.remove}: ${title}`}
            tabIndex={-1}
            onClick={() => onRemove(template)}
          />
        </div>
      )}
    </div>
  );
}
