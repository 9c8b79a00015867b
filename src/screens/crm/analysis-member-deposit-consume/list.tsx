import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import type { FilterField } from '#/components/filter/filterField';
import { Queries } from '#/components/filter/Queries';
import { OrderFid } from '#/components/goods/OrderFid';
import { ListItem } from '#/components/list/ListItem';
import { LoadFailure } from '#/components/page/LoadFailure';
import { Text } from '#/components/text/Text';
import { whitespace, whitespace_xs } from '#/components/theme/themeTokens';
import { DocumentList } from '#/documents/DocumentList';
import {
  type CardOperationRecord,
  crmCardConsumePage,
  crmCardConsumeSum,
  crmCardDepositPage,
  crmCardDepositSum,
} from '#/screens/crm/analysis-member-deposit-consume/cardDepositConsumeService';
import {
  type CardOperationKind,
  cardOperationQuery,
  currencyText,
  giftOf,
  operationKinds,
} from '#/screens/crm/analysis-member-deposit-consume/cardOperations';
import { messageOf } from '#/services/http/reply';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { getDefaultReportParams, type ReportQuery } from '#/trade/report/reportService';
import { datetimeutc } from '#/trade/report/serverTime';
import { useAnswer } from '#/trade/report/useAnswer';
import { ValueCards } from '#/trade/report/ValueCards';

interface OperationFilter {
  /** Absent for all channels. */
  operate_channel?: string;
  /** The field that is searched. */
  keywords_type: 'card_printed_num' | 'customer_phone';
}

const usual: OperationFilter = { keywords_type: 'card_printed_num' };

const filterFields = (): FilterField<OperationFilter>[] => [
  {
    key: 'operate_channel',
    label: $t({ defaultMessage: '来源渠道' }),
    type: 'radio',
    group: [
      { label: $t({ defaultMessage: '全部' }), value: undefined },
      { label: $t({ defaultMessage: '门店' }), value: 'OFFLINE' },
      { label: $t({ defaultMessage: '线上' }), value: 'ONLINE' },
    ],
  },
  {
    key: 'keywords_type',
    label: $t({ defaultMessage: '查询方式' }),
    type: 'radio',
    group: [
      { label: $t({ defaultMessage: '卡号查询' }), value: 'card_printed_num' },
      { label: $t({ defaultMessage: '手机号查询' }), value: 'customer_phone' },
    ],
  },
];

async function loadTotals({ query, filters }: { query: ReportQuery; filters: Omit<OperationFilter, 'keywords_type'> }) {
  const asked = cardOperationQuery(query, filters);
  const [deposit, consume] = await Promise.all([crmCardDepositSum(asked), crmCardConsumeSum(asked)]);
  return { deposit: deposit?.operate_money_sum ?? 0, consume: consume?.operate_money_sum ?? 0 };
}

/** Shows the deposits to members' cards and the payments with them. */
function CardOperations({ navigation }: ScreenProps) {
  const [query, setQuery] = useState(getDefaultReportParams);
  const [filter, setFilter] = useState(usual);
  const [kind, setKind] = useState<CardOperationKind>('deposit');
  const { keywords_type, ...filters } = filter;
  const totals = useAnswer({ query, filters }, loadTotals);
  return (
    <>
      <Queries.Branch value={query} onChange={setQuery} />
      {/* The cards choose the list, so they stay while the totals are loading and after a failure. */}
      <ValueCards
        cards={Object.entries(operationKinds()).map(([key, name]) => ({
          key,
          name,
          value: totals.data?.[key as CardOperationKind],
        }))}
        active={kind}
        onPress={(key) => setKind(key as CardOperationKind)}
      />
      {!totals.data && !totals.isLoading && (
        <LoadFailure message={messageOf(totals.error)} onRetry={() => void totals.reload()} />
      )}
      <DocumentList<CardOperationRecord, OperationFilter>
        navigation={navigation}
        search={{
          placeholder:
            keywords_type === 'customer_phone'
              ? $t({ defaultMessage: '输入完整手机号查询' })
              : $t({ defaultMessage: '输入完整卡号查询' }),
          delay: 1000,
        }}
        filter={{ defaultValue: usual, data: filterFields(), onChange: setFilter }}
        inputs={[kind, query]}
        fetch={({ page, limit, keywords, filter: { keywords_type: found, ...others } }) =>
          (kind === 'deposit' ? crmCardDepositPage : crmCardConsumePage)({
            ...cardOperationQuery(query, others),
            page_number: page,
            page_size: limit,
            [found]: keywords,
          })
        }
        keyExtractor={({ operate_fid }) => operate_fid}
        gap={0}
        renderItem={(item) => (
          <Operation
            record={item}
            hasGift={kind === 'deposit'}
            onPress={() => navigation.navigate('crm/analysis-member-deposit-consume/detail', { item, kind })}
          />
        )}
      />
    </>
  );
}

interface OperationProps {
  record: CardOperationRecord;
  hasGift: boolean;
  onPress: () => void;
}

const Operation = ({ record, hasGift, onPress }: OperationProps) => (
  <ListItem arrow onPress={onPress}>
    <View style={styles.operation}>
      <OrderFid>{record.operate_fid}</OrderFid>
      <View style={styles.line}>
        <Text size="h4" color="grey" style={styles.time}>
          {datetimeutc(record.operate_date)}
        </Text>
        <Text size="h2" color="primary" fontWeight="bold">
          {currencyText(record.operate_money)}
        </Text>
        {hasGift && (
          <Text size="h4" color="error" fontWeight="bold">
            {$t({ defaultMessage: '（赠{money}）' }, { money: currencyText(giftOf(record)) })}
          </Text>
        )}
      </View>
    </View>
  </ListItem>
);

const styles = StyleSheet.create({
  operation: { flex: 1, gap: whitespace_xs },
  line: { flexDirection: 'row', alignItems: 'center' },
  time: { flex: 1, marginRight: whitespace },
});

export const StackScreen = defineScreen({
  name: 'crm/analysis-member-deposit-consume/list',
  component: CardOperations,
  options: { title: $t({ defaultMessage: '存款消费明细' }) },
});
