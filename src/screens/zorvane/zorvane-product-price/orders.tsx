import { useRef } from 'react';
import { ConfirmFooter } from '#/components/button/ConfirmFooter';
import type { FilterField } from '#/components/filter/filterField';
import { getDuration } from '#/components/filter/getDuration';
import type { ListViewRef } from '#/components/list/ListView';
import { DocumentList } from '#/documents/DocumentList';
import { DocumentRow } from '#/documents/DocumentRow';
import { draftOf } from '#/documents/documentStore';
import { useSteps } from '#/documents/steps';
import { UnfinishedCard } from '#/documents/UnfinishedCard';
import { mayReplace, useOfferDraft } from '#/documents/unfinished';
import { PRESET } from '#/services/dates/presets';
import type { MallOption } from '#/services/mall/mall';
import { navigate } from '#/services/navigation/rootNavigation';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { dateTypes, valuesOf } from '#/services/text/sharedEnums';
import { zorvaneProductPriceSlice } from '#/trade/mall/mallDrafts';
import { pickMallStores } from '#/trade/mall/pickMallStores';
import { newPriceOrder, ownKinds } from '#/trade/mall/priceOrder/priceOrder';
import { getProductPrice, type PriceOrderRow } from '#/trade/mall/priceOrder/priceOrderService';
import { priceOrderTag } from '#/trade/mall/priceOrder/priceOrderView';
import { pickQueryGoods } from '#/trade/mall/priceOrder/queryGoods';
import { stopFromList } from '#/trade/mall/priceOrder/stopPriceOrder';

interface Filter {
  branch_ids: MallOption[];
  variant_ids: MallOption[];
  /** A date preset, such as the last three days. */
  created_at: number;
}
const usual: Filter = { branch_ids: [], variant_ids: [], created_at: PRESET.threeDays };

const filterFields = (): FilterField<Filter>[] => [
  {
    key: 'branch_ids',
    type: 'multi-select',
    label: $t({ defaultMessage: '门店' }),
    group: ({ branch_ids }) => pickMallStores(branch_ids),
  },
  {
    key: 'variant_ids',
    type: 'multi-select',
    label: $t({ defaultMessage: '商品' }),
    group: ({ variant_ids }) => pickQueryGoods(variant_ids),
  },
  { key: 'created_at', type: 'radio', label: $t({ defaultMessage: '制单日期' }), group: dateTypes() },
];

const inForce: Record<string, boolean | undefined> = { pending: false, inForce: true };
const tabs = () => [
  { key: 'all', title: $t({ defaultMessage: '全部' }) },
  { key: 'pending', title: $t({ defaultMessage: '待生效' }) },
  { key: 'inForce', title: $t({ defaultMessage: '已生效' }) },
];

const unfinished = {
  slice: zorvaneProductPriceSlice,
  goOn: () => navigate('zorvane/zorvane-product-price/create'),
};
const draft = draftOf(zorvaneProductPriceSlice);

async function beginOrder() {
  if (!(await mayReplace(unfinished))) return;
  draft.set({ ...draft.get(), order: newPriceOrder() });
  navigate('zorvane/zorvane-product-price/create');
}

const MOST_SHOPS = 3;
function shopNames({ branches }: PriceOrderRow): string {
  const shops = branches ?? [];
  const names = shops.slice(0, MOST_SHOPS).map(({ code, name }) => (code ? `${code}|${name}` : name));
  return names.join($t({ defaultMessage: '，' })) + (shops.length > MOST_SHOPS ? '...' : '');
}

const TIMES = 'YYYY-MM-DD HH:mm:ss';

/** Shows the orders that change prices or put goods on or off sale. */
function PriceOrders({ navigation }: ScreenProps) {
  useOfferDraft(unfinished);
  const list = useRef<ListViewRef<PriceOrderRow>>(null);
  const take = useSteps(() => void list.current?.renew());
  const stop = stopFromList();
  return (
    <DocumentList<PriceOrderRow, Filter>
      ref={list}
      navigation={navigation}
      fetch={({ page, limit, keywords, filter, tab }) =>
        getProductPrice({
          page_number: page,
          page_size: limit,
          id: keywords,
          branch_ids: valuesOf(filter.branch_ids),
          variant_ids: valuesOf(filter.variant_ids),
          created_at: getDuration(filter.created_at, TIMES),
          effective_state: inForce[tab],
        })
      }
      keyExtractor={({ id }) => id}
      search={{ placeholder: $t({ defaultMessage: '输入商品调价单单据号' }) }}
      filter={{ defaultValue: usual, data: filterFields() }}
      tabs={tabs()}
      bar={<UnfinishedCard {...unfinished} />}
      swipe={(order) => (stop.isOffered(order) ? [{ text: stop.text, onPress: () => void take(stop, order) }] : [])}
      renderItem={(order) => (
        <DocumentRow
          number={order.id}
          state={priceOrderTag(order)}
          facts={[
            [$t({ defaultMessage: '调价门店：' }), shopNames(order)],
            [$t({ defaultMessage: '生效时间：' }), order.effective_time],
            order.canceled_at
              ? [$t({ defaultMessage: '中止时间：' }), order.canceled_at]
              : [$t({ defaultMessage: '制单时间：' }), order.created_at],
          ]}
          onPress={() => navigation.navigate('zorvane/zorvane-product-price/detail-item', { item: order })}
        />
      )}
      footer={
        ownKinds().length > 0 && (
          <ConfirmFooter onPress={() => void beginOrder()}>{$t({ defaultMessage: '新建商品调价单' })}</ConfirmFooter>
        )
      }
    />
  );
}

export const StackScreen = defineScreen({
  name: 'zorvane/zorvane-product-price/orders',
  component: PriceOrders,
  options: { title: $t({ defaultMessage: '商城商品调价' }) },
});
