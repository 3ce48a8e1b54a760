/** Changes that come faster are one undo step. */
export const later = () => new Promise((resolve) => setTimeout(resolve, 350));
