import { withReason } from '#ui/text/failure.ts';
import { showToast } from './toast.ts';

/** Saves something and tells how that ended. A cancelled dialog answers nothing, and nothing is said. */
export async function told<Answer>(
  save: () => Promise<Answer>,
  done: string | ((answer: NonNullable<Answer>) => string),
  failed: string,
): Promise<void> {
  try {
    const answer = await save();
    if (answer) showToast(typeof done === 'function' ? done(answer) : done);
  } catch (error) {
    showToast(withReason(failed, error), true);
  }
}
