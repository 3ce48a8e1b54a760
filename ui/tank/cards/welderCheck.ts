import type { WeldIssue } from '#model/weldlog/alerts/welderChecks.ts';
import type { RejectRate } from '#model/weldlog/statistics/rejectRates.ts';
import type { WelderRefs } from '#model/weldlog/welderRef.ts';

type Rate = Pick<RejectRate, 'welds' | 'examined' | 'rejected' | 'rejectRate'>;

/** What is known of the welders of a project. */
export interface WelderCheckInfo extends Pick<WelderRefs, 'lookup'> {
  /** The register has welders. */
  checked: boolean;
  /** The issues by the ids of the welds; undefined while no register is known. */
  issues: ReadonlyMap<string, readonly WeldIssue[]> | undefined;
  /** In this project, by the welder's code. */
  rates: ReadonlyMap<string, RejectRate>;
  /** Over all projects. */
  allRates: ReadonlyMap<string, Rate>;
  /** In %. */
  threshold: number;
}
