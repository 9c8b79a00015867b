/** Widens a label of two Chinese characters to the width of four. Catalogues would shorten the spaces. */
export const spread = (label: string): string =>
  label.replace(/^(\p{Script=Han})(?=\p{Script=Han}：$)/u, '$1\u3000\u3000');
