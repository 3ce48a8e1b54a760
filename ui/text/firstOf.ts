/** The names of the first ones; "…" stands for the rest. */
export const firstOf = <One>(all: readonly One[], most: number, nameOf: (one: One) => string): string =>
  [...all.slice(0, most).map(nameOf), ...(all.length > most ? ['…'] : [])].join(', ');
