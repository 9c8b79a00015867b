import { ActionFooter } from '#/components/button/ActionFooter';
import { Button } from '#/components/button/Button';
import { Page } from '#/components/page/Page';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { StoreGoodsRow } from '#/trade/mall/store/StoreGoodsRow';
import { StoreShelves } from '#/trade/mall/store/StoreShelves';
import { findStoreStock } from '#/trade/mall/store/storeStock';
import type { ZorvaneInventory } from '#/trade/mall/store/zorvaneInventoryService';

export interface Params {
  branch_id: number;
  branch_name: string;
}

/** Shows one store's stock for the mall. */
function StoreStock({ navigation, route }: ScreenProps<Params>) {
  const { branch_id, branch_name } = route.params;
  return (
    <Page>
      <StoreShelves<ZorvaneInventory>
        fetch={(query) => findStoreStock(branch_id, query)}
        renderItem={(item) => (
          <StoreGoodsRow
            goods={item}
            price={item.std_price ?? 0}
            facts={[
              item.variant_barcode,
              [
                $t({ defaultMessage: '库存：{amount}' }, { amount: item.amount }),
                $t({ defaultMessage: '可售：{amount}' }, { amount: item.useful_amount }),
              ].join('　'),
            ]}
            onPress={() => navigation.navigate('zorvane/rq-inventory/detail', { item, branch_id, branch_name })}
          >
            <Button
              size="xs"
              type="ghost"
              onPress={() => navigation.navigate('zorvane/rq-inventory/lock-order', { item, branch_id })}
            >
              {$t({ defaultMessage: '锁定：{amount}' }, { amount: item.lock_amount })}
            </Button>
          </StoreGoodsRow>
        )}
      />
      <ActionFooter
        left={null}
        actions={[
          {
            text: $t({ defaultMessage: '同步记录' }),
            type: 'warning',
            onPress: () => navigation.navigate('zorvane/rq-inventory/sync-order', { branch_id }),
          },
          {
            text: $t({ defaultMessage: '调整记录' }),
            type: 'primary',
            onPress: () => navigation.navigate('zorvane/rq-inventory/adjust-order', { branch_id }),
          },
        ]}
      />
    </Page>
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'zorvane/rq-inventory/products-list',
  component: StoreStock,
  options: ({ route }) => ({ title: route.params?.branch_name }),
});
