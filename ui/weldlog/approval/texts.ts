import { texts } from '#ui/text/texts.ts';

export const TEXTS = texts({
  stages: {
    title: {
      tr: 'Onay aşamaları (NDT kabulünden sonra, sırayla)',
      en: 'Approval stages (after NDT acceptance, in order)',
    },
    note: {
      tr: 'Zorunlu ve etkin aşamaların hepsi onaylanınca kaynak tamamlanır; biri eksikse haritada sarı çift çizgi + "1/3" rozeti.',
      en: 'A weld is complete when every enabled required stage is approved; otherwise yellow double line + "1/3" badge on the map.',
    },
    up: { tr: 'Yukarı', en: 'Up' },
    down: { tr: 'Aşağı', en: 'Down' },
    remove: { tr: 'Sil', en: 'Delete' },
    hide: { tr: 'Gizle', en: 'Hide' },
    askRemove: { tr: '"{{name}}" aşaması silinsin mi?', en: 'Delete stage "{{name}}"?' },
    askHide: {
      tr: '"{{name}}" aşamasında {{count}} kaynağın onay kaydı var. Aşama gizlensin mi? (kayıtlar silinmez; "Silinenler"den geri yüklenebilir)',
      en: '{{count}} weld(s) have approval data for "{{name}}". Hide the stage? (data is kept and can be restored)',
    },
    example: {
      tr: 'Yeni aşama (ör. Kalite Şefi, Sahip Mühendis)',
      en: 'New stage (e.g. QC Lead, Owner Engineer)',
    },
    add: { tr: 'Ekle', en: 'Add' },
    deleted: { tr: 'Silinenler (veri korunur):', en: 'Deleted (data kept):' },
    restore: { tr: 'Geri yükle', en: 'Restore' },
  },
  title: { tr: 'Onay aşamaları', en: 'Approval stages' },
  rejected: {
    tr: 'Reddedilen kaynak — onay uygulanmaz (tamir ve yeniden muayene sonrası onaya sunulur). Kayıtlı onay verileri korunur.',
    en: 'Rejected weld — approval not applicable (submitted after repair and re-examination). Stored approval data is kept.',
  },
  summary: {
    notReady: {
      tr: 'NDT kabul edilince onaya sunulur (haritada sarı çift çizgi + 3P).',
      en: 'Becomes due once NDT is accepted (yellow double line + 3P on the map).',
    },
    pending: {
      tr: 'NDT tamam — onay bekliyor ({{done}}/{{total}} zorunlu aşama tamam).',
      en: 'NDT accepted — approval pending ({{done}}/{{total}} required stages done).',
    },
    approved: { tr: 'Onaylandı.', en: 'Approved.' },
    rejected: { tr: 'Onay reddedildi.', en: 'Approval rejected.' },
  },
  optional: { tr: 'isteğe bağlı', en: 'optional' },
  bulk: {
    stage: { tr: 'Onay aşaması', en: 'Approval stage' },
    approve: { tr: 'Seçilenleri onayla', en: 'Approve selected' },
    tip: {
      tr: 'Seçili kaynakları bu aşamada onayla (yalnız NDT kabul edilmişler)',
      en: 'Approve the selected welds for this stage (NDT-accepted only)',
    },
    title: { tr: 'Toplu onay', en: 'Bulk approval' },
    by: { tr: '{{stage}} — onaylayan (ad):', en: '{{stage}} — approved by (name):' },
    done: { tr: '{{applied}} kaynak onaylandı ({{stage}}).', en: '{{applied}} weld(s) approved ({{stage}}).' },
    someDone: {
      tr: "{{applied}} kaynak onaylandı ({{stage}}); NDT kabulü olmayan (tank kural NDT'si eksik olanlar dahil) {{skipped}} kaynak atlandı.",
      en: '{{applied}} weld(s) approved ({{stage}}); {{skipped}} without NDT acceptance skipped.',
    },
  },
});
