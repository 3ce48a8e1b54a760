// What the tool pages show when the demo starts. Numbers stand as a Turkish user types them.
import { listRow } from '#model/calc/consumables/listRow.ts';
import type { JointSection } from '#model/calc/consumables/sectionArea.ts';
import { pipeWeldLength } from '#model/calc/consumables/weldLengths.ts';
import { DEMO_PERSON } from '../firm.ts';
import { demoKey } from '../keys.ts';

/**
 * A V groove whose gap, root face and cap are the same for all welds below that use it; only
 * thickness and angle vary. The plates keep 60 degrees, the pipes pass 75.
 */
const vGroove = (t: number, angle = 60): JointSection => ({
  joint: 'V',
  t,
  gap: 2,
  rootFace: 1.5,
  angle,
  cap: 2,
  capOverlap: 1.5,
  rootReinf: 1,
});

/** Around the tank, in m. */
const GIRTH = Math.PI * 10;

/**
 * The first weld is the one that the consumables calculator is filled with in ENTRIES: 10.97
 * thick, 75 degrees, 20 welds on a 168.3 pipe, 3.2 electrode. Change both together, as numbers
 * with a point here and as typed text with a comma there. The two seams around the tank share
 * GIRTH, about 31.4 m.
 */
const WELDS: readonly Parameters<typeof listRow>[0][] = [
  {
    label: 'Boru 6" Sch 80 alın — 20 kaynak (141/111)',
    process: '111',
    section: vGroove(10.97, 75),
    length: pipeWeldLength(168.3, 20),
    electrodeDia: 3.2,
  },
  {
    label: 'Boru 4" Sch 80 alın — 8 kaynak (141 kök)',
    process: '141',
    section: vGroove(8.56, 75),
    length: pipeWeldLength(114.3, 8),
    gasFlow: 10,
  },
  { label: 'Tank T-01 gövde düşey dikişler t10 (135)', process: '135', section: vGroove(10), length: 24, gasFlow: 16 },
  {
    label: 'Tank T-01 çevresel dikiş X t10 (135)',
    process: '135',
    section: { joint: 'X', t: 10, gap: 2, rootFace: 2, angle: 60, cap: 1.5 },
    length: GIRTH,
    gasFlow: 16,
  },
  {
    label: 'Tank çatı–gövde köşe a5 (136)',
    process: '136',
    section: { joint: 'fillet', t: 6, throat: 5, convexity: 1 },
    length: GIRTH,
    gasFlow: 18,
  },
];

/** The entries of the calculators; what is not given has its usual value. */
const ENTRIES: Readonly<Record<string, Readonly<Record<string, string>>>> = {
  consumables: {
    proc: '111',
    joint: 'V',
    t: '10,97',
    gap: '2',
    rf: '1,5',
    angle: '75',
    lenMode: 'pipe',
    nps: '6',
    sch: '80',
    od: '168,3',
    pipeCount: '20',
    eDia: '3,2',
    label: '',
  },
  acceptance: { code: 'b31.3', t: '10,97', od: '168,3', method: 'RT', check: '', h: '1,5' },
  heat: { proc: '135', regime: 'ISO', U: '26,5', I: '240', mode: 'time', len: '300', sec: '75' },
  sampling: { mode: 'count', total: '40', pct: '10' },
  preheat: { method: 'EN', cetMode: 'direct', cet: '0,35' },
  pipe: { nps: '6', sch: '80' },
  hardness: { scale: 'HV', value: '248' },
  pressure: { code: 'B31.3-hydro', p: '16', unit: 'bar', st: '', sd: '' },
};

/** The values of the page's storage by their keys. In the chat, what was written later is new. */
export function buildDemoLocalSeeds(chatSeen: string): Record<string, string> {
  // A weld for which listRow gives nothing is dropped, since flatMap adds no entry for an empty
  // list; left in, it would stand as null in the stored JSON.
  const list = WELDS.flatMap((weld, place) => listRow(weld, place) ?? []);
  const seeds: [key: string, text: string][] = [
    ['vnl.tools.consumables.list', JSON.stringify(list)],
    ...Object.entries(ENTRIES).map(([tool, entries]): [string, string] => [
      `vnl.tools.${tool}`,
      JSON.stringify(entries),
    ]),
    ['vnl.tools.tab', 'weldlog'],
    ['vnl.welders.signer', DEMO_PERSON],
    ['vnl.chat.seen', chatSeen],
  ];
  // Keys get the demo's form in this one place, so the list above uses the plain names:
  // 'vnl.tools.consumables' is stored as 'vnl.demo.tools.consumables'. The list and the calculator
  // entries are JSON, while the tab, the signer and the chat time are bare strings that must not
  // be parsed.
  return Object.fromEntries(seeds.map(([key, text]) => [demoKey(key), text]));
}
