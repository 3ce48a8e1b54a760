/*
 * Draws the part of the library's dialog in which people browse: the tabs, a note when the library
 * is offline, and below it either the templates or the drawings. The chosen tab and the filters
 * belong to the parent and go back to it through onTab and onWanted. Only the work on a template
 * is kept here. Publishing or editing one sets it, and the form then opens beside the tabs until
 * it is closed.
 */
import { CloudOff, Upload } from 'lucide-react';
import { useState } from 'react';
import type { LibraryItem } from '#ui/drawing/files/openedDocument.ts';
import { Button } from '#ui/kit/actions/Button.tsx';
import { Note } from '#ui/kit/states/Note.tsx';
import { Tabs } from '#ui/kit/surfaces/Tabs.tsx';
import { useTexts } from '#ui/text/texts.ts';
import { STRINGS } from '../texts/strings.ts';
import { DrawingFilters } from './DrawingFilters.tsx';
import { DrawingsTab, type DrawingsTabProps } from './DrawingsTab.tsx';
import type { DrawingSnapshot } from './editorDrawing.ts';
import styles from './LibraryDialog.module.css';
import { TemplateForm, type TemplateWork } from './TemplateForm.tsx';
import { TemplatesTab } from './TemplatesTab.tsx';
import type { DrawingsTabId } from './useDrawings.ts';
import { mayManageTemplates, useTemplates } from './useTemplates.ts';

export type BrowseTab = DrawingsTabId | 'templates';
/**
 * The order on the screen. Each value needs its label in text.tabs, and since the tab bar gets its
 * values from here, what it reports can be taken as a BrowseTab.
 */
const TABS: readonly BrowseTab[] = ['mine', 'all', 'favorites', 'templates'];

interface BrowseProps extends Omit<DrawingsTabProps, 'tab'> {
  tab: BrowseTab;
  snapshot(): Promise<DrawingSnapshot>;
  /**
   * Gets a function and not the item, so the parent decides when the fetch runs.
   */
  open(fetch: () => Promise<LibraryItem>): Promise<void>;
  onTab(tab: BrowseTab): void;
}

/** The drawings and the templates of the library. */
export function Browse({ tab, snapshot, open, onTab, ...rest }: BrowseProps) {
  const text = useTexts(STRINGS);
  // Taken out for use here, but they stay in rest, which goes on whole to DrawingsTab.
  const { screen, wanted, onWanted } = rest;
  // Any value of offline shows the note with its button to reload; 'bare' only chooses another
  // text.
  const { busy, run, offline, reload } = screen;
  // Called on every tab, as a hook must be. The form gets the same list, or an empty one while
  // there is none.
  const templates = useTemplates(screen);
  // Null means that no form is open. A snapshot starts a new template, a target edits an existing
  // one.
  const [work, setWork] = useState<TemplateWork | null>(null);
  // The form opens only after the snapshot is there; if taking it fails, setWork is never reached
  // and the form stays closed.
  const startPublishTemplate = () => run(async () => setWork({ snapshot: await snapshot() }));
  const isTemplates = tab === 'templates';

  return (
    <>
      <Tabs
        quick
        label={text.title}
        tabs={TABS.map((value) => ({ value, label: text.tabs[value] }))}
        value={tab}
        aside={
          isTemplates ? (
            mayManageTemplates(screen) && (
              <Button
                size={28}
                icon={Upload}
                disabled={busy}
                title={text.templates.publishHint}
                onClick={startPublishTemplate}
              >
                {text.templates.publish}
              </Button>
            )
          ) : (
            <DrawingFilters wanted={wanted} onWanted={onWanted} />
          )
        }
        className={styles.tabs}
        onChange={(next) => onTab(next as BrowseTab)}
      >
        {offline && (
          <Note
            tone="wait"
            icon={CloudOff}
            className={styles.offline}
            action={
              <Button size={24} onClick={reload}>
                {text.retry}
              </Button>
            }
          >
            {offline === 'bare' ? text.offline : text.offlineBanner}
          </Note>
        )}
        {isTemplates ? (
          <TemplatesTab screen={screen} templates={templates} open={open} onEdit={(target) => setWork({ target })} />
        ) : (
          <DrawingsTab tab={tab} {...rest} />
        )}
      </Tabs>
      {work && (
        <TemplateForm
          screen={screen}
          work={work}
          templates={templates.list ?? []}
          snapshot={snapshot}
          onClose={() => setWork(null)}
        />
      )}
    </>
  );
}
