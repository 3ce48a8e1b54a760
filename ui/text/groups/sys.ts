/*
 * Holds the wording for closing a drawing with unsaved changes, for saves that wait until they can
 * reach the server, and for naming the parts of the window. The groups are nested, and each level
 * adds a name to the key, as in 'sys.queue.retry'. The texts under `notice` come from the bridge,
 * so their wording is changed there; `satisfies` demands that they fit the same shape as the rest.
 */
import { NOTICE_TEXTS } from '#bridge/noticeTexts.ts';
import type { TextGroup } from '../textGroup.ts';

/**
 * Values go in by name: `{{name}}` is the drawing in `close.message` but the person who saved in
 * `queue.colleagueNote`, and `{{msg}}` carries the reason why sending failed. There is one
 * template per text and language, with no separate plural, so the English "(s)" serves for one and
 * for many: n = 1 gives "1 save(s) pending". `takeServer` gives up the local changes, which is
 * what `confirmDiscard` warns about.
 */
export const sys = {
  close: {
    message: {
      tr: '“{{name}}” çiziminde kaydedilmemiş değişiklikler var. Kapatmadan önce kaydedilsin mi?',
      en: 'The drawing “{{name}}” has unsaved changes. Save before closing?',
    },
    detail: {
      tr: 'Kaydetmezseniz son kayıttan bu yana yapılan değişiklikler kaybolur.',
      en: 'If you do not save, changes since the last save will be lost.',
    },
    save: { tr: 'Kaydet', en: 'Save' },
    dontSave: { tr: 'Kaydetme', en: "Don't save" },
    cancel: { tr: 'Vazgeç', en: 'Cancel' },
  },
  lib: {
    permissionCopy: {
      tr: 'Bu çizimi güncelleme yetkiniz yok. Kendi adınıza kopya olarak kaydedilsin mi?',
      en: 'You do not have permission to update this drawing. Save it as a copy under your name?',
    },
  },
  notice: NOTICE_TEXTS,
  queue: {
    title: { tr: 'Sunucuya gönderilmemiş kayıtlar', en: 'Saves not yet sent to the server' },
    pending: { tr: '{{n}} kayıt bekliyor', en: '{{n}} save(s) pending' },
    blocked: { tr: '{{n}} kayıt karar bekliyor', en: '{{n}} save(s) need a decision' },
    retry: { tr: 'Şimdi gönder', en: 'Send now' },
    sending: { tr: 'Gönderiliyor…', en: 'Sending…' },
    flushError: { tr: 'Bekleyen kayıtlar gönderilemedi: {{msg}}', en: 'Pending saves could not be sent: {{msg}}' },
    waitingNote: { tr: 'Bağlantı gelince gönderilecek.', en: 'Will be sent when the connection is back.' },
    conflictNote: {
      tr: 'Siz çevrimdışıyken sunucudaki sürüm değişti.',
      en: 'The server version changed while you were offline.',
    },
    elsewhereNote: { tr: 'Başka bir sunucuyu bekliyor: {{server}}', en: 'Waits for another server: {{server}}' },
    colleagueNote: {
      tr: '{{name}} kaydetti; kendisi giriş yapınca gönderilecek.',
      en: 'Saved by {{name}}; it is sent when they sign in.',
    },
    permissionNote: {
      tr: 'Bu çizimi güncelleme yetkiniz yok.',
      en: 'You do not have permission to update this drawing.',
    },
    failedNote: { tr: 'Gönderilemedi: {{msg}}', en: 'Could not send: {{msg}}' },
    open: { tr: 'Aç', en: 'Open' },
    takeServer: { tr: 'Sunucudakini al', en: 'Use the server version' },
    saveCopy: { tr: 'Benimkini kopya olarak kaydet', en: 'Save mine as a copy' },
    confirmDiscard: {
      tr: 'Yerel değişiklikler silinecek, sunucudaki sürüm kullanılacak. Emin misiniz?',
      en: 'Your local changes will be deleted and the server version used. Are you sure?',
    },
  },
  aria: {
    views: { tr: 'Görünümler', en: 'Views' },
    mainbar: { tr: 'Ana çubuk', en: 'Main toolbar' },
    hub: { tr: 'Kütüphane ve ayarlar', en: 'Library and settings' },
    zoom: { tr: 'Yakınlaştırma', en: 'Zoom' },
    selection: { tr: 'Seçim', en: 'Selection' },
    canvas: { tr: 'Çizim alanı', en: 'Drawing area' },
    palette: { tr: 'Nesne paleti', en: 'Object palette' },
  },
} satisfies TextGroup;
