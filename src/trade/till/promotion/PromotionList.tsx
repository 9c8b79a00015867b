import { useRef, useState } from 'react';
import { ConfirmFooter } from '#/components/button/ConfirmFooter';
import type { FilterField } from '#/components/filter/filterField';
import { getDuration } from '#/components/filter/getDuration';
import { useHeaderActions } from '#/components/header/useHeaderActions';
import { useRequest } from '#/components/hooks/useRequest';
import type { ListViewRef } from '#/components/list/ListView';
import { confirm } from '#/components/overlay/ask';
import { Modal } from '#/components/overlay/Modal';
import { Toast } from '#/components/overlay/Toast';
import { auditedTag, pendingTag } from '#/documents/auditTag';
import { DocumentList, type DocumentQuery } from '#/documents/DocumentList';
import { DocumentRow, type StateTag } from '#/documents/DocumentRow';
import { draftOf } from '#/documents/documentStore';
import { goodsField } from '#/documents/list/filterFields';
import { UnfinishedCard } from '#/documents/UnfinishedCard';
import { mayReplace } from '#/documents/unfinished';
import { useOpenDocument } from '#/documents/useOpenDocument';
import { getBranchesRange } from '#/services/branch/branchRange';
import { PRESET } from '#/services/dates/presets';
import { navigate } from '#/services/navigation/rootNavigation';
import type { ScreenNavigation } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { removeEmoji } from '#/services/text/removeEmoji';
import { dateTypes, type Option } from '#/services/text/sharedEnums';
import { datetimeutc } from '#/trade/report/serverTime';
import type { Promotion, PromotionDraft, PromotionState } from '#/trade/till/promotion/promotion';
import type { PromotionKind } from '#/trade/till/promotion/promotionKind';
import { retailBranchesField } from '#/trade/till/retailBranchesField';
import { createdBetween } from '#/trade/till/retailDays';
import { retailStateField } from '#/trade/till/retailStateField';

interface Filter {
  date: number;
  states: PromotionState | '';
  expired: boolean | '';
  branches?: Option<number>[];
  goods?: Option<number>[];
}
const usualPromotionFilter: Filter = { date: PRESET.threeDays, states: '', expired: '' };

/** The largest number of promotions that can be voided at once. */
const MOST = 10;

const all = () => ({ value: '', label: $t({ defaultMessage: '全部' }) });

const expiryField = (): FilterField<Filter> => ({
  key: 'expired',
  type: 'radio',
  label: $t({ defaultMessage: '过期状态' }),
  group: [
    all(),
    { value: true, label: $t({ defaultMessage: '已过期' }) },
    { value: false, label: $t({ defaultMessage: '未过期' }) },
  ],
});

const fields = (knowsExpired = false): FilterField<Filter>[] => [
  { key: 'date', type: 'radio', label: $t({ defaultMessage: '创建日期' }), group: dateTypes() },
  retailStateField(),
  ...(knowsExpired ? [expiryField()] : []),
  retailBranchesField($t({ defaultMessage: '应用门店' })),
  { ...goodsField(), label: $t({ defaultMessage: '促销商品' }) },
];

const tagOf = ({ state }: Promotion): StateTag => {
  if (state === 'CREATED') return pendingTag();
  return state === 'CANCELED' ? { type: 'disabled', text: $t({ defaultMessage: '已作废' }) } : auditedTag();
};

interface RowProps {
  order: Promotion;
  type: string | undefined;
  onPress: () => void;
}

const PromotionRow = ({ order, type, onPress }: RowProps) => (
  <DocumentRow
    number={order.no}
    tags={[!!type && { type: 'warning', text: type }]}
    state={tagOf(order)}
    facts={
      order.state === 'CREATED'
        ? [
            [$t({ defaultMessage: '制单人：' }), order.creator],
            [$t({ defaultMessage: '制单时间：' }), datetimeutc(order.createTime ?? '')],
          ]
        : [
            [$t({ defaultMessage: '审核人：' }), order.auditor],
            [$t({ defaultMessage: '审核时间：' }), datetimeutc(order.auditTime ?? '')],
          ]
    }
    onPress={onPress}
  />
);

interface Props<Order extends Promotion> {
  navigation: ScreenNavigation;
  kind: PromotionKind<Order>;
}

/** The list of one kind of promotions. Several audited ones can be voided at once. */
export function PromotionList<Order extends Promotion>({ navigation, kind }: Props<Order>) {
  const list = useRef<ListViewRef<Order>>(null);
  const [isManaging, setManaging] = useState(false);
  const mayCancel = kind.may('作废');
  const edit = (id?: string) => navigate(`retail/${kind.folder}/edit`, { id });
  const unfinished = { slice: kind.slice, goOn: () => edit() };

  useHeaderActions(navigation, [
    {
      title: $t({ defaultMessage: '管理' }),
      disabled: isManaging || !mayCancel,
      onPress: () => setManaging(true),
    },
    { title: $t({ defaultMessage: '退出管理' }), disabled: !isManaging, onPress: () => setManaging(false) },
  ]);

  const open = useOpenDocument<Order, PromotionDraft<Order>>({
    // Only pending promotions are opened from the list.
    opening: ({ no }) => ({ ...kind.opening(no), wasEditable: true }),
    show: ({ key }) => edit(key),
  });
  const show = (order: Order) => {
    const isPending = order.state === 'CREATED';
    if (isPending && !kind.checkOurs(order)) return;
    const refusal = kind.refusal?.(order);
    if (refusal) return Modal.error(refusal);
    // Users who can't change a promotion can still read and audit it.
    if (!isPending || !kind.may('编辑')) return navigate(`retail/${kind.folder}/detail`, { id: order.no });
    // A promotion whose audit was refused is still the draft. A second copy would lose its changes.
    if (draftOf(kind.slice).get().order.no === order.no) edit();
    else open(order);
  };
  const begin = async () => {
    if (!(await mayReplace(unfinished))) return;
    kind.begin();
    edit();
  };

  const { run: cancelAll } = useRequest(
    async (orders: readonly Order[], clear: () => void) => {
      await kind.calls.cancelAll(orders.map(({ no }) => no));
      return clear;
    },
    {
      onSuccess: (clear) => {
        clear();
        Toast.success($t({ defaultMessage: '操作成功' }));
        void list.current?.renew();
      },
    },
  );
  const askAndCancel = async (ticked: readonly Order[], clear: () => void) => {
    if (!ticked.length) return Toast.info($t({ defaultMessage: '请先勾选要作废的单据' }), 1);
    if (!ticked.every((order) => kind.checkOurs(order, `[${order.no}]`))) return;
    const question = $t({ defaultMessage: '确认是否要作废选中的{count}条单据?' }, { count: ticked.length });
    if (await confirm(question)) void cancelAll(ticked, clear);
  };

  const find = ({ page, limit, keywords, filter }: DocumentQuery<Filter>) =>
    kind.calls.find({
      ...kind.query({
        keywords: removeEmoji(keywords).trim(),
        branches: getBranchesRange(filter.branches),
        expired: filter.expired,
      }),
      ...createdBetween(...getDuration(filter.date)),
      states: filter.states ? [filter.states] : undefined,
      item_nums: (filter.goods ?? []).map(({ value }) => value),
      page_number: page,
      page_size: limit,
      orders: [{ direction: 'DESC', property: `${kind.wire.prefix}_create_time` }],
    });

  return (
    <DocumentList<Order, Filter>
      ref={list}
      navigation={navigation}
      search={{ placeholder: $t({ defaultMessage: '输入促销单号查询' }) }}
      filter={{ defaultValue: usualPromotionFilter, data: fields(kind.knowsExpired) }}
      bar={<UnfinishedCard {...unfinished} />}
      fetch={find}
      shows={kind.isHidden && ((order) => !kind.isHidden?.(order))}
      keyExtractor={({ no }) => no}
      renderItem={(order) => <PromotionRow order={order} type={kind.typeName(order)} onPress={() => show(order)} />}
      selection={
        isManaging
          ? {
              outlivesSearch: true,
              refuse: ({ state }, ticked) => {
                if (state !== 'AUDITED') return '';
                return ticked.length < MOST ? undefined : $t({ defaultMessage: '批量操作不得超过10个' });
              },
              actions: (ticked, clear) => [
                {
                  text: $t({ defaultMessage: '批量作废' }),
                  type: 'error',
                  disabled: !mayCancel,
                  onPress: () => void askAndCancel(ticked, clear),
                },
              ],
            }
          : undefined
      }
      footer={
        <ConfirmFooter disabled={!kind.may('编辑')} onPress={() => void begin()}>
          {$t({ defaultMessage: '新增促销活动' })}
        </ConfirmFooter>
      }
    />
  );
}
