// What a test piece qualifies under the rules of its standard.
import { asmeProcedureScope } from './asmeProcedureScope.ts';
import { asmeWelderScope } from './asmeWelderScope.ts';
import { awsScope } from './awsScope.ts';
import { isoProcedureScope } from './isoProcedureScope.ts';
import { isoWelderScope } from './isoWelderScope.ts';
import type { ScopeInputs, ScopeLine } from './scopeLine.ts';

/**
 * Both AWS modes share one function, which receives the mode with the inputs.
 */
const SCOPES = {
  ISO: { procedure: isoProcedureScope, welder: isoWelderScope },
  ASME: { procedure: asmeProcedureScope, welder: asmeWelderScope },
  AWS: { procedure: awsScope, welder: awsScope },
};

/**
 * Cleans the position once for all standards, because it is looked up as a code: " pf" becomes
 * "PF". The caller's object is copied, not changed.
 */
export function scopeFromInputs(inputs: ScopeInputs): ScopeLine[] {
  const { regime, mode, position } = inputs;
  return SCOPES[regime][mode]({ ...inputs, position: position.trim().toUpperCase() });
}
