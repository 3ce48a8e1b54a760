// For measurements of the tank map: one of its drawings alone on the page, and a bare copy of its shapes.
import { useState } from 'react';
import { flushSync } from 'react-dom';
import { createRoot } from 'react-dom/client';
import { conflictKeys, findConflicts } from '#model/tank/links/codeConflicts.ts';
import { registerTankRules } from '#model/tank/plan/registerTankRules.ts';
import { tankRuleModel } from '#model/tank/plan/tankRuleModel.ts';
import type { WeldLogProject } from '#model/weldlog/record/project.ts';
import { projectView } from '#model/weldlog/tankViews.ts';
import type { PlanViewInputs } from '#ui/tank/drawing/inputs.ts';
import { PlanView } from '#ui/tank/drawing/PlanView.tsx';
import { ShellView } from '#ui/tank/drawing/ShellView.tsx';

type View = PlanViewInputs['view'] | 'shell';
let showProject = (_: WeldLogProject) => {};

/** What the drawing has told its host, for tests. */
const told: unknown[][] = [];
const tell =
  (act: string) =>
  (...values: unknown[]): void =>
    void told.push([act, ...values]);
const HANDLERS = {
  seamH: {
    onHover: tell('seam.hover'),
    onClick: tell('seam.click'),
    onMenu: tell('seam.menu'),
    onEdit: tell('seam.edit'),
    onDropWeld: tell('seam.drop'),
  },
  plateH: { onHover: tell('plate.hover'), onClick: tell('plate.click'), onEdit: tell('plate.edit') },
  markH: { onHover: tell('mark.hover'), onMenu: tell('mark.menu'), onMove: tell('mark.move') },
  junctionH: { onClick: tell('junction.click'), onMenu: tell('junction.menu') },
  openingH: { onEdit: tell('opening.edit'), onMove: tell('opening.move') },
};

function TankMap({ first, view }: { first: WeldLogProject; view: View }) {
  const [project, setProject] = useState(first);
  showProject = setProject;
  const model = tankRuleModel(projectView(project));
  if (!model) return null;
  const inputs = {
    ...model,
    ...HANDLERS,
    conflicts: conflictKeys(findConflicts(model.layout)),
    showMarks: true,
    fitKey: '',
  };
  return view === 'shell' ? <ShellView {...inputs} /> : <PlanView {...inputs} view={view} />;
}

/** In the place of the whole page. The answer shows another state of the project. */
export function showTankMap(project: WeldLogProject, view: View = 'shell') {
  registerTankRules();
  const place = document.createElement('div');
  place.style.cssText = 'position: fixed; inset: 0; background: var(--surface)';
  document.body.replaceChildren(place);
  flushSync(() => createRoot(place).render(<TankMap first={project} view={view} />));
  return {
    told,
    /** What follows from the rules of the tank is worked out before it is shown. */
    work: (next: WeldLogProject) => void tankRuleModel(projectView(next)),
    edit: (next: WeldLogProject) => flushSync(() => showProject(next)),
  };
}

/** Puts a copy of all shapes of the map, in one SVG, in the place of the page. It moves them as directly as can be. */
export function showBareMap(): void {
  const drawn = document.querySelector<HTMLElement>('[role=group]');
  if (!drawn) throw new Error('There is no map.');
  const picture = drawn.cloneNode(true) as HTMLElement;
  const [root, ...planes] = picture.children;
  for (const plane of planes) {
    root?.append(...plane.children);
    plane.remove();
  }
  const sheet = document.createElement('div');
  sheet.style.cssText = 'position: fixed; inset: 0';
  document.body.replaceChildren(picture, sheet);
  const { transform } = picture.style;
  const film = picture.querySelector('[data-thing^="mark"]');
  const seams = [...picture.querySelectorAll('[data-thing^="seam"] path')];
  let [zoom, at] = [1, 0];
  sheet.addEventListener('pointermove', ({ buttons, shiftKey, clientX: x, clientY: y }) => {
    if (buttons === 0) seams[at++ % seams.length]?.setAttribute('stroke-opacity', '0.5');
    else if (shiftKey) film?.setAttribute('transform', `translate(${x} 0)`);
    else picture.style.transform = `translate(${x}px, ${y}px) ${transform}`;
  });
  let settling: ReturnType<typeof setTimeout>;
  sheet.addEventListener('wheel', ({ deltaY }) => {
    zoom *= Math.exp(-deltaY * 0.0015);
    picture.style.transform = `${transform} scale(${zoom})`;
    clearTimeout(settling);
    // Without the notice that it will move, the browser paints it in its new size.
    settling = setTimeout(() => {
      picture.style.willChange = 'auto';
      requestAnimationFrame(() => requestAnimationFrame(() => picture.style.removeProperty('will-change')));
    }, 120);
  });
  Object.assign(globalThis, {
    edit: (run: number) => seams[run % seams.length]?.setAttribute('stroke', run % 2 ? '#d32f2f' : '#2e9a4a'),
  });
}
