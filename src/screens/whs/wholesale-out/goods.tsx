import { useState } from 'react';
import { CheckRows } from '#/components/filter/CheckRows';
import type { FilterField } from '#/components/filter/filterField';
import { useHeaderActions } from '#/components/header/useHeaderActions';
import { useFilter } from '#/components/hooks/useFilter';
import { useLoad } from '#/components/hooks/useLoad';
import { Modal } from '#/components/overlay/Modal';
import { GoodsEntry } from '#/documents/GoodsEntry';
import { SaleGoodsCard } from '#/screens/whs/wholesale-out/SaleGoodsCard';
import { messageOf } from '#/services/http/reply';
import { navigate } from '#/services/navigation/rootNavigation';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { setPreferences } from '#/services/session/preferences';
import { dispatch, getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { findCategoriesWithMaxLevel, getItems } from '#/trade/wholesale/wholesaleService';
import { SaleFooter } from '#/trade/wholesaleOut/SaleFooter';
import { useSale, useSaleOrder } from '#/trade/wholesaleOut/sale';
import { findSaleGoods, openSaleGoods, type SaleGoodsFilter, saleScope } from '#/trade/wholesaleOut/saleGoods';

type Switches = { switches: (keyof SaleGoodsFilter)[] };

const filterFields = (): FilterField<Switches>[] => [
  {
    key: 'switches',
    label: $t({ defaultMessage: '商品查询' }),
    render: ({ switches }, change) => (
      <CheckRows<keyof SaleGoodsFilter>
        options={[
          { value: 'enableOnlineWholesale', label: $t({ defaultMessage: '过滤不允许在线批发商品' }) },
          ...(getSession().setting.centerInvenoryIgnore
            ? []
            : [{ value: 'filterNoStock' as const, label: $t({ defaultMessage: '过滤缺货商品' }) }]),
        ]}
        value={switches}
        onChange={change}
      />
    ),
  },
];

const chosenIn = ({ switches }: Switches): SaleGoodsFilter => ({
  enableOnlineWholesale: switches.includes('enableOnlineWholesale'),
  filterNoStock: switches.includes('filterNoStock'),
});
/** The choice also counts for the search, and for the next sale. */
const keepFilter = (chosen: Switches): void =>
  dispatch(setPreferences({ filter: { ...getSession().preferences.filter, wholesaleOut: chosenIn(chosen) } }));

/** The goods that a client can buy: by category, by search and by scan. */
function SaleGoods({ navigation }: ScreenProps) {
  const sale = useSale();
  const { key: doc } = sale;
  const order = useSaleOrder(sale);
  const { branchNum } = order;
  const { data: categories = [] } = useLoad(
    () => findCategoriesWithMaxLevel({ branchNum, filterType: '批发销售' }),
    [branchNum],
    { onError: (error) => Modal.error(messageOf(error)) },
  );
  const [opened] = useState((): Switches => {
    const { enableOnlineWholesale, filterNoStock } = getSession().preferences.filter.wholesaleOut;
    return {
      switches: [
        ...(enableOnlineWholesale ? ['enableOnlineWholesale' as const] : []),
        ...(filterNoStock ? ['filterNoStock' as const] : []),
      ],
    };
  });
  const filter = useFilter<Switches>({ defaultValue: opened, data: filterFields(), onChange: keepFilter });
  useHeaderActions(navigation, [
    {
      title: $t({ defaultMessage: '搜索' }),
      icon: 'search',
      onPress: () => navigate('whs/wholesale-out/search', { doc }),
    },
    { title: $t({ defaultMessage: '筛选' }), icon: 'filter', onPress: filter.toggleModal },
  ]);
  const openList = () =>
    doc ? navigate('whs/wholesale-out-orders/order', { id: doc }) : navigate('whs/wholesale-out/order');
  return (
    <>
      <GoodsEntry
        takesFirst
        categories={categories}
        query={saleScope(order, chosenIn(filter.state))}
        getItems={getItems}
        getItemByScan={(code) => findSaleGoods(order, code)}
        lines={order.details}
        renderItem={(goods) => <SaleGoodsCard sale={sale} goods={goods} />}
        onScan={(goods) => openSaleGoods(sale, goods)}
        hearsFor={['whs/wholesale-out/search', 'whs/wholesale-out/detail', 'whs/wholesale-out/order']}
        footer={
          <SaleFooter
            sale={sale}
            actions={[{ text: $t({ defaultMessage: '清单' }), type: 'primary', onPress: openList }]}
          />
        }
      />
      {filter.modal}
    </>
  );
}

export const StackScreen = defineScreen({
  name: 'whs/wholesale-out/goods',
  component: SaleGoods,
  options: { title: $t({ defaultMessage: '批发销售' }) },
});
