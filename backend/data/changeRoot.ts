// The user moves the data root to another folder, or opens one that has data already.
import path from 'node:path';
import { exists } from '#backend/files/missingFile.ts';
import { isInside, samePath } from '#backend/files/pathTests.ts';
import { pickFolder } from '#backend/platform/dialogs.ts';
import type { AppWindow } from '#backend/platform/window.ts';
import type { ChangedRoot } from '#bridge/data.ts';
import { DATA_KINDS } from '#bridge/records.ts';
import { toldError } from '#model/errText.ts';
import type { DataService } from './DataService.ts';
import { DataStore } from './DataStore.ts';
import { givenRoot, rememberRoot, savedRoot } from './dataLocation.ts';
import { switchData } from './dataSwitch.ts';
import type { FileWork } from './FileWork.ts';
import { notice } from './notices.ts';
import { areLeftByMove, RootCopy } from './RootCopy.ts';
import { saveNow } from './recordChannels.ts';

export async function changeRoot(
  data: DataService,
  window: AppWindow | null,
  work?: FileWork,
): Promise<ChangedRoot | null> {
  await refuseWhenFixed(data);
  const chosen =
    window && (await pickFolder(window, { title: { tr: 'Veri klasörü seçin', en: 'Choose the data folder' } }));
  if (!chosen) return null;
  const target = path.basename(chosen).toLowerCase() === 'trivane' ? chosen : path.join(chosen, 'Trivane');
  return moveRoot(data, window, path.resolve(target), work);
}

/** Moves the data there, or opens what is there when the user agrees. Without a window nobody can: nothing changes. */
export async function moveRoot(
  data: DataService,
  window: AppWindow | null,
  target: string,
  work?: FileWork,
): Promise<ChangedRoot | null> {
  // A root on a disk that has gone can't be opened, but it can be left.
  const old = await data.realDataStore().catch(() => null);
  const root = old?.root ?? (await savedRoot(data.appData));
  if (samePath(target, root)) return { root, changed: false };
  if (isInside(root, target) || isInside(target, root))
    throw toldError(
      'Yeni klasör mevcut veri klasörünün içinde (veya tersi) olamaz.',
      'The new folder can’t be inside the present data folder, or contain it.',
    );

  const next = new DataStore(target);
  const there: string[] = [];
  for (const kind of DATA_KINDS) if (await exists(next.file(kind))) there.push(next.file(kind));
  // What a killed move has left is copied anew, as long as there is something to copy.
  const hasData = there.length > 0 && !(old && (await areLeftByMove(target, there)));
  if (hasData && !(window && (await mayUseItsData(window, target, root)))) return null;
  const copy = old && !hasData ? new RootCopy(root, target, () => window?.closed === true) : null;
  await copy?.most(work);
  return switchData(data, window, async () => {
    await refuseWhenFixed(data);
    await copy?.rest();
    await next.init();
    await rememberRoot(data.appData, target, true);
    await copy?.end();
    data.setRealStore(next);
    const copied = copy?.copied ?? 0;
    const changed = notice('rootChanged', { target, copied, old: root });
    data.queueNotice({ ...changed, text: changed.text.replace(' (0 dosya kopyalandı)', '') });
    return {
      answer: { root: target, changed: true, copied },
      saveHeld: (kind, text) => saveNow(data, kind, text, undefined, { into: copy || !old ? next : old }),
    };
  });
}

async function refuseWhenFixed(data: DataService): Promise<void> {
  if (givenRoot())
    throw toldError(
      'Veri klasörünü TRIVANE_DATA_ROOT değişkeni belirliyor; burada değiştirilemez.',
      'The variable TRIVANE_DATA_ROOT names the data folder; it can’t be changed here.',
    );
  if (data.demoActive)
    throw toldError(
      'Demo modunda veri klasörü değiştirilemez; önce demoyu bitirin.',
      'The data folder can’t be changed during the demo; end the demo first.',
    );
  if (await data.lanOn()?.blocksRootChange())
    throw toldError(
      'Yerel ağ (sunucu / istemci) modu açıkken veri klasörü değiştirilemez; önce Araçlar → Ağ’dan modu kapatın.',
      'The data folder can’t be changed while the local network (server / client) is on; turn it off in Tools → Network first.',
    );
}

async function mayUseItsData(window: AppWindow, target: string, root: string): Promise<boolean> {
  const answer = await window.ask({
    message: {
      tr: 'Seçilen klasörde zaten Trivane verisi var.',
      en: 'The chosen folder already has data of Trivane.',
    },
    detail: {
      tr: `${target}\n\nMevcut verileriniz kopyalanmaz ve silinmez (${root} yerinde kalır). Uygulama hedefteki veriyle açılır.`,
      en: `${target}\n\nYour present data is neither copied nor deleted (it stays in ${root}). The application opens with the data that is there.`,
    },
    buttons: [
      { tr: 'Hedefteki veriyi kullan', en: 'Use the data there' },
      { tr: 'Vazgeç', en: 'Cancel' },
    ],
    defaultId: 1,
    cancelId: 1,
  });
  return answer === 0;
}
