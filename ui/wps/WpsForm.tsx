import { type ReactNode, useMemo } from 'react';
import type { DrawingDocument } from '#model/drawing/document.ts';
import { regimeFor } from '#model/drawing/regime.ts';
import { type FormSection, formTemplate, TEMPLATE_SECTIONS } from '#model/wps/formTemplates.ts';
import { changeDrawing } from '#ui/drawing/changeDrawing.ts';
import { useStore } from '#ui/drawing/store.ts';
import { ScopeCalculator } from '#ui/findings/ScopeCalculator.tsx';
import type { ScopeState } from '#ui/findings/scopeState.ts';
import { useWpsFindings } from '#ui/findings/useFindings.ts';
import { FormRow } from '#ui/kit/forms/FormRow.tsx';
import { FormSheet } from '#ui/kit/forms/FormSheet.tsx';
import { PageFoot } from '#ui/print/PageFoot.tsx';
import { FieldPlace } from '#ui/records/fields/FieldPlace.tsx';
import { useTexts } from '#ui/text/texts.ts';
import { DrawingCards } from './DrawingCards.tsx';
import { type FormTerms, FormTermsContext } from './fields/formTerms.ts';
import { formNumber } from './formHeader.ts';
import { HeaderRow } from './HeaderRow.tsx';
import { JointCard } from './JointCard.tsx';
import { MaterialCard } from './MaterialCard.tsx';
import { PassTable } from './PassTable.tsx';
import type { RowMode } from './passLines.ts';
import { PqrCard } from './pqr/PqrCard.tsx';
import { FillerCard, HeatCards, PqrReferenceCard, SectionCard } from './SectionCards.tsx';
import { SizeCard } from './SizeCard.tsx';
import { TEXTS } from './texts.ts';

interface WpsFormProps {
  doc: DrawingDocument;
  mode: RowMode;
  scope: ScopeState;
  /** This is the copy that is printed. */
  printed?: boolean;
  tools?: ReactNode;
}

/** The procedure of a drawing on the form of its standard. */
export function WpsForm({ doc, mode, scope, printed, tools }: WpsFormProps) {
  const { wps, settings } = doc;
  const findings = useWpsFindings(doc);
  const template = formTemplate(wps.header.template);
  const number = formNumber(doc);
  const regime = regimeFor(doc);
  const { units } = settings;
  const loaded = useStore((state) => state.loadedRevision);
  const terms = useMemo(
    (): FormTerms => ({
      template,
      regime,
      units,
      // A text that was being typed when another drawing took the place of this one must not end up there.
      edit: (...step) => useStore.getState().loadedRevision === loaded && changeDrawing(...step),
    }),
    [template, regime, units, loaded],
  );

  const about = { wps, findings: findings.all };
  const sections: Record<FormSection, ReactNode> = {
    drawings: <DrawingCards doc={doc} prefix={printed ? 'wpsPaper' : 'wps'} />,
    joint: (
      <FormRow>
        <JointCard doc={doc} findings={findings} />
        <SizeCard size={wps.size} />
      </FormRow>
    ),
    materials: <MaterialCard doc={doc} findings={findings} />,
    filler: <FillerCard wps={wps} />,
    gas: <SectionCard name="gas" {...about} />,
    params: <PassTable doc={doc} mode={mode} findings={findings} printed={printed} />,
    technique: <SectionCard name="technique" {...about} />,
    thermal: <HeatCards {...about} />,
    pwht: null, // stands beside the one before it
    pqrRef: <PqrReferenceCard doc={doc} />,
    pqrTests: <PqrCard pqr={doc.pqr} />,
    scope: <ScopeCalculator doc={doc} scope={scope} />,
  };
  const [title, standard] = useTexts(TEXTS).titles[template].split(' · ');
  return (
    <FormTermsContext value={terms}>
      {printed && <PageFoot of={whichForm({ ...wps.header, number })} />}
      <FormSheet title={title} note={standard} tools={tools}>
        <HeaderRow header={wps.header} number={number} qualificationStandard={wps.qualificationStandard} />
        {TEMPLATE_SECTIONS[template].map((section) => (
          <FieldPlace key={section} enter={false}>
            {sections[section]}
          </FieldPlace>
        ))}
      </FormSheet>
    </FormTermsContext>
  );
}

const whichForm = ({ number, revision, project }: DrawingDocument['wps']['header']): string =>
  [number, revision && `Rev. ${revision}`, project].filter(Boolean).join(' · ');
