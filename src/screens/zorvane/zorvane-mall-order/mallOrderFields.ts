import type { FilterField } from '#/components/filter/filterField';
import { $t } from '#/services/text/intl';
import { dateTypes } from '#/services/text/sharedEnums';
import { pickMallStores } from '#/trade/mall/pickMallStores';
import type { MallOrderFilter } from '#/trade/mall/saleOrder/orderQuery';

const oneOf = (
  key: 'advanced' | 'started_pick' | 'overdue' | 'part_picked',
  label: string,
  [yes, no]: [yes: string, no: string],
): FilterField<MallOrderFilter> => ({
  key,
  type: 'radio',
  label,
  group: [
    { value: null, label: $t({ defaultMessage: '全部' }) },
    { value: true, label: yes },
    { value: false, label: no },
  ],
});

/** Returns the filters of the list. Orders that buyers fetch have further ones. */
export const mallOrderFields = (isForPickUp: boolean): FilterField<MallOrderFilter>[] => [
  { key: 'date', type: 'radio', label: $t({ defaultMessage: '下单日期' }), group: dateTypes() },
  {
    key: 'branches',
    type: 'multi-select',
    label: $t({ defaultMessage: '提货门店/发货仓库' }),
    group: ({ branches }) => pickMallStores(branches),
  },
  {
    key: 'type',
    type: 'radio',
    label: $t({ defaultMessage: '订单类型' }),
    group: [
      { value: '', label: $t({ defaultMessage: '全部' }) },
      { value: 'GROUP_PURCHASE', label: $t({ defaultMessage: '拼团' }) },
      { value: 'GROUPCHAIN', label: $t({ defaultMessage: '群接龙' }) },
      { value: 'CYCLE_PURCHASE', label: $t({ defaultMessage: '周期购' }) },
    ],
  },
  ...(isForPickUp
    ? [
        oneOf('advanced', $t({ defaultMessage: '预售' }), [
          $t({ defaultMessage: '预售' }),
          $t({ defaultMessage: '非预售' }),
        ]),
        oneOf('started_pick', $t({ defaultMessage: '提货时间' }), [
          $t({ defaultMessage: '已开始' }),
          $t({ defaultMessage: '未开始' }),
        ]),
        oneOf('overdue', $t({ defaultMessage: '是否超期' }), [
          $t({ defaultMessage: '已超期' }),
          $t({ defaultMessage: '未超期' }),
        ]),
        oneOf('part_picked', $t({ defaultMessage: '部分提货' }), [
          $t({ defaultMessage: '已部分提货' }),
          $t({ defaultMessage: '未部分提货' }),
        ]),
      ]
    : []),
];
