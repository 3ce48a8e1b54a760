interface FilePart {
  name: string;
  type: string;
  content: BlobPart;
}
/** Several texts are several parts of the same name. */
export type FormPart = string | FilePart | readonly string[] | undefined;

/** What has no value is left out. */
export function formOf(parts: Readonly<Record<string, FormPart>>): FormData {
  const form = new FormData();
  for (const [field, part] of Object.entries(parts))
    for (const value of [part ?? []].flat()) {
      if (typeof value === 'string') form.append(field, value);
      else form.append(field, new File([value.content], value.name, { type: value.type }));
    }
  return form;
}
