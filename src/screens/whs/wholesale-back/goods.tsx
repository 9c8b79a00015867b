import { useState } from 'react';
import { CheckRows } from '#/components/filter/CheckRows';
import type { FilterField } from '#/components/filter/filterField';
import { useHeaderActions } from '#/components/header/useHeaderActions';
import { useFilter } from '#/components/hooks/useFilter';
import { useLoad } from '#/components/hooks/useLoad';
import { tellFailure } from '#/components/overlay/tellFailure';
import { GoodsEntry } from '#/documents/GoodsEntry';
import { ReturnGoodsCard } from '#/screens/whs/wholesale-back/ReturnGoodsCard';
import { openScannedReturnGoods, wholesaleReturnScope } from '#/screens/whs/wholesale-back/returnGoods';
import { navigate } from '#/services/navigation/rootNavigation';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { setPreferences } from '#/services/session/preferences';
import { dispatch, getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { getLevelCategories } from '#/trade/wholesale/portal/dealerService';
import {
  useWholesaleReturn,
  useWholesaleReturnOrder,
  WHOLESALE_RETURN_PRICE,
} from '#/trade/wholesale/return/returnDocument';
import { getScannedReturnGoods, getWholesaleReturnGoods } from '#/trade/wholesale/return/wholesaleBackService';
import { WholesaleFooter } from '#/trade/wholesale/WholesaleFooter';

export type { DocumentParams as Params } from '#/services/navigation/routes';

interface GoodsFilter {
  enableOnlineWholesale: boolean;
}

const filterFields = (): FilterField<GoodsFilter>[] => [
  {
    key: 'enableOnlineWholesale',
    label: $t({ defaultMessage: '商品查询' }),
    render: ({ enableOnlineWholesale }, change) => (
      <CheckRows
        options={[{ value: 'online', label: $t({ defaultMessage: '过滤不允许在线批发商品' }) }]}
        value={enableOnlineWholesale ? ['online'] : []}
        onChange={(ticked) => change(ticked.length > 0)}
      />
    ),
  },
];

/** Stores the choice for the search and for the next return. */
const keepFilter = (wholesaleBack: GoodsFilter): void =>
  dispatch(setPreferences({ filter: { ...getSession().preferences.filter, wholesaleBack } }));

/** Shows the goods that a client can return: by category, by search and by scan. */
function ReturnGoods({ navigation }: ScreenProps) {
  const document = useWholesaleReturn();
  const { key: doc } = document;
  const order = useWholesaleReturnOrder(document);
  const { branchNum, clientFid, storehouseNum, details } = order;
  const { data: categories = [] } = useLoad(
    () => getLevelCategories({ branchNum, filterType: '批发销售' }),
    [branchNum],
    { onError: tellFailure },
  );
  const [opened] = useState(() => getSession().preferences.filter.wholesaleBack);
  const filter = useFilter<GoodsFilter>({
    defaultValue: opened,
    data: filterFields(),
    onChange: keepFilter,
  });
  useHeaderActions(navigation, [
    {
      title: $t({ defaultMessage: '搜索' }),
      icon: 'search',
      onPress: () => navigate('whs/wholesale-back/search', { doc }),
    },
    { title: $t({ defaultMessage: '筛选' }), icon: 'filter', onPress: filter.toggleModal },
  ]);
  const openList = () =>
    doc ? navigate('whs/wholesale-back-orders/order', { id: doc }) : navigate('whs/wholesale-back/order');

  return (
    <>
      <GoodsEntry
        takesFirst
        categories={categories}
        query={wholesaleReturnScope(order, filter.state)}
        getItems={getWholesaleReturnGoods}
        getItemByScan={(code) => getScannedReturnGoods(code, { clientFid, storehouseNum, branchNum })}
        lines={details}
        renderItem={(goods) => <ReturnGoodsCard document={document} goods={goods} />}
        onScan={(goods) => openScannedReturnGoods(document, goods)}
        hearsFor={['whs/wholesale-back/search', 'whs/wholesale-back/edit', 'whs/wholesale-back/order']}
        footer={
          <WholesaleFooter
            lines={details}
            priceRight={WHOLESALE_RETURN_PRICE}
            actions={[{ text: $t({ defaultMessage: '清单' }), type: 'primary', onPress: openList }]}
          />
        }
      />
      {filter.modal}
    </>
  );
}

export const StackScreen = defineScreen({
  name: 'whs/wholesale-back/goods',
  component: ReturnGoods,
  options: { title: $t({ defaultMessage: '批发退货' }) },
});
