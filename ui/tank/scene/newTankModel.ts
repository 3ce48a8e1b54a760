// A tank as the graphics card gets it: one object for each surface, whatever the number of plates and seams.
import { Group, LineSegments, type Material, Mesh, MeshBasicMaterial } from 'three';
import type { TankRuleModel } from '#model/tank/plan/tankRuleModel.ts';
import { segmentsOf } from '#model/tank/plates/layoutIndex.ts';
import { buildTank3D } from '#model/tank/scene/buildTank3D.ts';
import { ringPieces } from '#model/tank/scene/sceneSeams.ts';
import type { SceneSeam, TankScene3D } from '#model/tank/scene/tankScene.ts';
import { outwards } from '#model/tank/scene/tankSpace.ts';
import { Lines, Surface } from '#ui/stage3d/surface.ts';
import type { MapFilter } from '../drawing/inputs.ts';
import { markLineColor } from '../look/markLook.ts';
import { colorOf, GHOST } from '../look/seamLook.ts';
import { addFilm, addFlat, addLongFilm, addOpening, addPanel, addTube, squareToShell } from './bodies.ts';
import { type Drum, drumOf } from './drum.ts';
import type { Label } from './labels.ts';
import { film, flatFinish, JOINT, type Materials, NECK, OUTLINE, PAD, panelFinish } from './materials.ts';
import type { SeamTube } from './pick.ts';
import { statusOf, tankLabels } from './tankLabels.ts';

/**
 * The three groups hold geometry merged by material, so a single seam cannot be told from its
 * mesh. `tubes` keeps the key, points and radius of each seam drawn, and `seamAt` finds the seam
 * under the pointer from those.
 */
export interface TankModel {
  size: Pick<TankScene3D, 'R' | 'H' | 'roofRise'>;
  drum: Drum;
  /** Its plates. */
  shell: Group;
  /** The plates of the bottom and the roof, which can be put away. */
  flats: Group;
  /** Seams, films and openings. */
  fittings: Group;
  tubes: readonly SeamTube[];
  labels: readonly Label[];
}

/** Where the lines between shell plates are drawn, in radii of the shell. */
const JOINT_AT = 1.0005;

/** All surfaces and lines of a part of the tank, by their material. */
class Parts {
  /**
   * The key is the material object itself, so two materials that look alike but are separate
   * objects give two meshes. One object for each surface needs `materials` to hand out the same
   * object for the same look.
   */
  readonly #surfaces = new Map<Material, Surface>();
  readonly #lines = new Map<Material, Lines>();

  surface(material: Material): Surface {
    const surface = this.#surfaces.get(material) ?? new Surface();
    this.#surfaces.set(material, surface);
    return surface;
  }

  lines(material: Material): Lines {
    const lines = this.#lines.get(material) ?? new Lines();
    this.#lines.set(material, lines);
    return lines;
  }

  group(): Group {
    const group = new Group();
    for (const [material, surface] of this.#surfaces) {
      const geometry = surface.geometry();
      // A surface can be asked for and stay empty, as the one for pads does when no opening has a
      // pad. Such a surface gets no mesh.
      if (!geometry) continue;
      // Lines have none either: so both are drawn by one program.
      if (material instanceof MeshBasicMaterial) geometry.deleteAttribute('normal');
      group.add(new Mesh(geometry, material));
    }
    for (const [material, lines] of this.#lines) {
      const geometry = lines.geometry();
      if (geometry) group.add(new LineSegments(geometry, material));
    }
    return group;
  }
}

export function newTankModel(model: TankRuleModel, filter: MapFilter, materials: Materials): TankModel {
  const { t, layout, er, plan, active } = model;
  const whole = buildTank3D(t, layout, er, plan, active);
  // From here on a ring weld may stand as several pieces. The tubes, the drum and the labels are
  // all made from this `scene`, so they agree on the pieces; using `whole` for one of them would
  // break that.
  const scene = { ...whole, seams: whole.seams.flatMap((seam) => asWelded(model, seam, whole.R)) };
  const { R, H, roofRise, panels, flats, seams, marks, openings } = scene;
  const [shell, level, fittings] = [new Parts(), new Parts(), new Parts()];

  const joints = shell.lines(materials.plain(JOINT));
  for (const panel of panels) {
    addPanel(shell.surface(materials.lit(panelFinish(panel))), R, panel);
    // Each panel draws only its edge at `th0`; its other edge gets a line from the panel that
    // starts there.
    const { x, z } = outwards(panel.th0);
    // With R = 5000 the line stands at 5002.5, which is 2.5 mm outside the shell, so that it does
    // not lie in the same surface as the plates.
    const joint = (y: number) => ({ x: JOINT_AT * R * x, y, z: JOINT_AT * R * z });
    joints.line(joint(panel.y0), joint(panel.y1));
  }
  const outlines = level.lines(materials.plain(OUTLINE));
  for (const flat of flats) addFlat(level.surface(materials.lit(flatFinish(flat))), outlines, flat);

  const tubes = seams.flatMap((seam): SeamTube[] => {
    // A tube needs two points at least. A seam with fewer is neither drawn nor found by the
    // pointer.
    if (seam.pts.length < 2) return [];
    const status = statusOf(model, seam);
    // A seam without a weld status counts as pending, so the filter for pending seams keeps it.
    const isLeftOut = filter.state !== 'all' && (status?.state ?? 'pending') !== filter.state;
    // An inactive seam takes the ghost colour whatever its status, while one that only the filter
    // leaves out keeps its own colour. Both share the flag in the second argument.
    const material = materials.plain(seam.active ? colorOf(status) : GHOST.color, !seam.active || isLeftOut);
    const { key, code, pts } = seam;
    const radius = radiusOf(seam);
    const square = seam.view === 'shell' ? { square: squareToShell } : {};
    addTube(fittings.surface(material), { pts, radius, sides: 6, ...square });
    // Seams left out by the filter are returned too, so they can still be picked. The radius is
    // the one drawn, which keeps picture and pointer in step.
    return [{ key, code, pts, radius, label: seam.label }];
  });

  for (const mark of marks) {
    // Unlike the seams, marks of another kind are not drawn at all.
    if (filter.kind !== 'all' && mark.kind !== filter.kind) continue;
    const color = markLineColor(mark.status);
    if (mark.pts && mark.pts.length > 1) addLongFilm(fittings.surface(materials.plain(color)), mark.pts);
    else addFilm(fittings.surface(materials.lit(film(color))), mark);
  }
  for (const opening of openings)
    addOpening(fittings.surface(materials.lit(NECK)), fittings.surface(materials.lit(PAD)), opening);
  return {
    size: { R, H, roofRise },
    drum: drumOf(scene),
    shell: shell.group(),
    flats: level.group(),
    fittings: fittings.group(),
    tubes,
    labels: tankLabels(model, scene),
  };
}

/** Otherwise a weld whose segments are all accepted would look as if it were still to be made. */
function asWelded({ layout, st }: TankRuleModel, seam: SceneSeam, R: number): SceneSeam[] {
  const isRing = seam.kind === 'SB' || seam.kind === 'RS';
  // One segment with a weld of its own is enough to split the whole ring. The segments without one
  // then take the status of the seam through `statusOf`.
  const isInPieces = isRing && segmentsOf(layout, seam.key).some(({ key }) => st.has(key));
  return isInPieces ? ringPieces(layout, seam, R) : [seam];
}

/**
 * In mm. Ring welds are the thickest; a change here also changes how close the pointer must come.
 */
const radiusOf = ({ kind, view }: SceneSeam): number => {
  if (kind === 'SB' || kind === 'RS') return 60;
  return view === 'shell' ? 45 : 35;
};
