import { texts } from '#ui/text/texts.ts';

export const TEXTS = texts({
  title: { tr: 'Saha kaydı', en: 'Field record' },
  subtitle: { tr: 'Eş zamanlı PQR testleri', en: 'Concurrent PQR tests' },
  sessions: { tr: 'Testler', en: 'Tests' },
  addSession: { tr: '+ Yeni test', en: '+ New test' },
  removeSession: { tr: 'Testi sil', en: 'Delete test' },
  confirmRemove: {
    tr: '“{{title}}” testi ve tüm paso kayıtları silinsin mi?',
    en: 'Delete test “{{title}}” and all of its pass records?',
  },
  untitled: { tr: 'Adsız test', en: 'Untitled test' },
  emptyList: {
    tr: 'Henüz test yok. Bir PQR testi başlatmak için “Yeni test”e tıkla.',
    en: 'No tests yet. Click “New test” to start a PQR test.',
  },
  emptySheet: {
    tr: 'Soldan bir test seç ya da yeni test oluştur.',
    en: 'Pick a test on the left or create a new one.',
  },
  passesDone: { tr: '{{done}}/{{count}} paso', en: '{{done}}/{{count}} passes' },
  passN: { tr: 'Paso {{n}}', en: 'Pass {{n}}' },
  layerN: { tr: 'K{{k}}', en: 'L{{k}}' },
  saved: { tr: 'Kaydedildi', en: 'Saved' },
  saveFailed: { tr: 'Kaydedilemedi', en: 'Could not save' },
  timers: { tr: 'Çalışan kronometreler', en: 'Running timers' },
  noTimers: { tr: 'Çalışan kronometre yok', en: 'No timer running' },
  stop: { tr: 'Durdur', en: 'Stop' },
  stopAll: { tr: 'Tümünü durdur', en: 'Stop all' },
});
