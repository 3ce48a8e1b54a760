// Welders by their stamps and by their names: a column "Kaynakçı" may have either.

/** "W-12", "7", "JM" */
export const looksLikeStamp = (text: string): boolean => /\d/.test(text) || /^\p{Lu}{1,4}$/u.test(text.trim());

/** "Ali Yurdan", "Yurdan, Ali" */
export const looksLikeName = (text: string): boolean => /^\p{L}{2,}\.?(?:,? \p{L}{3,})+$/u.test(text.trim());
