/*
 * Reads templates and lets administrators publish, change and remove them. Reads go straight to
 * the link, whereas changes run through manage, which asks for a user first and words a refused
 * permission in terms of templates. Input travels as a form, because the document and the
 * thumbnail are sent as files.
 */
import { recordsOf, type Stored } from '#model/read.ts';
import { NotFoundError, PermissionError } from '../provider/errors.ts';
import { libText } from '../provider/libText.ts';
import type { TemplateFile, TemplateInput, TemplateMeta } from '../provider/records.ts';
import { recordsPath } from '../rest.ts';
import { formOf } from './form.ts';
import type { ServerLink } from './ServerLink.ts';
import { mapTemplate } from './serverRecords.ts';

const TEMPLATES = recordsPath('templates');

export function templatesOf(link: ServerLink) {
  // fileUrl is passed on as a plain function and would lose its link without bind.
  const mapped = (record: Stored): TemplateMeta => mapTemplate(record, link.fileUrl.bind(link));
  // Looks at the session on each call, so signing in as somebody else counts at once.
  const canManageTemplates = (): boolean => link.session?.user.role === 'admin';

  // needUser stands outside the try, so its error passes unchanged. The await is needed: with a
  // bare return a rejected job would bypass the catch.
  async function manage<Result>(job: () => Promise<Result>): Promise<Result> {
    link.needUser();
    try {
      return await job();
    } catch (error) {
      throw error instanceof PermissionError ? templateError(error) : error;
    }
  }
  function templateError({ code }: PermissionError) {
    // What an administrator may not change is no longer there.
    return code === 'recordDenied' && canManageTemplates()
      ? new NotFoundError(libText('templateMissing'), 'templateMissing')
      : new PermissionError(libText('templateAdminOnly'), 'templateAdminOnly');
  }
  return {
    canManageTemplates,
    async listTemplates(): Promise<TemplateMeta[]> {
      const { items } = await link.json(TEMPLATES, { query: { perPage: 200, sort: 'category,title' } });
      return recordsOf(items).map(mapped);
    },
    async getTemplate(id: string): Promise<TemplateFile> {
      const record = await link.json(recordsPath('templates', id));
      return { meta: mapped(record), vnl: await link.fileText('templates', record, 'vnl') };
    },
    publishTemplate: (input: TemplateInput): Promise<TemplateMeta> =>
      manage(async () => mapped(await link.json(TEMPLATES, { method: 'POST', body: templateForm(input) }))),
    updateTemplate: (id: string, input: TemplateInput): Promise<TemplateMeta> =>
      manage(async () => {
        const body = templateForm(input);
        return mapped(await link.json(recordsPath('templates', id), { method: 'PATCH', body }));
      }),
    removeTemplate: (id: string): Promise<void> =>
      manage(async () => void (await link.request(recordsPath('templates', id), { method: 'DELETE' }))),
  };
}

/**
 * What is undefined is left out by formOf, so an update with only a category sends nothing about
 * title or files. An empty text is sent, and an empty vnl still becomes a file.
 */
const templateForm = ({ title, category, description, vnl, thumbPng }: TemplateInput): FormData =>
  formOf({
    title,
    category,
    description,
    vnl: vnl === undefined ? undefined : { name: 'template.vnl', type: 'application/json', content: vnl },
    thumb: thumbPng && { name: 'thumb.png', type: 'image/png', content: thumbPng },
  });
