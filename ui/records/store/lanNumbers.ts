// Numbers that no two installations may give. In the LAN the server gives them, else each store works out its own.
import type { CounterRequest } from '#bridge/lan.ts';

type Allocate = (wanted: CounterRequest) => Promise<string> | undefined;
let allocate: Allocate = () => undefined; // the LAN is off

/** The LAN asks its server while that can be reached, and answers nothing otherwise. */
export function allocateNumbersBy(next: Allocate): void {
  allocate = next;
}

/** Nothing when there is no server to ask: then the number is worked out here. */
export const allocNumber: Allocate = (wanted) => allocate(wanted);
