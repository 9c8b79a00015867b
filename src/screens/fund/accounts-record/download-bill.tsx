import dayjs from 'dayjs';
import { useState } from 'react';
import { ConfirmFooter } from '#/components/button/ConfirmFooter';
import { FormPage } from '#/components/form/FormPage';
import type { DateRange } from '#/services/dates/periods';
import { exportBill } from '#/services/fund/fundFlowService';
import { orderStatusTypes } from '#/services/fund/trelixPayLogService';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { useSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { wordOptions } from '#/services/text/storedWords';
import { STATEMENT_ORDER_TYPES } from '#/trade/fund/flow/flowTypes';
import { statementDays, useStatement } from '#/trade/fund/useStatement';

export interface Params {
  /** Decides which kinds of documents are offered. */
  channelName?: string;
  /** The fund account. */
  outSubId?: string;
  /** Today unless given. */
  date?: DateRange;
}

interface Wish extends DateRange {
  type: string;
  state: string;
}

const ALL = '全部';

/** Requests a statement of an account's flows from the payment service. */
function DownloadBill({ route }: ScreenProps<Params>) {
  const { channelName = '', outSubId = '', date } = route.params ?? {};
  const app_id = useSession(({ user }) => user.appId);
  const [wish, setWish] = useState<Wish>(() => {
    const today = dayjs().format('YYYY-MM-DD');
    return { start: date?.start ?? today, end: date?.end ?? today, type: ALL, state: ALL };
  });
  const download = useStatement(exportBill);
  const { start, end, type, state } = wish;
  const all = { value: ALL, label: $t({ defaultMessage: '全部' }) };
  const states = Object.entries(orderStatusTypes()).sort(([one], [other]) => Number(one) - Number(other));

  return (
    <FormPage
      draft={wish}
      onChange={setWish}
      groups={[
        {
          rows: [
            statementDays(wish),
            {
              type: 'options',
              title: $t({ defaultMessage: '单据类型' }),
              field: 'type',
              options: [all, ...wordOptions(STATEMENT_ORDER_TYPES(channelName))],
            },
            {
              type: 'options',
              title: $t({ defaultMessage: '单据状态' }),
              field: 'state',
              options: [all, ...states.map(([value, label]) => ({ value, label }))],
            },
          ],
        },
      ]}
    >
      <ConfirmFooter
        onPress={() =>
          download({
            date_start: `${start} 00:00:00`,
            date_end: `${end} 23:59:59`,
            order_type: type === ALL ? undefined : type,
            status: state === ALL ? undefined : Number(state),
            app_id,
            out_sub_id: outSubId,
          })
        }
      />
    </FormPage>
  );
}

export const StackScreen = defineScreen({
  name: 'fund/accounts-record/download-bill',
  component: DownloadBill,
  options: { title: $t({ defaultMessage: '对账单下载' }) },
});
