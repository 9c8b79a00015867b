import { ConfirmFooter } from '#/components/button/ConfirmFooter';
import { checkBranchRangeEdit } from '#/components/filter/checkBranchRangeEdit';
import type { FilterField } from '#/components/filter/filterField';
import { getDuration } from '#/components/filter/getDuration';
import { auditedTag, pendingTag } from '#/documents/auditTag';
import { DocumentList, type DocumentQuery } from '#/documents/DocumentList';
import { DocumentRow, type StateTag } from '#/documents/DocumentRow';
import { draftOf } from '#/documents/documentStore';
import { UnfinishedCard } from '#/documents/UnfinishedCard';
import { useOfferDraft } from '#/documents/unfinished';
import { useOpenDocument } from '#/documents/useOpenDocument';
import { getBranchesRange } from '#/services/branch/branchRange';
import { PRESET } from '#/services/dates/presets';
import { navigate } from '#/services/navigation/rootNavigation';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { removeEmoji } from '#/services/text/removeEmoji';
import { dateTypes, type Option } from '#/services/text/sharedEnums';
import { datetimeutc } from '#/trade/report/serverTime';
import { posPriceAdjustmentSlice } from '#/trade/till/priceAdjustment/priceAdjustment';
import { listPriceAdjustments, tillPriceOpening } from '#/trade/till/priceAdjustment/priceAdjustmentKind';
import { type ListedPriceAdjustment, mayAdjustPrices } from '#/trade/till/priceAdjustment/priceAdjustmentService';
import { type PriceAdjustmentPhase, returnTypeNames } from '#/trade/till/priceAdjustment/priceLevels';
import { unfinishedPrices } from '#/trade/till/priceAdjustment/unfinishedPrices';
import { retailBranchesField } from '#/trade/till/retailBranchesField';
import { retailStateField } from '#/trade/till/retailStateField';

/** Set by a to-do, which shows the pending adjustments of its period. */
export interface Params {
  state?: number;
  date?: number;
}

interface Filter {
  date: number;
  states: PriceAdjustmentPhase | '';
  branches?: Option<number>[];
}

const fields = (): FilterField<Filter>[] => [
  { key: 'date', type: 'radio', label: $t({ defaultMessage: '制单日期' }), group: dateTypes() },
  retailStateField(),
  retailBranchesField($t({ defaultMessage: '应用门店' })),
];

const findOrders = ({ page, limit, keywords, filter }: DocumentQuery<Filter>): Promise<ListedPriceAdjustment[]> =>
  listPriceAdjustments({
    page_number: page,
    page_size: limit,
    days: getDuration(filter.date),
    applied_branch_nums: getBranchesRange(filter.branches),
    states: filter.states ? [filter.states] : undefined,
    number: removeEmoji(keywords).trim(),
  });

function tagOf({ state, price_adjustment_effective_flag: isEffective }: ListedPriceAdjustment): StateTag {
  if (state === 'CANCELED') return { type: 'error', text: $t({ defaultMessage: '已失效' }) };
  if (state !== 'AUDITED') return pendingTag();
  return isEffective ? { type: 'success', text: $t({ defaultMessage: '已生效' }) } : auditedTag();
}

/** Returns the user's branches that the adjustment applies to. */
function branchText({ price_adjustment_applied_branch: applied }: ListedPriceAdjustment): string {
  if (!applied?.length) return $t({ defaultMessage: '所有门店' });
  const own = new Set(getSession().user.branchs.map(({ branchNum }) => branchNum));
  return applied.flatMap((branch) => (branch && own.has(branch.branch_num) ? branch.branch_name : [])).join(',');
}

const AdjustmentRow = ({ order, onPress }: { order: ListedPriceAdjustment; onPress: () => void }) => {
  const { price_adjustment_invalid_time: invalidTime, price_adjustment_return_type: returnType } = order;
  const time = (text: string | undefined) => datetimeutc(text ?? '');
  return (
    <DocumentRow
      number={order.price_adjustment_fid}
      state={tagOf(order)}
      facts={[
        [$t({ defaultMessage: '应用门店：' }), branchText(order)],
        ...(order.state === 'CREATED'
          ? ([
              [$t({ defaultMessage: '制单人：' }), order.price_adjustment_creator],
              [$t({ defaultMessage: '制单时间：' }), time(order.price_adjustment_create_time)],
            ] as const)
          : ([
              [$t({ defaultMessage: '审核人：' }), order.price_adjustment_auditor],
              [$t({ defaultMessage: '审核时间：' }), time(order.price_adjustment_audit_time)],
            ] as const)),
        [$t({ defaultMessage: '生效时间：' }), time(order.price_adjustment_effective_date)],
        !!invalidTime && [$t({ defaultMessage: '失效时间：' }), time(invalidTime)],
        [$t({ defaultMessage: '失效后价格：' }), returnType && returnTypeNames()[returnType]],
        [$t({ defaultMessage: '价签打印次数：' }), order.price_adjustment_print_count ?? 0],
      ]}
      onPress={onPress}
    />
  );
};

function Unfinished() {
  useOfferDraft(unfinishedPrices);
  return <UnfinishedCard {...unfinishedPrices} />;
}

/** Whether a pending adjustment only applies to branches of the user. Shows a message if it doesn't. */
function mayOpen(order: ListedPriceAdjustment): boolean {
  const document = { ...order, applied: order.price_adjustment_applied_branch?.filter((branch) => !!branch) };
  return checkBranchRangeEdit(document as object, {
    orderAppliedBranchsKey: 'applied',
    condition: () => order.state === 'CREATED',
  });
}

/** Shows the price adjustments of the tills. */
function PriceAdjustments({ navigation, route }: ScreenProps<Params>) {
  const { date = PRESET.threeDays, state } = route.params ?? {};
  const open = useOpenDocument({
    opening: ({ price_adjustment_fid }: ListedPriceAdjustment) => tillPriceOpening(price_adjustment_fid),
    show: (_, { price_adjustment_fid: id }) => navigate('retail/pos-price-adjustment/process-order', { id }),
  });
  const show = (order: ListedPriceAdjustment) => {
    if (!mayOpen(order)) return;
    const { number, details } = draftOf(posPriceAdjustmentSlice).get();
    // An adjustment whose audit was refused is still unfinished on the device. A second copy would lose the changes of
    // the first.
    const isUnfinished = order.state === 'CREATED' && details.length > 0 && number === order.price_adjustment_fid;
    if (isUnfinished) navigate('retail/pos-price-adjustment/order');
    else open(order);
  };
  return (
    <DocumentList<ListedPriceAdjustment, Filter>
      navigation={navigation}
      search={{ placeholder: $t({ defaultMessage: '输入调价号查询' }) }}
      filter={{
        defaultValue: { date: PRESET.threeDays, states: '' },
        initialValue: { date, states: state === 1 ? 'CREATED' : '' },
        data: fields(),
      }}
      fetch={findOrders}
      bar={mayAdjustPrices('查询') && <Unfinished />}
      keyExtractor={({ price_adjustment_fid }) => price_adjustment_fid}
      renderItem={(order) => <AdjustmentRow order={order} onPress={() => show(order)} />}
      footer={
        <ConfirmFooter
          disabled={!mayAdjustPrices('编辑')}
          onPress={() => navigate('retail/pos-price-adjustment/preselect')}
        >
          {$t({ defaultMessage: '新增调价单' })}
        </ConfirmFooter>
      }
    />
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'retail/pos-price-adjustment/orders',
  component: PriceAdjustments,
  options: { title: $t({ defaultMessage: '商品调价' }) },
});
