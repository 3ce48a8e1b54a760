/*
 * Checks the Turkish sentences that noticesOf writes about answered edits, and the English that
 * toldText makes of them. A helper builds one edit with its answer for each stamp, sends them
 * through noticesOf together and keeps only the texts. The table compares whole sentences in both
 * languages, while the last test goes through more kinds of answer and only looks for Turkish
 * letters left in the English.
 */
import { expect, test } from 'vitest';
import { toldText } from '#model/sync/toldText.ts';
import type { OpResult } from '../protocol/ops.ts';
import { noticesOf } from './resultNotices.ts';

/** The notices about as many edits as there are stamps, all answered alike. */
const told = (stamps: string[], answer: (stamp: string) => Omit<OpResult, 'opId' | 'rk'>) =>
  noticesOf(
    stamps.map((stamp) => {
      // One stamp serves as the operation's id, as the end of the record key and as the data, so
      // K1 is labelled “Kaynakçı K1”.
      const [opId, rk, d] = [stamp, `wd.welder|${stamp}`, { id: stamp, stamp }];
      const record = { rk, d, rev: 1, seq: 1, at: '', by: { user: '', deviceId: '' } };
      // The user's copy and the server's record hold the same data, so a label reads the same
      // whichever of the two it is taken from.
      return { edit: { opId, rk, from: null, mine: d }, result: { opId, rk, record, ...answer(stamp) } };
    }),
  ).map(({ text }) => text);

/**
 * One edit leads to the wording for a single record.
 */
const FEW = ['K1'];
/**
 * Seven are two more than a notice names, hence “ve 2 tane daha” in the long list.
 */
const MANY = ['K1', 'K2', 'K3', 'K4', 'K5', 'K6', 'K7'];

test.each<[what: string, stamps: string[], answer: Parameters<typeof told>[1], tr: string, en: string]>([
  [
    'a new number',
    FEW,
    (stamp) => ({ status: 'merged', renumbered: { field: 'cardNo', from: stamp, to: `${stamp}0` } }),
    'Kaynakçı K1: numara sunucuda K10 olarak verildi (K1 başka kayıtta kullanılıyordu).',
    'Welder K1: the server gave it the number K10 (K1 was used by another record).',
  ],
  [
    'new numbers',
    MANY,
    (stamp) => ({ status: 'merged', renumbered: { field: 'cardNo', from: stamp, to: `${stamp}0` } }),
    '7 kaydın numarası başka kayıtlarda kullanılıyordu; sunucu yenilerini verdi: K1 → K10, K2 → K20, K3 → K30, K4 → K40, K5 → K50 ve 2 tane daha.',
    'The numbers of 7 records were used by others; the server gave new ones: K1 → K10, K2 → K20, K3 → K30, K4 → K40, K5 → K50 and 2 more.',
  ],
  [
    'conflicts',
    MANY.slice(0, 2),
    () => ({ status: 'conflict' }),
    '2 kaydı başka biri aynı anda değiştirdi (Kaynakçı K1, Kaynakçı K2); her biri için “Sunucudakini al” ya da “Benimkini yaz” seçin.',
    'Somebody else changed 2 records at the same time (Welder K1, Welder K2); choose “Take server” or “Write mine” for each.',
  ],
  [
    'a record that somebody else has deleted',
    FEW,
    () => ({ status: 'conflict', conflictKind: 'deleted' }),
    'Kaynakçı K1: siz düzenlerken başka biri sildi; “Sunucudakini al” ya da “Benimkini geri yükle” seçin.',
    'Welder K1: somebody else deleted it while you edited it; choose “Take server” or “Restore mine”.',
  ],
  [
    'refusals',
    MANY.slice(0, 2),
    () => ({ status: 'denied', reason: 'Yetki yok: welders → edit' }),
    '2 kayıt (Kaynakçı K1, Kaynakçı K2): yetkiniz yok — Yetki yok: welders → edit. Değişiklikler sunucuya yazılmadı (yerel kopyaları “Veri” altında, “cakisma” klasöründe).',
    '2 records (Welder K1, Welder K2): you do not have permission — Not allowed: Welders → Edit. The changes were not written to the server (copies are under “Veri”, in the folder “cakisma”).',
  ],
  [
    'dropped approvals',
    MANY.slice(0, 2),
    () => ({ status: 'merged', approvalDropped: { stages: ['qc'], fields: ['wps'] } }),
    '2 kayıtta kritik alan değiştiği için onay düştü (wps); yeniden onaya gittiler: Kaynakçı K1, Kaynakçı K2.',
    'The approvals of 2 records were withdrawn because of critical changes (WPS); they wait for approval again: Welder K1, Welder K2.',
  ],
])('%s are told at once, in both languages', (_, stamps, answer, tr, en) => {
  // A list of exactly one text also shows that seven edits answered alike do not give seven
  // notices.
  expect(told(stamps, answer)).toEqual([tr]);
  // The English is made from the Turkish sentence alone, so a change of wording in
  // resultNotices.ts has to be followed in toldText.
  expect(toldText(tr).en).toBe(en);
});

test('an English user reads every notice in English, of one record and of many', () => {
  const answers: Omit<OpResult, 'opId' | 'rk'>[] = [
    { status: 'conflict' },
    { status: 'conflict', conflictKind: 'deleted' },
    { status: 'conflict', conflictKind: 'modified' },
    { status: 'denied', reason: 'Yetki yok: welders → edit' },
    { status: 'invalid', reason: 'İstek çok büyük.' },
    { status: 'merged', renumbered: { field: 'cardNo', from: '7', to: '8' } },
    { status: 'merged', approvalDropped: { stages: ['qc'], fields: ['wps'] } },
    { status: 'merged', approvalDropped: { stages: ['qc'], fields: [] } },
  ];
  const notices = answers.flatMap((answer) => [FEW, MANY].flatMap((stamps) => told(stamps, () => answer)));
  // Eight answers, each for one and for seven records, make 16 notices. Without this count, an
  // answer that gave no notice would slip through the next check.
  expect(notices).toHaveLength(2 * answers.length);
  // The Turkish text is what remains in the list, so a failure shows which notice was not
  // translated. “Veri” and “cakisma” may stay in the English, having none of these letters.
  expect(notices.filter((text) => /[çğışöüÇĞİŞÖÜ]/.test(toldText(text).en))).toEqual([]);
});
