/** Android scrolls to the focused field by itself whenever the list around it shrinks. */
export const showField = (): void => {};
