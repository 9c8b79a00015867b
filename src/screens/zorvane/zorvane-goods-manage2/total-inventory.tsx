import type { FormGroup } from '#/components/form/formRows';
import { useLoad } from '#/components/hooks/useLoad';
import { Loaded } from '#/components/page/Loaded';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { EditedForm } from '#/trade/mall/EditedForm';
import { readTotalStock, savingTotalStock, type TotalStock } from '#/trade/mall/goods/totalStock';
import type { MallProductRow, ZorvaneStockDetail } from '#/trade/mall/goods/zorvaneProduct';

export interface Params {
  item: MallProductRow;
}

const keep = () => ({});

const variantRows = (row: ZorvaneStockDetail): FormGroup<TotalStock> => {
  const { variant, variant_id, inventory_amount, inventory_lock_amount } = row;
  return {
    title: $t({ defaultMessage: '规格名：{variant}' }, { variant }),
    name: String(variant_id),
    rows: [
      {
        type: 'number',
        title: $t({ defaultMessage: '总库存' }),
        placeholder: $t({ defaultMessage: '请输入总库存' }),
        precision: 0,
        emptyAs: 'before',
        value: inventory_amount,
        follow: ({ rows }, amount) => ({
          rows: rows.map((each) => (each.variant_id === variant_id ? { ...each, inventory_amount: amount } : each)),
        }),
      },
      {
        type: 'number',
        title: $t({ defaultMessage: '锁定库存' }),
        locked: true,
        value: inventory_lock_amount,
        follow: keep,
      },
      {
        type: 'number',
        title: $t({ defaultMessage: '可售总库存' }),
        locked: true,
        signed: true,
        value: inventory_amount - inventory_lock_amount,
        follow: keep,
      },
    ],
  };
};

/** Edits the stock that all shops share, and switches it on or off. */
const TotalStockOfGoods = ({ route }: ScreenProps<Params>) => {
  const { item: goods } = route.params;
  return (
    <Loaded from={useLoad(() => readTotalStock(goods), [goods])}>
      {(opened) => (
        <EditedForm
          opened={opened}
          save={savingTotalStock(goods)}
          // The editor below this screen may hold changes.
          list={{ route: 'zorvane/zorvane-goods-manage2/detail' }}
          groups={({ rows }) => [
            {
              rows: [
                {
                  type: 'text',
                  title: $t({ defaultMessage: '商品名称' }),
                  locked: true,
                  value: goods.name,
                  follow: keep,
                },
                { type: 'switch', title: $t({ defaultMessage: '开启总库存' }), field: 'isOn' },
              ],
            },
            ...rows.map(variantRows),
          ]}
        />
      )}
    </Loaded>
  );
};

export const StackScreen = defineScreen<Params>({
  name: 'zorvane/zorvane-goods-manage2/total-inventory',
  component: TotalStockOfGoods,
  options: { title: $t({ defaultMessage: '总库存设置' }) },
});
