/** Where the page keeps its language: the one value that a demo has in common with the user's own work. */
export const LANG_KEY = 'vnl.lang';
