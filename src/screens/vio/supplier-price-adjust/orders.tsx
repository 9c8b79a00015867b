import { ConfirmFooter } from '#/components/button/ConfirmFooter';
import type { FilterField } from '#/components/filter/filterField';
import { timesOf } from '#/components/filter/getDuration';
import { supplierOption } from '#/components/picker/optionPickers';
import { auditTag } from '#/documents/auditTag';
import { DocumentList, type DocumentQuery } from '#/documents/DocumentList';
import { DocumentRow } from '#/documents/DocumentRow';
import { ownBranchField, stateField } from '#/documents/list/filterFields';
import { signatures } from '#/documents/signatures';
import { UnfinishedCard } from '#/documents/UnfinishedCard';
import { useOfferDraft } from '#/documents/unfinished';
import { useOpenDocument } from '#/documents/useOpenDocument';
import { PRESET } from '#/services/dates/presets';
import { paging } from '#/services/http/paging';
import { navigate } from '#/services/navigation/rootNavigation';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { useMay } from '#/services/rights/may';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { dateTypes, type Option } from '#/services/text/sharedEnums';
import { supplierPriceAdjustSlice } from '#/trade/purchase/priceAdjustment/priceAdjust';
import {
  isSupplierAdjustmentPending,
  PRICE_EDIT,
  priceAdjustOpening,
} from '#/trade/purchase/priceAdjustment/priceAdjustDocument';
import { getSupplierAdjustments, type ListedAdjustment } from '#/trade/purchase/priceAdjustment/priceAdjustService';

interface Filter {
  date: number;
  /** 0 all, 1 pending, 2 audited. */
  state: number;
  supplier?: Option<number>;
  branch?: Option<number>;
}

const fields = (): FilterField<Filter>[] => [
  { key: 'date', type: 'radio', label: $t({ defaultMessage: '制单日期' }), group: dateTypes() },
  stateField('state'),
  { key: 'supplier', type: 'select', label: $t({ defaultMessage: '供应商' }), group: () => supplierOption() },
  ownBranchField(),
];

function findOrders({ page, limit, keywords, filter }: DocumentQuery<Filter>): Promise<ListedAdjustment[]> {
  const { date, state, supplier, branch } = filter;
  const branches = getSession().user.branchs.map(({ branchNum }) => branchNum);
  return getSupplierAdjustments({
    ...paging(page, limit),
    branchNums: branch ? String(branch.value) : branches.join(','),
    supplierNum: supplier?.value,
    ...timesOf(date),
    state: state || undefined,
    orderFid: keywords || undefined,
  });
}

const AdjustmentRow = ({ order, onPress }: { order: ListedAdjustment; onPress: () => void }) => (
  <DocumentRow
    number={order.orderFid}
    state={auditTag(isSupplierAdjustmentPending(order))}
    facts={[
      [
        $t({ defaultMessage: '应用门店：' }),
        order.appliedBranchs?.length
          ? order.appliedBranchs.map(({ branchName }) => branchName).join(',')
          : $t({ defaultMessage: '所有门店' }),
      ],
      ...signatures(order),
    ]}
    onPress={onPress}
  />
);

const unfinished = { slice: supplierPriceAdjustSlice, goOn: () => navigate('vio/supplier-price-adjust/goods') };

/** Shows the price adjustments of suppliers. */
function PriceAdjustments({ navigation }: ScreenProps) {
  const mayEdit = useMay(PRICE_EDIT);
  useOfferDraft(unfinished);
  const open = useOpenDocument({
    opening: priceAdjustOpening,
    show: ({ key: doc }) => navigate('vio/supplier-price-adjust/order', { doc }),
  });
  return (
    <DocumentList<ListedAdjustment, Filter>
      navigation={navigation}
      search={{ placeholder: $t({ defaultMessage: '输入单据号查询' }), delay: 1000 }}
      filter={{ defaultValue: { date: PRESET.threeDays, state: 0 }, data: fields() }}
      fetch={findOrders}
      bar={<UnfinishedCard {...unfinished} />}
      keyExtractor={({ orderFid }) => orderFid}
      renderItem={(order) => <AdjustmentRow order={order} onPress={() => open(order)} />}
      footer={
        mayEdit && (
          <ConfirmFooter onPress={() => navigate('vio/supplier-price-adjust/preselect')}>
            {$t({ defaultMessage: '新增' })}
          </ConfirmFooter>
        )
      }
    />
  );
}

export const StackScreen = defineScreen({
  name: 'vio/supplier-price-adjust/orders',
  component: PriceAdjustments,
  options: { title: $t({ defaultMessage: '供应商调价' }) },
});
