import { useState } from 'react';
import { View } from 'react-native';
import type { FilterField } from '#/components/filter/filterField';
import { useLoad } from '#/components/hooks/useLoad';
import { useRequest } from '#/components/hooks/useRequest';
import { tellFailure } from '#/components/overlay/tellFailure';
import { Loaded } from '#/components/page/Loaded';
import { pickPayTypes, pickSubMerchants } from '#/components/picker/pickers';
import { DocumentList, type DocumentQuery } from '#/documents/DocumentList';
import { FigureCards } from '#/screens/fund/transactions/FigureCards';
import { PayLogRow, TradeRow } from '#/screens/fund/transactions/LogRows';
import { PeriodTabs } from '#/screens/fund/transactions/PeriodTabs';
import { showSettlement } from '#/screens/fund/transactions/showSettlement';
import {
  getExpectedIncome,
  getPayLogs,
  type PayLog,
  querySettlement,
  queryTareSumInfoService,
  queryTareSumService,
  type TradeSum,
} from '#/services/fund/trelixPayLogService';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { hasFeature } from '#/services/session/features';
import { $t } from '#/services/text/intl';
import { findMerchants, type OfferedMerchants } from '#/trade/fund/payLog/merchants';
import { openPayLog, openScannedLog } from '#/trade/fund/payLog/openPayLog';
import { type FigureCard, incomeCards, tradeCards } from '#/trade/fund/payLog/payLogCards';
import { ANY, type PayLogFilter, payLogQuery, quickPeriod, usualPayLogFilter } from '#/trade/fund/payLog/payLogQuery';
import { payStates, refundedStates, reverseStates } from '#/trade/fund/payLog/payLogStates';

/** The tab with the sums of days, besides the tabs with payments. */
const DAYS = 'days';

type Question = ReturnType<typeof payLogQuery>;

const sumsOf = (query: Question) => ({
  channel_name: '',
  sub_app_ids: query.sub_app_ids,
  date_from: query.date_from,
  date_to: query.date_to,
});
const findFigures = async (tab: string, query: Question): Promise<FigureCard[]> =>
  tab === DAYS
    ? tradeCards((await queryTareSumInfoService({ ...sumsOf(query), pay_type: '' })) ?? {})
    : incomeCards((await getExpectedIncome(query)) ?? {});

const stateField = (key: 'pay' | 'reverse' | 'refunded', label: string, states: ReturnType<typeof payStates>) => ({
  key,
  type: 'radio' as const,
  label,
  group: [
    { value: ANY, label: $t({ defaultMessage: '全部' }) },
    ...Object.entries(states)
      .map(([code, { text }]) => ({ value: Number(code), label: text }))
      .sort((one, other) => one.value - other.value),
  ],
});

const fields = ({ merchants }: OfferedMerchants): FilterField<PayLogFilter>[] => [
  {
    key: 'merchants',
    type: 'multi-select',
    label: $t({ defaultMessage: '门店' }),
    group: ({ merchants: value }) =>
      pickSubMerchants({
        value,
        branches: merchants.map(({ sub_app_id, sub_app_name }) => ({ value: sub_app_id, label: sub_app_name })),
      }),
  },
  {
    key: 'payTypes',
    type: 'multi-select',
    label: $t({ defaultMessage: '支付方式' }),
    group: ({ payTypes: value }) => pickPayTypes({ value }),
  },
  stateField('pay', $t({ defaultMessage: '支付状态' }), payStates()),
  stateField('reverse', $t({ defaultMessage: '撤销状态' }), reverseStates()),
  stateField('refunded', $t({ defaultMessage: '退款状态' }), refundedStates()),
  {
    key: 'settlement',
    type: 'radio',
    label: $t({ defaultMessage: '结算状态' }),
    group: [
      { value: 0, label: $t({ defaultMessage: '全部' }) },
      { value: 1, label: $t({ defaultMessage: '已结算' }) },
      { value: 2, label: $t({ defaultMessage: '未结算' }) },
    ],
  },
];

function Transactions({ navigation, offered }: ScreenProps & { offered: OfferedMerchants }) {
  const showsFees = !hasFeature('hiddenPaymentFee');
  const [period, setPeriod] = useState(() => quickPeriod('日'));
  /** The last request of the list. The figures use the same one. */
  const [asked, setAsked] = useState<{ tab: string; query: Question }>();
  const figures = useLoad(async () => asked && findFigures(asked.tab, asked.query), [asked], { onError: tellFailure });
  const { run: open } = useRequest(openPayLog, { toast: $t({ defaultMessage: '加载中' }) });
  const { run: settle } = useRequest(querySettlement, { onSuccess: showSettlement });

  const fetch = async ({ page, limit, keywords, filter, tab }: DocumentQuery<PayLogFilter>) => {
    const ids = offered.merchants.map(({ sub_app_id }) => sub_app_id);
    const query = payLogQuery(period, ids, filter);
    if (!query.sub_app_ids.length) return [];
    if (page === 1) {
      const question = { tab, query };
      if (JSON.stringify(question) === JSON.stringify(asked)) void figures.reload();
      else setAsked(question);
    }
    if (tab === DAYS)
      return queryTareSumService({ ...sumsOf(query), page, size: limit, pay_type_list: query.pay_types ?? [] });
    return getPayLogs({
      ...query,
      key: keywords || undefined,
      offset: (page - 1) * limit,
      limit,
      sort_field: 'payStart',
      sort_type: 'DESC',
    });
  };
  const unknown = (asked?.tab === DAYS ? tradeCards() : incomeCards()).map((card) => ({ ...card, value: '--' }));

  return (
    <DocumentList<PayLog | TradeSum, PayLogFilter>
      navigation={navigation}
      gap={asked?.tab === DAYS ? undefined : 0}
      search={{
        placeholder: $t({ defaultMessage: '输入或扫描单号查询' }),
        delay: 1000,
        onScan: (code) => openScannedLog(code, offered),
      }}
      filter={{ defaultValue: usualPayLogFilter, data: fields(offered) }}
      tabs={[
        { key: 'records', title: $t({ defaultMessage: '收款记录' }) },
        { key: DAYS, title: $t({ defaultMessage: '交易汇总' }) },
      ]}
      inputs={[period]}
      bar={
        <View>
          <PeriodTabs period={period} onChange={setPeriod} />
          {asked && (
            <FigureCards
              cards={(figures.data ?? unknown).filter(({ isFee }) => showsFees || !isFee)}
              isLoading={figures.isLoading}
            />
          )}
        </View>
      }
      fetch={fetch}
      keyExtractor={(row) =>
        'pay_id_str' in row ? row.pay_id_str : `${row.sub_app_id} ${row.channel_name} ${row.date}`
      }
      renderItem={(row) =>
        'pay_id_str' in row ? (
          <PayLogRow log={row} onPress={() => void open(row.pay_id_str)} />
        ) : (
          <TradeRow
            trade={row}
            showsFees={showsFees}
            onSettlement={() =>
              void settle({ channel_name: row.channel_name, date: row.date, sub_app_id: row.sub_app_id })
            }
          />
        )
      }
    />
  );
}

/** Shows the money that the payment service has collected for the user's shops. */
function SpinedTransactions(props: ScreenProps) {
  const offered = useLoad(findMerchants);
  return <Loaded from={offered}>{(merchants) => <Transactions {...props} offered={merchants} />}</Loaded>;
}

export const StackScreen = defineScreen({
  name: 'fund/transactions/list',
  component: SpinedTransactions,
  options: { title: $t({ defaultMessage: '收款流水' }) },
});
