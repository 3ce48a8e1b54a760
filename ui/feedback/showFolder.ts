import { errText } from '#model/errText.ts';
import { notifyError } from './notifyError.ts';

/** Tells the failure of a request that opens a folder in the file manager. */
export async function showFolder(opened: Promise<string>): Promise<void> {
  const failure = await opened.catch(errText);
  if (failure !== '') notifyError(failure);
}
