import { readdir } from 'node:fs/promises';
import path from 'node:path';
import type { DataService } from '#backend/data/DataService.ts';
import { chosenRoot, defaultRoot } from '#backend/data/dataLocation.ts';
import { readSettings } from '#backend/files/settingsFile.ts';
import type { DemoRequests, DemoStatus, OnboardingRecord } from '#bridge/demo.ts';
import type { Handlers } from '#bridge/requests.ts';
import { EXT } from '#model/drawing/drawingPath.ts';
import { hasExt } from '#model/fileName.ts';
import { textOf } from '#model/read.ts';
import type { Demo } from './Demo.ts';
import { detectExistingUser, ONBOARDING_FILE } from './existingUser.ts';

export function demoHandlers(data: DataService, demo: Demo): Handlers<DemoRequests> {
  return {
    'demo:status': () => status(data, demo),
    'demo:start': (language) => demo.start(language === 'en' ? 'en' : 'tr'),
    'demo:end': () => demo.end(),
    'demo:onboarding': (choice, done) => demo.remember(choice === 'demo' ? 'demo' : 'empty', done !== false),
  };
}

async function status(data: DataService, demo: Demo): Promise<DemoStatus> {
  const onboarding = await readOnboarding(data.appData).catch(() => null);
  const { existing, evidence } = await detectExistingUser(data.appData, await realRoot(data));
  const drawings = demo.demoDrawingsDir();
  const names = drawings === null ? [] : await readdir(drawings).catch((): string[] => []);
  return {
    ...demo.state,
    root: demo.root(),
    onboarding,
    existingUser: existing,
    evidence,
    drawings: names.filter((name) => hasExt(name, EXT)).sort(),
  };
}

/** During a demo nobody needs the user's data, so it is not opened. */
async function realRoot(data: DataService): Promise<string> {
  const opened = data.demoActive ? null : await data.realDataStore().catch(() => null);
  return opened?.root ?? ((await chosenRoot(data.appData).catch(() => '')) || defaultRoot());
}

async function readOnboarding(appData: string): Promise<OnboardingRecord | null> {
  const { done, choice, at } = (await readSettings(path.join(appData, ONBOARDING_FILE))).values;
  if (typeof done !== 'boolean') return null;
  return { done, choice: choice === 'demo' ? 'demo' : 'empty', at: textOf(at) };
}
