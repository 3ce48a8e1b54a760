import { FeatureUnavailableError, type LibraryFeature, NotFoundError } from '../provider/errors.ts';

/** A server that lacks the feature's collection has not been set up for it. */
export async function feature<Result>(name: LibraryFeature, job: Promise<Result>): Promise<Result> {
  try {
    return await job;
  } catch (error) {
    throw error instanceof NotFoundError ? new FeatureUnavailableError(name) : error;
  }
}
