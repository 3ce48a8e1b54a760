/*
 * Holds the Turkish and English wording for getting started on the LAN, in three groups that are
 * each read by one component: `suggest` by the card about other computers, `how` by the guide and
 * `firewall` by the permission card. The question that names the other computers is not among
 * them; it is put together in `suggestion.ts`, where the names are counted.
 */
import { texts } from '#ui/text/texts.ts';

/**
 * In `how`, the keys `server`, `users` and `others` are also the step names in `HowToDialog`,
 * which looks up both icons and texts by them, so they can only be renamed together, and each
 * needs a `title` and a `text`. The title of the guide speaks of three steps in both languages and
 * must follow if one is added. In `firewall`, `failed` is shown only when the answer brings no
 * message of its own. The `label` of `suggest` and of `firewall` is the accessible name of its
 * card.
 */
export const INVITE_TEXTS = texts({
  suggest: {
    label: { tr: 'Ortak çalışma önerisi', en: 'Collaboration suggestion' },
    note: {
      tr: 'Bir bilgisayar sunucu olur; diğerleri ondan kullanıcı adı ve parolayla bağlanır. Değişiklikler herkese anında gider.',
      en: 'One PC becomes the server; others sign in to it. Changes reach everyone instantly.',
    },
    how: { tr: 'Nasıl yapılır?', en: 'How?' },
    setUp: { tr: 'Kur', en: 'Set up' },
    later: { tr: 'Daha sonra', en: 'Later' },
    never: { tr: 'Bir daha gösterme', en: "Don't show again" },
  },
  how: {
    title: { tr: 'Yerel ağda ortak çalışma — 3 adım', en: 'Working together on the local network — 3 steps' },
    close: { tr: 'Kapat', en: 'Close' },
    open: { tr: 'Ağ ayarlarını aç', en: 'Open network settings' },
    server: {
      title: { tr: 'Bir bilgisayarı sunucu yapın', en: 'Make one PC the server' },
      text: {
        tr: 'Genelde açık kalan bilgisayarı seçin: Araçlar → Ağ → Sunucu. Windows, güvenlik duvarı için bir kez yönetici onayı isteyebilir.',
        en: 'Pick the PC that usually stays on: Tools → Network → Server.',
      },
    },
    users: {
      title: { tr: 'Kullanıcıları oluşturun', en: 'Create users' },
      text: {
        tr: 'Sunucuda herkese bir kullanıcı adı, parola / PIN ve rol verin (ör. Kalite, Mühendis, Saha).',
        en: 'On the server, give each person a user name, a password or PIN, and a role.',
      },
    },
    others: {
      title: { tr: 'Diğerleri sunucuyu seçip giriş yapar', en: 'Others pick the server and sign in' },
      text: {
        tr: 'Araçlar → Ağ → İstemci: bulunan sunucuyu seçip giriş yapın. Yerel veriniz önce yedeklenir.',
        en: 'Tools → Network → Client: pick the server found and sign in.',
      },
    },
  },
  firewall: {
    label: { tr: 'Güvenlik duvarı izni', en: 'Firewall permission' },
    title: {
      tr: 'Ağdaki Trivane’lerin bu bilgisayarı görebilmesi için güvenlik duvarı izni gerekli',
      en: 'A firewall rule is needed for other Trivane PCs to see this one',
    },
    text: {
      tr: 'Windows, gelen yayın sorularını kural olmadan engelliyor. İzin vermek bir kez yönetici onayı (UAC) ister; kural yalnız Özel / Etki alanı ağlarında ve yalnız Trivane için geçerlidir. Vermezseniz hiçbir şey olmaz; diğer bilgisayarlar sizi göremez, siz onları görebilirsiniz.',
      en: 'Windows blocks incoming discovery without a rule. Allowing asks once for admin approval; private/domain networks only, Trivane only. If you decline, other PCs cannot see this one; you can still see them.',
    },
    allow: { tr: 'İzin ver (yönetici onayı)', en: 'Allow (admin approval)' },
    later: { tr: 'Şimdi değil', en: 'Not now' },
    done: { tr: 'İzin eklendi.', en: 'Rule added.' },
    failed: { tr: 'Eklenemedi.', en: 'Failed.' },
  },
});
