/** The drawing-library server, until the user names another. */
export const DEFAULT_SERVER_URL = 'https://library.trivane.example';

export function configuredServerUrl(): string {
  return DEFAULT_SERVER_URL;
}
