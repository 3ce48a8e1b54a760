import { Fragment } from 'react';

/** A text that may wrap between its words only: "H-L045" stays whole. */
export const WholeWords = ({ text }: { text: string }) =>
  text.split(' ').map((word, place) => (
    // biome-ignore lint/suspicious/noArrayIndexKey: a word may come twice
    <Fragment key={place}>
      <span style={{ whiteSpace: 'nowrap' }}>{word}</span>{' '}
    </Fragment>
  ));
