import dayjs from 'dayjs';
import { useState } from 'react';
import { View } from 'react-native';
import { Queries } from '#/components/filter/Queries';
import { useRequest } from '#/components/hooks/useRequest';
import type { PageQuery } from '#/components/list/loadedPages';
import { Modal } from '#/components/overlay/Modal';
import { DocumentList } from '#/documents/DocumentList';
import { DocumentRow } from '#/documents/DocumentRow';
import type { DateRange } from '#/services/dates/periods';
import type { FundAccount, FundWithdrawal } from '#/services/fund/fundAccountService';
import { twoDecimals } from '#/services/fund/money';
import type { ScreenNavigation } from '#/services/navigation/screenDefinition';
import { useSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { findWithdrawals, withdrawalTag } from '#/trade/fund/account/withdrawal';
import { FlowKinds } from '#/trade/fund/flow/FlowKinds';
import { FlowRow } from '#/trade/fund/flow/FlowRow';
import type { Channel, FlowPage } from '#/trade/fund/flow/flow';
import { HistoryDetail } from '#/trade/fund/flow/HistoryDetail';
import { type FlowHistory, findHistory, type HistoryRow, historyRows } from '#/trade/fund/flow/history';
import { historyPeriod } from '#/trade/fund/flow/historyPeriod';
import { openFlow } from '#/trade/fund/flow/openFlow';

interface Props {
  navigation: ScreenNavigation;
  order: FundAccount;
}

/** A page of the history, and the days that its sums belong to. */
type PastAnswer = FlowHistory & DateRange;

/** Shows today's flows from the payment channel. */
export function TodaysFlows({ navigation, order, channel }: Props & { channel: Channel }) {
  const app_id = useSession(({ user }) => user.appId);
  const { run: open } = useRequest(openFlow);
  const { kinds = [] } = channel;
  const [kind, setKind] = useState(kinds[0]);
  const source = (channel.today ?? channel.own)!;
  return (
    <DocumentList<FlowPage['flows'][number]>
      navigation={navigation}
      gap={0}
      limit={source.limit}
      inputs={[kind]}
      bar={<FlowKinds kinds={kinds} chosen={kind} onChange={setKind} />}
      fetch={async ({ page, limit }) => {
        const today = dayjs().format('YYYY-MM-DD');
        return (await source.fetch({ app_id, out_sub_id: order.id, page, limit, start: today, end: today, kind }))
          .flows;
      }}
      keyExtractor={({ key }) => key}
      renderItem={(flow) => <FlowRow flow={flow} place="account" onOpen={(record) => void open(record)} />}
    />
  );
}

/** Shows the flows of earlier days from the fund server. */
export function PastFlows({ navigation, order }: Props) {
  const app_id = useSession(({ user }) => user.appId);
  const { run: open } = useRequest(openFlow);
  const [period, setPeriod] = useState(() => historyPeriod('日'));
  const { start, end } = period;
  const find = async ({ page, limit }: PageQuery, isRenewal?: true): Promise<PastAnswer> => {
    if (start < dayjs().format('YYYY-MM-DD'))
      return { ...(await findHistory({ app_id, out_sub_id: order.id, page, limit, start, end })), start, end };
    if (!isRenewal) Modal.error($t({ defaultMessage: '开始时间不可晚于昨日日期' }));
    return { start, end };
  };
  return (
    <DocumentList<HistoryRow, object, PastAnswer>
      navigation={navigation}
      gap={0}
      limit={9}
      inputs={[start, end]}
      fetch={find}
      rowsOf={({ content }) => historyRows(content, 'account')}
      shows={(row) => !('day' in row)}
      bar={(answer) => (
        <View>
          <Queries limitTime defaultValue={period} onChange={setPeriod} daysOf={historyPeriod} />
          <HistoryDetail
            app_id={app_id}
            out_sub_id={order.id}
            date_from={`${start} 00:00:00`}
            date_to={`${end} 23:59:59`}
            summary={answer?.start === start && answer.end === end ? answer.summary : undefined}
          />
        </View>
      )}
      keyExtractor={({ key }) => key}
      renderItem={(row) =>
        !('day' in row) && <FlowRow flow={row} place="account" onOpen={(record) => void open(record)} />
      }
    />
  );
}

export const Withdrawals = ({ navigation, order }: Props) => (
  <DocumentList<FundWithdrawal>
    navigation={navigation}
    fetch={({ page, limit }) => findWithdrawals(order.id, page, limit)}
    keyExtractor={({ id }) => id}
    renderItem={(withdrawal) => (
      <DocumentRow
        number={withdrawal.request_id ?? ''}
        state={withdrawalTag(withdrawal)}
        facts={[
          [$t({ defaultMessage: '提现金额：' }), twoDecimals(withdrawal.amount)],
          [$t({ defaultMessage: '实提金额：' }), twoDecimals(withdrawal.actual_amount)],
          [$t({ defaultMessage: '提现操作人：' }), withdrawal.operate_by_name],
          [$t({ defaultMessage: '提现时间：' }), withdrawal.operate_at],
        ]}
        memo={[$t({ defaultMessage: '备注：' }), withdrawal.remark]}
        onPress={() => navigation.navigate('fund/accounts/record', { order, id: withdrawal.id })}
      />
    )}
  />
);
