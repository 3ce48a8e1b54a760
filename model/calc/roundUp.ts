/** To whole pieces. What is a hair too much through the arithmetic alone, as 16.8 ÷ 2.4 is, needs no further piece. */
export const roundUp = (pieces: number): number => Math.ceil(pieces - 1e-9) + 0;
