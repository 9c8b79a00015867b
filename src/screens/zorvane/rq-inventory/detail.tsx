import { ScrollView } from 'react-native';
import { ActionFooter } from '#/components/button/ActionFooter';
import { FormFields } from '#/components/form/FormFields';
import { GoodsView } from '#/components/goods/GoodsView';
import { Form } from '#/components/input/Form';
import { showDone } from '#/documents/resultPage';
import { useSteps } from '#/documents/steps';
import { useEditedRecord } from '#/documents/useEditedRecord';
import { closeScreen } from '#/services/navigation/closeScreen';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { savingStoreStock, withStock, withUseful } from '#/trade/mall/store/storeStock';
import type { ZorvaneInventory } from '#/trade/mall/store/zorvaneInventoryService';

export interface Params {
  item: ZorvaneInventory;
  branch_id: number;
  branch_name: string;
}

/** Sets what a store has of one variant. */
function VariantStock({ navigation, route }: ScreenProps<Params>) {
  const { item: opened, branch_id, branch_name } = route.params;
  const { record: typed, change, finish } = useEditedRecord(() => ({ record: opened }));
  const take = useSteps(() => {});
  const save = savingStoreStock(branch_id, () => {
    finish();
    showDone({ route: 'zorvane/rq-inventory/products-list', params: { branch_id, branch_name } });
  });
  return (
    <Form>
      <ScrollView keyboardShouldPersistTaps="handled">
        <GoodsView
          itemName={opened.product_name}
          numberOfLines={2}
          url={opened.variant_image?.url || opened.images?.[0]?.url}
          itemSpec={opened.variant ?? ''}
        />
        <FormFields
          draft={typed}
          onChange={change}
          groups={[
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
        />
      </ScrollView>
      <ActionFooter
        left={null}
        actions={[
          { text: $t({ defaultMessage: '取消' }), type: 'warning', onPress: () => closeScreen(navigation, route) },
          { text: save.text, type: 'primary', onPress: () => void take(save, { opened, typed }) },
        ]}
      />
    </Form>
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'zorvane/rq-inventory/detail',
  component: VariantStock,
  options: { title: $t({ defaultMessage: '商品详情' }) },
});
