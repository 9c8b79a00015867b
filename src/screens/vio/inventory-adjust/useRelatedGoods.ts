import type { GoodsRecord } from '#/services/goods/records';
import type { ScreenProps } from '#/services/navigation/screenDefinition';

export type RelatedGoods = Pick<GoodsRecord, 'itemNum' | 'itemName' | 'itemCode'>;

export interface RelatedParams {
  onChange: (goods: RelatedGoods) => void;
  /** The opened document. */
  doc: string | undefined;
}

const ORDER = 'vio/inventory-adjust/order';

/** Passes the chosen goods on and returns to the document, also from the search above the list. */
export const useRelatedGoods =
  ({ navigation, route }: ScreenProps<RelatedParams>) =>
  ({ itemNum, itemName, itemCode }: GoodsRecord): void => {
    route.params.onChange({ itemNum, itemName, itemCode });
    navigation.navigate(ORDER, { doc: route.params.doc });
  };
