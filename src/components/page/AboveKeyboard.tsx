/** Browsers move a field out of the way of their keyboard. Phones have a file of their own beside this one. */
export { Fragment as AboveKeyboard } from 'react';
