import type { ComponentProps } from 'react';
import { type FormSection as SectionId, sectionRef } from '#model/wps/formTemplates.ts';
import { FormSection } from '#ui/kit/forms/FormSection.tsx';
import { useFormTerms } from './formTerms.ts';

interface CardProps extends Omit<ComponentProps<typeof FormSection>, 'reference'> {
  section: SectionId;
}

/** A section of the form. On the forms of ASME its title names the article. */
export function Card({ section, ...rest }: CardProps) {
  const { template } = useFormTerms();
  return <FormSection reference={sectionRef(template, section)} {...rest} />;
}
