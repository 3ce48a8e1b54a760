// What people have said about the drawings of the example's library, and what the user is told of it.
import { dayRel, stampOf } from '../calendar.ts';
import { DEMO_PERSON, DEMO_USER_A, DEMO_USER_B } from '../firm.ts';
import { by, type LibraryItem } from './libraryItems.ts';

/**
 * One remark as the lists below hold it. Its place in its list gives it a number, so it has no id
 * of its own, and the minute is always 12, set in libraryComments.
 */
interface Said {
  /**
   * A person's name. It becomes both the id and the name of the author, since `by` writes the same
   * text to authorId and authorName.
   */
  author: string;
  /** From the day of the example. */
  day: number;
  /**
   * Hour of the day, in the form stampOf takes it.
   */
  hour: number;
  text: string;
}

/**
 * The outer index is the drawing's place in the whole library, not its place among the user's own.
 * It fits because metaOf gives places 0 to 2 to DEMO_PERSON. The order within a list counts too:
 * the third remark becomes `:c3`, and libraryNotifications refers to it by that number.
 */
const ON_OWN: readonly Said[][] = [
  [
    {
      author: DEMO_USER_A,
      day: -4,
      hour: 10,
      text: 'Şablon için teşekkürler. 10 mm için kök aralığını 3 mm alsam ISO 9692-1 açısından sorun olur mu?',
    },
    {
      author: DEMO_PERSON,
      day: -4,
      hour: 11,
      text: 'ISO 9692-1 1.3 tek V için b ≤ 4 mm veriyor; yalnız PQR hangi aralıkla yapıldıysa WPS aralığını ona göre yazın.',
    },
    {
      author: DEMO_USER_B,
      day: -1,
      hour: 16,
      text: 'Paso tablosunu kendi WPS’ime uyarladım, ısı girdisi hesabı çok işime yaradı.',
    },
  ],
  [
    {
      author: DEMO_USER_A,
      day: -2,
      hour: 9,
      text: 'X ağzında B tarafı kök oymayı taşlamayla mı yapıyorsunuz, karbon arkla mı?',
    },
  ],
  [
    {
      author: DEMO_USER_B,
      day: -3,
      hour: 15,
      text: 'Şaşırtmalı aralıklı kaynağın görünüşler paftası çok anlaşılır olmuş.',
    },
  ],
];

const THANKS = 'Paylaşım için teşekkürler, kendi projemde kullanacağım.';
/**
 * Used by the comment and by notification n3, so that both show the same words.
 */
const REPLY = 'Rica ederim; WPS’i kendi PQR’ınıza göre güncellemeyi unutmayın.';

/** On the first drawing of somebody else the owner has answered. */
const onOthers = (place: number, owner: string): Said[] =>
  place === 0
    ? [
        { author: DEMO_PERSON, day: -2, hour: 12, text: THANKS },
        { author: owner, day: -1, hour: 11, text: REPLY },
      ]
    : [{ author: DEMO_PERSON, day: -3, hour: 12, text: 'Elinize sağlık, çok faydalı bir şablon.' }];

const isOwn = ({ meta }: LibraryItem) => meta.ownerName === DEMO_PERSON;

/** The comments on each drawing, by its id in the library. */
export function libraryComments(items: readonly LibraryItem[], now: Date) {
  // Keeps the library's order, so indexOf gives 0 for the first drawing of somebody else, which is
  // the one with an answer.
  const others = items.filter((item) => !isOwn(item));
  return items.flatMap((item, place) => {
    const { id, ownerName } = item.meta;
    const said = isOwn(item) ? ON_OWN[place] : onOthers(others.indexOf(item), ownerName);
    // An own drawing at place 3 or later has no list in ON_OWN and gets no entry at all, rather
    // than an empty one.
    if (!said) return [];
    const comments = said.map(({ author, day, hour, text }, at) => ({
      id: `${id}:c${at + 1}`,
      drawingId: id,
      ...by('author', author),
      text,
      createdAt: stampOf(dayRel(now, day), hour, 12),
    }));
    return [{ id, comments }];
  });
}

/**
 * Comment ids are built here a second time, as `<drawing>:c<number>`, and not looked up in what
 * libraryComments returns. Whoever reorders or removes remarks has to adapt the numbers below.
 */
export function libraryNotifications(items: readonly LibraryItem[], now: Date) {
  const [first, second, third] = items;
  // Undefined when every drawing is the user's own; onDrawing then yields an empty list and n3
  // drops out.
  const theirs = items.find((item) => !isOwn(item));
  // Returns a list of one or none, so that a library with fewer drawings simply gives fewer
  // notifications. Without a comment number the entry has no commentId and counts as read, as n4
  // does.
  const onDrawing = (
    id: string,
    item: LibraryItem | undefined,
    { actor, comment, text, at }: { actor: string; comment?: number; text: string; at: string },
  ) =>
    item
      ? [
          {
            id,
            kind: item === theirs ? 'reply' : 'comment',
            ...by('actor', actor),
            drawingId: item.meta.id,
            drawingTitle: item.meta.title,
            ...(comment && { commentId: `${item.meta.id}:c${comment}` }),
            text,
            read: comment === undefined,
            createdAt: at,
          },
        ]
      : [];
  const at = (day: number, hour: number, minute: number) => stampOf(dayRel(now, day), hour, minute);
  // Drawings count from 0 but comments from 1, like their ids: textOn(0, 3) reads ON_OWN[0][2].
  const textOn = (drawing: number, comment: number) => ON_OWN[drawing]?.[comment - 1]?.text ?? '';
  // The times of n1 and n2 repeat those of their comments, the minute 12 included: the third
  // remark on the first drawing is from day -1, 16:12.
  return [
    ...onDrawing('n1', first, { actor: DEMO_USER_B, comment: 3, text: textOn(0, 3), at: at(-1, 16, 12) }),
    ...onDrawing('n2', second, { actor: DEMO_USER_A, comment: 1, text: textOn(1, 1), at: at(-2, 9, 12) }),
    ...onDrawing('n3', theirs, { actor: theirs?.meta.ownerName ?? '', comment: 2, text: REPLY, at: at(-1, 11, 30) }),
    ...onDrawing('n4', third, { actor: DEMO_USER_B, text: textOn(2, 1), at: at(-6, 13, 0) }),
  ];
}
