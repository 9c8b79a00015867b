import type { ComponentProps } from 'react';
import { GoodsView } from '#/components/goods/GoodsView';

type GoodsProps = ComponentProps<typeof GoodsView>;

interface Props extends Omit<GoodsProps, 'itemName' | 'itemSpec' | 'posImageDTOS' | 'bordered'> {
  line: { itemName: string; itemSpec?: string; posImageDTOS?: GoodsProps['posImageDTOS'] };
  /** The product record. Its pictures are shown where the line has none. */
  goods?: { posImageDTOS?: GoodsProps['posImageDTOS'] };
}

/** The goods of a line, above its editor or its details. */
export const GoodsHead = ({ line, goods = line, ...rest }: Props) => (
  <GoodsView
    {...rest}
    itemName={line.itemName}
    itemSpec={line.itemSpec ?? ''}
    posImageDTOS={goods.posImageDTOS}
    bordered={false}
  />
);
