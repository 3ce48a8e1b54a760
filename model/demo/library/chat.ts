// What the users of the example's library have talked about in the last days.
import { element, svgDataUrl } from '#model/markup.ts';
import { dayRel, stampOf } from '../calendar.ts';
import { DEMO_PERSON, DEMO_USER_A, DEMO_USER_B } from '../firm.ts';
import { by, type LibraryItem } from './libraryItems.ts';

/** Stands in for a photo: two plates with the V that was cut between them. */
export const DEMO_CHAT_IMAGE = svgDataUrl(
  element(
    'svg',
    { xmlns: 'http://www.w3.org/2000/svg', width: 360, height: 200, viewBox: '0 0 360 200' },
    [
      element('rect', { width: 360, height: 200, fill: '#1e293b' }),
      element('path', { d: 'M30 60 H150 L176 130 H30 Z', fill: '#94a3b8' }),
      element('path', { d: 'M330 60 H210 L184 130 H330 Z', fill: '#94a3b8' }),
      element('path', { d: 'M150 60 L176 130 H184 L210 60 Z', fill: '#f97316', stroke: '#ffffff', 'stroke-width': 2 }),
      element(
        'text',
        { x: 180, y: 168, fill: '#ffffff', 'font-family': 'sans-serif', 'font-size': 15, 'text-anchor': 'middle' },
        'Kurt ağzı kesimi — örnek fotoğraf',
      ),
    ].join(''),
  ),
);

/**
 * A message in short form; `libraryChat` turns the relative day and the time into a stamp and
 * gives the id.
 */
interface Message {
  author: string;
  /** From the day of the example. */
  day: number;
  /**
   * Spread into `stampOf` after the day, so hour and minute must stay in this order.
   */
  time: [hour: number, minute: number];
  text: string;
  /**
   * The written-out `undefined` lets a message pass on a search that found no drawing.
   */
  about?: LibraryItem | undefined;
  imageUrl?: string;
}

/**
 * The messages stand in the order of their times. Nothing sorts them later, so a new one has to be
 * put in its place.
 */
function messages(items: readonly LibraryItem[]): Message[] {
  const [first] = items;
  // Turkish rules are needed for the capitals: "DİRSEK" becomes "dirsek" with them, while the
  // general rules leave an extra dot mark after the i, and the search would miss it. When no title
  // matches, the last message simply links no drawing.
  const elbow = items.find(({ meta }) => meta.title.toLocaleLowerCase('tr').includes('dirsek'));
  // The link in the text and `about` both come from the first item. With an empty library the text
  // ends in a bare "#", and the list of drawings is empty.
  return [
    {
      author: DEMO_USER_A,
      day: -2,
      time: [8, 40],
      text: 'Merhaba, ASME IX’ta 6G kupon hangi pozisyonları kapsıyordu? QW-461.9’a bakan var mı?',
    },
    {
      author: DEMO_PERSON,
      day: -2,
      time: [8, 46],
      text: '6G tüm pozisyonları kapsar (alın ve köşe). Uygulamada Kaynakçılar → kapsam satırında da görünüyor.',
    },
    { author: DEMO_USER_B, day: -2, time: [9, 5], text: 'Teşekkürler, ben de aynısını arıyordum.' },
    {
      author: DEMO_PERSON,
      day: -1,
      time: [10, 12],
      text: `ISO 15614-1 için tek V levha şablonumu kütüphaneye koydum, isteyen kullanabilir: #${first?.meta.id ?? ''}`,
      about: first,
    },
    {
      author: DEMO_USER_A,
      day: -1,
      time: [10, 30],
      text: 'Eline sağlık. Paso tablosundaki ısı girdisi uyarısı da işime yaradı.',
    },
    {
      author: DEMO_USER_B,
      day: -1,
      time: [10, 34],
      text: 'NDT talep formunu firmamızın formuna benzettim, logo ekleme özelliği çok iyi.',
    },
    {
      author: DEMO_USER_A,
      day: -1,
      time: [14, 2],
      text: 'Kurt ağzı şablonunu 1:1 basıp boruya sardım, kesim tuttu:',
      imageUrl: DEMO_CHAT_IMAGE,
    },
    {
      author: DEMO_PERSON,
      day: -1,
      time: [14, 9],
      text: 'Harika görünüyor. %100 ölçekle basmak önemli, sayfadaki 100 mm çizgisiyle kontrol edin.',
    },
    {
      author: DEMO_USER_B,
      day: 0,
      time: [8, 15],
      text: 'B31.3 Normal serviste kapak takviyesi sınırı için Saha araçları → Kabul kriterleri bölümü pratik.',
    },
    {
      author: DEMO_PERSON,
      day: 0,
      time: [8, 22],
      text: 'Dirsek–flanş bağlantı parçası şablonunu da paylaştım, yorumlarınızı bekliyorum.',
      about: elbow,
    },
  ];
}

/**
 * Ids come from the position, padded to seven digits: the first message is demochat0000001, the
 * tenth demochat0000010. A message put in between therefore shifts the ids of those after it.
 * Title and owner of a linked drawing are copied into the message. `imageUrl` is spread in only
 * when there is one, so other messages lack the key altogether.
 */
export const libraryChat = (items: readonly LibraryItem[], now: Date) =>
  messages(items).map(({ author, day, time, text, about, imageUrl }, at) => ({
    id: `demochat${String(at + 1).padStart(7, '0')}`,
    channel: 'genel',
    ...by('author', author),
    text,
    drawings: about ? [{ id: about.meta.id, title: about.meta.title, ownerName: about.meta.ownerName }] : [],
    created: stampOf(dayRel(now, day), ...time),
    ...(imageUrl && { imageUrl }),
  }));
