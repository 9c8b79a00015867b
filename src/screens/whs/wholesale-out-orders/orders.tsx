import type { FilterField } from '#/components/filter/filterField';
import { pickOption, pickOptions } from '#/components/picker/pickers';
import { DocumentList, type DocumentQuery } from '#/documents/DocumentList';
import { DocumentRow } from '#/documents/DocumentRow';
import { moneyOfAll } from '#/documents/list/moneyOfAll';
import { redOrderField } from '#/documents/list/redOrderField';
import { moneyFact } from '#/documents/moneyFact';
import { UnfinishedCard } from '#/documents/UnfinishedCard';
import { useOpenDocument } from '#/documents/useOpenDocument';
import { navigate } from '#/services/navigation/rootNavigation';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { getUsers } from '#/services/partners/partners';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import type { Option } from '#/services/text/sharedEnums';
import { clientFacts } from '#/trade/wholesale/clientDocument';
import {
  voidedState,
  type WholesaleFilter,
  type WholesaleListParams,
  wholesaleFilter,
  wholesaleFilterFields,
  wholesaleQuery,
} from '#/trade/wholesale/documentFilter';
import { getDealerStorehouses } from '#/trade/wholesale/portal/dealerService';
import { resumeSale } from '#/trade/wholesale/sale/resumeSale';
import { SALE_PRICE, saleState } from '#/trade/wholesale/sale/sale';
import { wholesaleOutSlice } from '#/trade/wholesale/sale/saleDraft';
import { saleOpening } from '#/trade/wholesale/sale/saleKind';
import { getSaleOrders } from '#/trade/wholesale/sale/saleService';
import type { ListedSaleOrder } from '#/trade/wholesale/wholesaleOrders';

interface Filter extends WholesaleFilter {
  creater?: Option<number>;
  auditor?: Option<number>;
  filterRedOrder: boolean;
  storehouses: readonly Option<number>[];
}

export type Params = WholesaleListParams;

const filterOf = (params?: WholesaleListParams): Filter => ({
  ...wholesaleFilter(params),
  creater: undefined,
  auditor: undefined,
  filterRedOrder: false,
  storehouses: [],
});

const pickSigner = (title: string, value?: Option<number>) =>
  pickOption({
    title,
    value,
    fetch: async () =>
      (await getUsers({ branchNums: String(getSession().user.branchNum) })).map(({ appUserName, appUserNum }) => ({
        label: appUserName,
        value: appUserNum,
      })),
  });

const pickStorehouses = (value: readonly Option<number>[]) =>
  pickOptions({
    title: $t({ defaultMessage: '选择仓库' }),
    value: [...value],
    fetch: async () =>
      (await getDealerStorehouses(undefined, { orderUserCheck: true })).map(({ storehouseName, storehouseNum }) => ({
        label: storehouseName,
        value: storehouseNum,
      })),
  });

function fields(): FilterField<Filter>[] {
  const [date, state, client, salesman, goods] = wholesaleFilterFields<Filter>(voidedState());
  const all: (FilterField<Filter> | undefined)[] = [
    date,
    state,
    client,
    {
      key: 'creater',
      type: 'select',
      label: $t({ defaultMessage: '制单人' }),
      group: ({ creater }) => pickSigner($t({ defaultMessage: '选择制单人' }), creater),
    },
    {
      key: 'auditor',
      type: 'select',
      label: $t({ defaultMessage: '审核人' }),
      group: ({ auditor }) => pickSigner($t({ defaultMessage: '选择审核人' }), auditor),
    },
    salesman,
    redOrderField(),
    goods,
    {
      key: 'storehouses',
      type: 'multi-select',
      label: $t({ defaultMessage: '出货仓库' }),
      group: ({ storehouses }) => pickStorehouses(storehouses),
    },
  ];
  return all.filter((field) => !!field);
}

const findOrders = (query: DocumentQuery<Filter>): Promise<ListedSaleOrder[]> => {
  const { creater, auditor, filterRedOrder, storehouses } = query.filter;
  return getSaleOrders({
    ...wholesaleQuery(query),
    filterRedOrder,
    creater: creater?.label,
    auditor: auditor?.label,
    storehouseNums: storehouses.map(({ value }) => value),
  });
};

function SaleOrders({ navigation, route }: ScreenProps<Params>) {
  const open = useOpenDocument({
    opening: saleOpening,
    show: ({ key }) => navigate('whs/wholesale-out-orders/order', { id: key! }),
  });
  return (
    <DocumentList<ListedSaleOrder, Filter>
      navigation={navigation}
      limit={50}
      search={{ placeholder: $t({ defaultMessage: '输入批发销售单号查询' }) }}
      filter={{ defaultValue: filterOf(), initialValue: filterOf(route.params), data: fields() }}
      bar={<UnfinishedCard slice={wholesaleOutSlice} goOn={({ order }) => resumeSale(order)} />}
      fetch={findOrders}
      totals={[moneyOfAll($t({ defaultMessage: '订单金额：' }), ({ allMoney }) => allMoney, SALE_PRICE)]}
      keyExtractor={({ orderFid }) => orderFid}
      renderItem={(order) => (
        <DocumentRow
          number={order.orderFid}
          state={saleState(order)}
          onPress={() => open(order)}
          facts={[
            ...clientFacts(order),
            moneyFact(order.orderTotalMoney, SALE_PRICE, $t({ defaultMessage: '单据金额：' })),
          ]}
          memo={order.orderMemo ? [$t({ defaultMessage: '备注：' }), order.orderMemo] : undefined}
        />
      )}
    />
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'whs/wholesale-out-orders/orders',
  component: SaleOrders,
  options: { title: $t({ defaultMessage: '批发销售单' }) },
});
