// A storage tank under construction: its welds on their seams, signed off but for a few, with films that the rules ask for
// and others that people have put there.
import { maxDay } from '#model/days.ts';
import { setSeams } from '#model/tank/links/seamEdits.ts';
import { syncTankLinks } from '#model/tank/links/syncTankLinks.ts';
import type { MarkSource } from '#model/tank/record/ndtMark.ts';
import type { MarkStateEntry } from '#model/tank/record/seamEntry.ts';
import type { TankDefinition } from '#model/tank/record/tank.ts';
import { setApproval } from '#model/weldlog/approval/approval.ts';
import type { WeldLogProject } from '#model/weldlog/record/project.ts';
import type { WeldRecord } from '#model/weldlog/record/weld.ts';
import { latestResult, weldStatus } from '#model/weldlog/status/weldStatus.ts';
import { withTanks } from '#model/weldlog/tankViews.ts';
import { demoId } from '../calendar.ts';
import { DEMO_PERSON, DEMO_PERSON_B } from '../firm.ts';
import { DEMO_LOGO_PNG } from '../logo.ts';
import { accepted, type DayAt, type Examine, ordered, rejected } from './examinationDays.ts';
import { tankHeader } from './requestHeaders.ts';
import { siteProject } from './siteProject.ts';
import { tankWelds } from './tankWelds.ts';

/**
 * The requests run from the oldest to the newest, each on the result of the one before. V2-03 is
 * rejected in the second and accepted in the third. V1-09 is rejected only today, and
 * `filmDecisions` later looks up that result. N-M1-2 and H1 stay without an answer.
 */
export function tankProject(day: DayAt, examine: Examine): WeldLogProject {
  let project = siteProject('Tank T-01 (ham petrol)', day, -9, {
    id: demoId('p', 'tank'),
    discipline: 'Tank',
    code: 'API 650',
    mode: 'basic',
    diameterUnit: 'mm',
    logos: { left: DEMO_LOGO_PNG },
    requestHeader: tankHeader(),
    welds: tankWelds(day),
  });
  project = examine(project, { on: -5, resultsOn: -4 }, [
    accepted('V1-03', 'RT'),
    accepted('V1-06', 'RT'),
    accepted('B-01', 'VB'),
    accepted('B-02', 'VB'),
  ]);
  project = examine(project, { on: -3, resultsOn: -2 }, [
    rejected('V2-03', 'RT', { defects: '2011', location: 'V2-03 + 300–450 mm', resultNote: 'Gözenek' }),
    accepted('A-02', 'RT'),
    accepted('B-03', 'VB'),
  ]);
  return examine(project, { on: -1, resultsOn: 0 }, [
    accepted('V2-03', 'RT', 'R1 sonrası'),
    rejected('V1-09', 'RT', { defects: '401', location: '1200–1350 mm', resultNote: 'Ergime yetersizliği' }),
    accepted('SB', 'MT'),
    ordered('N-M1-2', 'MT'),
    ordered('H1', 'RT'),
  ]);
}

const INSPECTOR = 'TPI Müfettişi';
/**
 * These stay unsigned even when their status would allow approval.
 */
const SIGNED_BY_NOBODY = ['V1-05', 'V2-05', 'N-M1-1'];
const WITHOUT_CLIENT = 'V1-06';

/**
 * Signs only welds that are accepted or whose repair is in order; any other weld comes back
 * unchanged. The client's approval is set on the weld that already has the third party's, so both
 * are kept.
 */
function approved(weld: WeldRecord, yesterday: string): WeldRecord {
  const status = weldStatus(weld);
  if ((status !== 'accepted' && status !== 'repairOk') || SIGNED_BY_NOBODY.includes(weld.weldNo)) return weld;
  // Nobody signs before the last result is in. The usual date is yesterday, but V2-03 has a result
  // from today and is therefore signed today.
  const date = maxDay(yesterday, ...weld.ndt.map((result) => result.date)) ?? yesterday;
  const byThirdParty = setApproval(weld, 'tpi', { state: 'approved', name: INSPECTOR, date });
  if (weld.weldNo === WITHOUT_CLIENT) return byThirdParty;
  return setApproval(byThirdParty, 'client', { state: 'approved', name: DEMO_PERSON_B, date });
}

/** One film of each kind of source that a film can have. */
function filmSources({ requests }: WeldLogProject, day: DayAt): Record<string, MarkSource> {
  const rule = { kind: 'rule', standard: 'API 650', edition: '2025' } as const;
  // The prefix 'wt' has to match the ids of the tank's welds. If it did not, no request would be
  // found and `requestNo` would be empty.
  const isOfV203 = ({ weldId }: { weldId: string }) => weldId === demoId('wt', 'V2-03');
  // Keyed by seam, with courses counted from 0, so 'V:1:3' is the seam of weld V2-03. Its request
  // is the first one that contains that weld, the one of day -3, which is also the day in `at`;
  // the later request after the repair is not meant.
  return {
    'V:0:3': {
      ...rule,
      clause: '8.1.2.2 b',
      page: 179,
      note: '10–25 mm düşey dikiş, her T-kesişim; en alt kuşakta 2 spot',
    },
    'V:0:6': {
      ...rule,
      clause: '8.1.2.2 b',
      page: 179,
      note: 'en alt kuşak düşey dikişi — tabana olabildiğince yakın spot',
    },
    'AS:2': { ...rule, clause: '8.1.2.9', page: 181, note: 'annular radyal dikiş, dış kenarda ≥ 150 mm film' },
    'V:0:9': {
      kind: 'manual',
      by: DEMO_PERSON,
      at: `${day(-2)}T09:30:00`,
      note: 'Alıcı müfettişi yeri seçti (8.1.2.7)',
    },
    'V:1:3': {
      kind: 'request',
      requestNo: requests.find(({ items }) => items.some(isOfV203))?.no ?? '',
      at: `${day(-3)}T16:00:00`,
    },
    'H:0': { kind: 'import', note: 'RT planı (Excel) — müşteri ITP rev.B', at: `${day(-4)}T10:00:00` },
  };
}

/** The inspector has moved a film that the rules ask for, and dismissed one of the two that its reject has added. */
function filmDecisions({ welds }: WeldLogProject, day: DayAt): Record<string, MarkStateEntry> {
  const weld = welds.find(({ weldNo }) => weldNo === 'V1-09');
  // The result from the first cycle, the reject of V1-09. Without the weld or a result this is
  // undefined, and the spread below then leaves `resultId` out.
  const resultId = weld && latestResult(weld, 'RT', 0)?.id;
  // Decisions are found by the exact key of the film, so this string must equal the key the rules
  // produce for the seam. The added film has the same key with ':xL' at its end.
  const film = 'auto:V:0:9:RT:lowRand';
  return {
    [film]: {
      pos: 1275,
      seam: 'V:0:9',
      movedBy: INSPECTOR,
      movedAt: `${day(-3)}T11:00:00`,
      ...(resultId && { resultId }),
    },
    [`${film}:xL`]: {
      dismissed: {
        reason: 'Filmde kusur ile alt kenar arasında ≥ 75 mm sağlam kaynak (8.1.6)',
        by: INSPECTOR,
        at: `${day(0)}T09:15:00`,
      },
    },
  };
}

/** The project with its tank, whose seams have found their welds. */
export function withTankMap(project: WeldLogProject, tank: TankDefinition, day: DayAt): WeldLogProject {
  // Approvals are set before the tank is attached, so the linked project already carries the
  // signed welds. This must run after all examinations, because `approved` reads their results.
  const welds = project.welds.map((weld) => approved(weld, day(-1)));
  const linked = syncTankLinks(withTanks({ ...project, welds }, [tank]));
  // Each seam gets one mark, whose key is made of the source, the seam and the method, such as
  // 'rule:V:0:3:RT:1'. `auto: false` sets it apart from the films whose keys begin with 'auto'.
  const films = Object.entries(filmSources(project, day)).map(([seam, source]) => {
    const key = `${source.kind}:${seam}:RT:1`;
    return [seam, { marks: [{ key, method: 'RT', extent: 'spot', auto: false, source } as const] }] as const;
  });
  // Continues from the tank as the sync left it, so that the links to the welds are kept; the tank
  // passed in is only the fallback. The marked tank then replaces it in the project.
  const marked = setSeams(linked.tank ?? tank, films);
  return withTanks(linked, [{ ...marked, markState: filmDecisions(linked, day) }]);
}
