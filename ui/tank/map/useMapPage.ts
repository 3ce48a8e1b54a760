// The tank map while it is in sight: it takes the requests of other screens, and Escape.
import { useEffect } from 'react';
import { isForDrawing } from '#ui/drawing/scope.ts';
import { isTyping, useKeys } from '#ui/page/keys.ts';
import { activeProject, useWeldLog } from '#ui/records/weldLogStore.ts';
import { TANK_FOCUS, takeTankFocus } from '../look/tankFocus.ts';
import { type FsView, forgetMap, forgetThings, goto, setFs, useTankMap } from './state/mapState.ts';

/** How many are in sight. In development React shows each page twice, and hides it in between. */
let shown = 0;

export function useMapPage(): void {
  useKeys('page', takeKey);
  useEffect(() => {
    shown++;
    takeFocus();
    addEventListener(TANK_FOCUS, takeFocus);
    let tank = shownId();
    const stop = useWeldLog.subscribe(() => {
      if (tank !== shownId()) forgetThings();
      tank = shownId();
    });
    return () => {
      stop();
      removeEventListener(TANK_FOCUS, takeFocus);
      shown--;
      queueMicrotask(() => shown === 0 && forgetMap());
    };
  }, []);
  const isFull = useTankMap(({ fs }) => fs !== null);
  useEffect(() => {
    document.body.classList.toggle('tk-fs-on', isFull);
    return () => document.body.classList.remove('tk-fs-on');
  }, [isFull]);
}

/** The id of the tank that is shown, with that of its project. */
function shownId(): string | undefined {
  const project = activeProject(useWeldLog.getState());
  return project && `${project.id} ${project.tank?.id}`;
}

function takeFocus(): void {
  const key = takeTankFocus();
  if (key) goto(key);
}

/**
 * Menus and dialogs close themselves. When nothing is left to close, Escape does nothing: the editor's would leave the
 * page. F fills the screen from anywhere on the page, as its button says.
 */
function takeKey(event: KeyboardEvent): boolean {
  if (!isForDrawing(event)) return false;
  const { fs, fsLast } = useTankMap.getState();
  if (event.key === 'Escape') setFs(null);
  else if (fs === null) fsKey(event, fsLast);
  return event.key === 'Escape' || event.defaultPrevented;
}

type KeyPress = Pick<KeyboardEvent, 'key' | 'ctrlKey' | 'altKey' | 'metaKey' | 'target' | 'preventDefault'>;

/** The key for the frame of a drawing: F shows it on the whole screen. */
export function fsKey(event: KeyPress, view: FsView): void {
  const { key, ctrlKey, altKey, metaKey, target } = event;
  if (!/^f$/i.test(key) || ctrlKey || altKey || metaKey || isTyping(target)) return;
  event.preventDefault();
  setFs(view);
}
