// The procedure qualification record of a drawing: the test coupon, its values and results.

export type TestResult = 'pass' | 'fail' | null;

/** The values that a qualification was tested with. */
export interface PqrRefSection {
  number: string;
  process: string;
  currentType: string;
  polarity: string;
  heatInputMin: string;
  heatInputMax: string;
  preheat: string;
  interpass: string;
  pwht: string;
  fNo: string;
  aNo: string;
  pNo: string;
  group: string;
  thickness: string;
  diameter: string;
  position: string;
}
export interface TensileRow {
  id: string;
  specimen: string;
  width: string;
  thickness: string;
  area: string;
  maxLoad: string;
  rm: string;
  fracture: string;
  result: TestResult;
}
export interface BendRow {
  id: string;
  specimen: string;
  type: string;
  mandrel: string;
  angle: string;
  result: TestResult;
  note: string;
}
export interface ImpactRow {
  id: string;
  specimen: string;
  location: string;
  notch: string;
  size: string;
  temperature: string;
  e1: string;
  e2: string;
  e3: string;
  result: TestResult;
}
export interface HardnessRow {
  id: string;
  location: string;
  values: string;
  result: TestResult;
}
export interface NdtRow {
  id: string;
  method: string;
  report: string;
  result: TestResult;
}
export interface PqrRecord {
  number: string;
  date: string;
  wpsRef: string;
  laboratory: string;
  labReport: string;
  witness: string;
  body: string;
  variables: PqrRefSection;
  tensile: TensileRow[];
  bend: BendRow[];
  impact: ImpactRow[];
  hardness: HardnessRow[];
  ndt: NdtRow[];
  macro: { result: TestResult; note: string };
  fillet: { fracture: string; macro: string; size: string; result: TestResult };
  result: TestResult;
  remarks: string;
}
