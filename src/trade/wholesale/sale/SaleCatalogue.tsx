import { CheckRows } from '#/components/filter/CheckRows';
import type { FilterField } from '#/components/filter/filterField';
import { useHeaderActions } from '#/components/header/useHeaderActions';
import { useFilter } from '#/components/hooks/useFilter';
import { useLoad } from '#/components/hooks/useLoad';
import { tellFailure } from '#/components/overlay/tellFailure';
import { GoodsEntry } from '#/documents/GoodsEntry';
import { navigate } from '#/services/navigation/rootNavigation';
import type { ScreenNavigation } from '#/services/navigation/screenDefinition';
import { setPreferences } from '#/services/session/preferences';
import { dispatch, getSession, useSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { getLevelCategories } from '#/trade/wholesale/portal/dealerService';
import { SaleGoodsCard } from '#/trade/wholesale/sale/SaleGoodsCard';
import { SALE_EDITORS, SALE_PRICE, type Sale, useSaleOrder } from '#/trade/wholesale/sale/sale';
import {
  findSaleGoods,
  openScannedSaleGoods,
  type SaleGoodsFilter,
  saleFilter,
  saleScope,
} from '#/trade/wholesale/sale/saleGoods';
import { soldLines } from '#/trade/wholesale/sale/saleLines';
import { WholesaleFooter } from '#/trade/wholesale/WholesaleFooter';
import { getWholesaleGoods } from '#/trade/wholesale/wholesaleGoodsService';

type Switch = keyof SaleGoodsFilter;

interface Narrowed {
  switches: readonly Switch[];
}

const switches = (): { value: Switch; label: string }[] => {
  const all = [
    { value: 'enableOnlineWholesale' as const, label: $t({ defaultMessage: '过滤不允许在线批发商品' }) },
    { value: 'filterNoStock' as const, label: $t({ defaultMessage: '过滤缺货商品' }) },
  ];
  return getSession().setting.centerInvenoryIgnore ? all.slice(0, 1) : all;
};

const fields = (): FilterField<Narrowed>[] => [
  {
    key: 'switches',
    label: $t({ defaultMessage: '商品查询' }),
    render: (chosen, change) => <CheckRows options={switches()} value={chosen.switches} onChange={change} />,
  },
];

/** Stores the filter, which also applies to the search and to the next sale. */
function keepFilter({ switches: chosen }: Narrowed): void {
  const wholesaleOut = {
    enableOnlineWholesale: chosen.includes('enableOnlineWholesale'),
    filterNoStock: chosen.includes('filterNoStock'),
  };
  dispatch(setPreferences({ filter: { ...getSession().preferences.filter, wholesaleOut } }));
}

interface Props {
  sale: Sale;
  navigation: ScreenNavigation;
  /** Opens the list of the sale. */
  onList: () => void;
}

/** The goods that a client can buy, with categories, search and scanner. */
export function SaleCatalogue({ sale, navigation, onList }: Props) {
  const order = useSaleOrder(sale);
  const { branchNum } = order;
  const { data: categories = [] } = useLoad(
    () => getLevelCategories({ branchNum, filterType: '批发销售' }),
    [branchNum],
    { onError: tellFailure },
  );
  const kept = useSession(saleFilter);
  const filter = useFilter<Narrowed>({
    defaultValue: { switches: [] },
    initialValue: { switches: switches().flatMap(({ value }) => (kept[value] ? [value] : [])) },
    data: fields(),
    onChange: keepFilter,
  });
  useHeaderActions(navigation, [
    {
      title: $t({ defaultMessage: '搜索' }),
      icon: 'search',
      onPress: () => navigate('whs/wholesale-out/search', { doc: sale.key }),
    },
    { title: $t({ defaultMessage: '筛选' }), icon: 'filter', onPress: filter.toggleModal },
  ]);

  return (
    <>
      <GoodsEntry
        takesFirst
        categories={categories}
        query={saleScope(order, kept)}
        getItems={getWholesaleGoods}
        getItemByScan={(code) => findSaleGoods(order, code)}
        lines={order.details}
        renderItem={(goods) => <SaleGoodsCard sale={sale} goods={goods} />}
        onScan={(goods, code) => openScannedSaleGoods(sale, goods, code)}
        hearsFor={['whs/wholesale-out/search', 'whs/wholesale-out/order', ...SALE_EDITORS]}
        footer={
          <WholesaleFooter
            lines={soldLines(order.details)}
            priceRight={SALE_PRICE}
            actions={[{ text: $t({ defaultMessage: '清单' }), type: 'primary', onPress: onList }]}
          />
        }
      />
      {filter.modal}
    </>
  );
}
