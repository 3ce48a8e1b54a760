// What a request gives to others: its form for the NDT company, and its rows as a list.
import { requestFormFile, requestResultsFile } from '../../../model/archive/archivePaths.ts';
import type { NdtRequest } from '../../../model/weldlog/ndtRequest.ts';
import type { WeldLogProject } from '../../../model/weldlog/project.ts';
import { requestForms } from '../../../model/weldlog/requests/requestForms.ts';
import { requestToSheet } from '../../../model/weldlog/requests/requestSheet.ts';
import { archivedProject } from '../../archive/projectArchive.ts';
import { currentLanguage } from '../../text/language.ts';
import { printOutput, saveSheets, saveWorkbook } from '../outputs/saveOutput.ts';
import { buildRequestFormXlsx } from '../requestForm/buildRequestFormXlsx.ts';
import { REQUEST_FORM_PAPER, RequestFormPrint } from '../requestForm/RequestFormPrint.tsx';

type Output = (project: WeldLogProject, request: NdtRequest) => Promise<void>;

const formName = ({ no }: NdtRequest) => `${no}-Talep-Formu`;

export const saveRequestForm: Output = (project, request) =>
  saveWorkbook(
    () => buildRequestFormXlsx(requestForms(project, request, currentLanguage()), project.logos),
    formName(request),
    requestFormFile(archivedProject(project), request, 'xlsx'),
  );

export const printRequestForm: Output = (project, request) =>
  printOutput(
    () => <RequestFormPrint forms={requestForms(project, request, currentLanguage())} logos={project.logos} />,
    REQUEST_FORM_PAPER,
    formName(request),
    requestFormFile(archivedProject(project), request, 'pdf'),
  );

export const saveRequestList: Output = (project, request) =>
  saveSheets(() => [requestToSheet(project, request, currentLanguage())], `${request.no}-liste`);

export const saveRequestResults: Output = (project, request) =>
  saveSheets(
    () => [requestToSheet(project, request, currentLanguage(), true)],
    `${request.no}-sonuclar`,
    requestResultsFile(archivedProject(project), request),
  );
