/** A product of the mall is sold in variants, whose prices and stocks differ: "红富士苹果(半箱)". */
export const variantName = (product: string | undefined, variant?: string | null): string =>
  `${product ?? ''}${variant ? `(${variant})` : ''}`;
