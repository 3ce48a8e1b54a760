/** Where the set-up program lies, in a folder for each version. There is none to download yet. */
const SITE = '';

let latestRelease: () => string | undefined = () => undefined;

/** Who looks for newer releases says which one is the latest. */
export function latestReleaseBy(next: typeof latestRelease): void {
  latestRelease = next;
}

/** Empty without a site. The version of a release comes from a server: it stays one part of the path. */
export const setupDownloadUrl = (running: string, site = SITE): string =>
  site && `${site}/${encodeURIComponent(latestRelease() ?? running)}/Trivane-Setup.exe`;
