import { RotateCcw } from 'lucide-react';
import { useContext } from 'react';
import type { DrawingDocument } from '#model/drawing/document.ts';
import type { ScopeInputs } from '#model/wpsrules/scope/scopeLine.ts';
import { Button } from '#ui/kit/actions/Button.tsx';
import { Check } from '#ui/kit/entry/Check.tsx';
import { OnPaper } from '#ui/kit/entry/PaperText.tsx';
import { Segmented } from '#ui/kit/entry/Segmented.tsx';
import { FormSection } from '#ui/kit/forms/FormSection.tsx';
import { useTexts } from '#ui/text/texts.ts';
import styles from './ScopeCalculator.module.css';
import { ScopeChoices } from './ScopeChoices.tsx';
import { ScopeFields } from './ScopeFields.tsx';
import { ScopeLines } from './ScopeLines.tsx';
import { type ScopeEntries, type ScopeState, scopeDefaults, scopeInputs } from './scopeState.ts';
import { TEXTS } from './texts.ts';

interface ScopeCalculatorProps {
  doc: Pick<DrawingDocument, 'objects' | 'settings' | 'wps'>;
  /** From `useScopeState`. */
  scope: ScopeState;
}

/**
 * What a test qualifies. It starts from the drawing's procedure, and whatever is changed here leaves that alone. On paper
 * it stands only with a result.
 */
export function ScopeCalculator({ doc, scope }: ScopeCalculatorProps) {
  const text = useTexts(TEXTS).scope;
  const { mode, setMode, own, setOwn } = scope;
  const defaults = scopeDefaults(doc);
  const entries: ScopeEntries = { ...defaults, ...own };
  const { impactRequired, impactTested } = entries;
  const inputs = scopeInputs(mode, entries, doc.settings);
  const change = (changed: Partial<ScopeEntries>) => setOwn({ ...own, ...changed });
  if (useContext(OnPaper) && inputs === null) return null;
  return (
    <FormSection
      title={text.title}
      tools={
        <>
          <Segmented<ScopeInputs['mode']>
            aria-label={text.title}
            size={24}
            options={[
              { value: 'procedure', label: text.tabs.procedure },
              { value: 'welder', label: text.tabs.welder },
            ]}
            value={mode}
            onChange={setMode}
          />
          <Button
            size={24}
            icon={RotateCcw}
            title={text.fromDocHint}
            disabled={Object.keys(own).length === 0}
            onClick={() => setOwn({})}
          >
            {text.fromDoc}
          </Button>
        </>
      }
    >
      <div className={styles.card}>
        <div className={styles.entries}>
          <ScopeChoices mode={mode} entries={entries} onChange={change} />
          <ScopeFields mode={mode} entries={entries} defaults={defaults} units={doc.settings.units} onChange={change} />
          {mode === 'procedure' && (
            <div className={styles.impact}>
              <Check
                checked={impactRequired}
                onChange={(on) => change({ impactRequired: on, impactTested: on && impactTested })}
              >
                {text.impactReq}
              </Check>
              {impactRequired && (
                <Check checked={impactTested} onChange={(on) => change({ impactTested: on })}>
                  {text.impactDone}
                </Check>
              )}
            </div>
          )}
        </div>
        <ScopeLines inputs={inputs} />
      </div>
    </FormSection>
  );
}
