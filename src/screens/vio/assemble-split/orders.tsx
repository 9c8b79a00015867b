import { ConfirmFooter } from '#/components/button/ConfirmFooter';
import type { FilterField } from '#/components/filter/filterField';
import { getDuration } from '#/components/filter/getDuration';
import { auditTag } from '#/documents/auditTag';
import { DocumentList, type DocumentQuery } from '#/documents/DocumentList';
import { DocumentRow } from '#/documents/DocumentRow';
import { stateField } from '#/documents/list/filterFields';
import { signatures } from '#/documents/signatures';
import { UnfinishedCard } from '#/documents/UnfinishedCard';
import { useOfferDraft } from '#/documents/unfinished';
import { useOpenDocument } from '#/documents/useOpenDocument';
import { PRESET } from '#/services/dates/presets';
import { paging } from '#/services/http/paging';
import { navigate } from '#/services/navigation/rootNavigation';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { dateTypes, type Option } from '#/services/text/sharedEnums';
import { inWords } from '#/services/text/storedWords';
import { assembleSplitSlice } from '#/trade/production/assembly/assembleSplit';
import { assemblyOpening } from '#/trade/production/assembly/assembleSplitDocument';
import { getAssembleSplitOrders, type ListedAssembleSplit } from '#/trade/production/assembly/assembleSplitService';
import { mayOpen } from '#/trade/tiles/screenRights';

export interface Params {
  /** The filter that another screen opens the list with. */
  filter?: { date: number; state: number; branch?: Option<number> };
}

interface Filter {
  date: number;
  /** 0 for all. */
  orderState: number;
}

const fields = (): FilterField<Filter>[] => [
  { key: 'date', type: 'radio', label: $t({ defaultMessage: '提交日期' }), group: dateTypes() },
  stateField('orderState'),
];

const unfinished = { slice: assembleSplitSlice, goOn: () => navigate('vio/assemble-split/create') };

/** Shows the orders that assemble kits or take them apart. */
function Orders({ navigation, route }: ScreenProps<Params>) {
  const { filter: asked } = route.params ?? {};
  useOfferDraft(unfinished);
  const open = useOpenDocument({
    opening: assemblyOpening,
    show: ({ key: doc }) => navigate('vio/assemble-split/order', { doc }),
  });
  const findOrders = ({ page, limit, keywords, filter }: DocumentQuery<Filter>) => {
    const [dateFrom, dateTo] = getDuration(filter.date);
    return getAssembleSplitOrders({
      orderFid: keywords,
      branchNum: asked?.branch?.value ?? getSession().user.branchNum,
      dateFrom,
      dateTo,
      ...(filter.orderState && { orderState: filter.orderState }),
      ...paging(page, limit),
    });
  };

  return (
    <DocumentList<ListedAssembleSplit, Filter>
      navigation={navigation}
      search={{ placeholder: $t({ defaultMessage: '输入单据号查询' }), delay: 500 }}
      filter={{
        defaultValue: { date: asked?.date ?? PRESET.threeDays, orderState: asked?.state ?? 0 },
        data: fields(),
      }}
      fetch={findOrders}
      bar={<UnfinishedCard {...unfinished} />}
      keyExtractor={({ orderFid }) => orderFid}
      renderItem={(order) => (
        <DocumentRow
          number={order.orderFid}
          state={auditTag(order.orderState === 1)}
          onPress={() => open(order)}
          facts={[
            [$t({ defaultMessage: '方式：' }), inWords(order.assembleSplitType)],
            [$t({ defaultMessage: '仓库：' }), order.storehouseName],
            ...signatures(order),
          ]}
        />
      )}
      footer={
        mayOpen('vio/assemble-split/preselect') && (
          <ConfirmFooter onPress={() => navigate('vio/assemble-split/preselect')}>
            {$t({ defaultMessage: '新增' })}
          </ConfirmFooter>
        )
      }
    />
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'vio/assemble-split/orders',
  component: Orders,
  options: { title: $t({ defaultMessage: '组合拆分' }) },
});
