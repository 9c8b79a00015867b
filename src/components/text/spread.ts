/** A label of two Chinese characters, as wide as those of four around it. Catalogues would shorten the spaces. */
export const spread = (label: string): string =>
  label.replace(/^(\p{Script=Han})(?=\p{Script=Han}：$)/u, '$1\u3000\u3000');
