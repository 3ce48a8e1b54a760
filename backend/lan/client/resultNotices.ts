// What the user hears about an edit that the server has not taken as it was sent.
import { recordLabel } from '../../../model/sync/modules.ts';
import type { OpResult } from '../protocol/ops.ts';
import type { Edit } from './edits.ts';

export interface Notice {
  text: string;
  error: boolean;
}

export function noticesOf(
  { rk, mine }: Edit,
  { status, reason = '', record, renumbered, approvalDropped }: OpResult,
): Notice[] {
  const label = recordLabel(rk, mine ?? record?.d);
  if (status === 'conflict') {
    const text = `${label}: başka biri aynı anda değiştirdi; “Sunucudakini al” ya da “Benimkini yaz” seçin.`;
    return [{ text, error: true }];
  }
  if (status !== 'ok' && status !== 'merged') {
    const what = status === 'denied' ? 'yetkiniz yok' : 'geçersiz değişiklik';
    const rest = 'Değişiklik sunucuya yazılmadı (yerel kopyası “Veri\\lan” klasöründe).';
    return [{ text: `${label}: ${what} — ${reason}. ${rest}`, error: true }];
  }
  const now = recordLabel(rk, record?.d);
  const notices: string[] = [];
  if (renumbered) {
    const { from, to } = renumbered;
    notices.push(`${now}: numara sunucuda ${to} olarak verildi (${from} başka kayıtta kullanılıyordu).`);
  }
  if (approvalDropped && approvalDropped.fields.length > 0) {
    const fields = approvalDropped.fields.join(', ');
    notices.push(`${now}: kritik alan değiştiği için onay düştü (${fields}); kayıt yeniden onaya gitti.`);
  }
  return notices.map((text) => ({ text, error: false }));
}

/** One for all records of a request: an imported log may bring thousands that were approved elsewhere. */
export function refusedApprovals(results: readonly OpResult[]): Notice[] {
  const count = results.filter(({ approvalDropped }) => approvalDropped?.fields.length === 0).length;
  const text = `Onaylama yetkiniz yok: ${count} kayıttaki onay alınmadı; yeniden onay bekliyor.`;
  return count > 0 ? [{ text, error: false }] : [];
}
