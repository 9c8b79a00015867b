import { GoodsView } from '#/components/goods/GoodsView';
import { closeScreen } from '#/services/navigation/closeScreen';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { EditedForm } from '#/trade/mall/EditedForm';
import { savingStoreStock, withStock, withUseful } from '#/trade/mall/store/storeStock';
import type { ZorvaneInventory } from '#/trade/mall/store/zorvaneInventoryService';

export interface Params {
  item: ZorvaneInventory;
  branch_id: number;
  branch_name: string;
}

/** Sets a store's stock of one variant. */
function VariantStock({ navigation, route }: ScreenProps<Params>) {
  const { item: goods, branch_id, branch_name } = route.params;
  return (
    <EditedForm
      opened={goods}
      save={savingStoreStock(branch_id, goods)}
      list={{ route: 'zorvane/rq-inventory/products-list', params: { branch_id, branch_name } }}
      onCancel={() => closeScreen(navigation, route)}
      groups={() => [
        {
          rows: [
            {
              type: 'number',
              title: $t({ defaultMessage: '库存' }),
              placeholder: $t({ defaultMessage: '请输入库存' }),
              field: 'amount',
              precision: 0,
              signed: true,
              emptyAs: 'before',
              follow: withStock,
            },
            { type: 'number', title: $t({ defaultMessage: '锁定' }), field: 'lock_amount', locked: true },
            {
              type: 'number',
              title: $t({ defaultMessage: '可售' }),
              placeholder: $t({ defaultMessage: '请输入可售数量' }),
              field: 'useful_amount',
              precision: 0,
              signed: true,
              emptyAs: 'before',
              follow: withUseful,
            },
          ],
        },
      ]}
    >
      <GoodsView
        itemName={goods.product_name}
        numberOfLines={2}
        url={goods.variant_image?.url || goods.images?.[0]?.url}
        itemSpec={goods.variant ?? ''}
      />
    </EditedForm>
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'zorvane/rq-inventory/detail',
  component: VariantStock,
  options: { title: $t({ defaultMessage: '商品详情' }) },
});
