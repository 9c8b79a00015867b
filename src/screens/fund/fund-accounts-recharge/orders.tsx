import { useState } from 'react';
import { useInterval } from '#/components/hooks/useInterval';
import { Page } from '#/components/page/Page';
import { Text } from '#/components/text/Text';
import { DocumentList, type DocumentQuery } from '#/documents/DocumentList';
import { DocumentRow } from '#/documents/DocumentRow';
import { AccountTable } from '#/screens/fund/fund-accounts-recharge/AccountTable';
import type { FundReceiptOrder } from '#/services/fund/fundPaymentService';
import { yuanOrZero } from '#/services/fund/money';
import { WHOLE_LIST } from '#/services/http/paging';
import { serverNow } from '#/services/http/serverClock';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { HEAD_OFFICE } from '#/services/platform/appConstants';
import { useSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { findRecharges, getPayState, timeToPay } from '#/trade/fund/account/accountRecharge';

interface Filter {
  /** A business type; empty for all. */
  type: string;
}

const find = ({ keywords, filter }: DocumentQuery<Filter>): Promise<FundReceiptOrder[]> =>
  findRecharges({ id: keywords, business_type: filter.type });

const TEN_SECONDS = 10_000;

/** Shows the current state of an order, which closes by itself if it isn't paid. */
function RechargeRow({ order, onPress }: { order: FundReceiptOrder; onPress: () => void }) {
  const [now, setNow] = useState(serverNow);
  const { label, labelType, realWaiting } = getPayState(order, now);
  useInterval(() => setNow(serverNow()), realWaiting ? TEN_SECONDS : null);
  return (
    <DocumentRow
      number={order.id}
      state={{ type: labelType, text: label }}
      onPress={onPress}
      facts={[
        realWaiting && [
          '',
          <Text key="" size="h4" color="warning">
            {timeToPay(order.deadline!, now)}
          </Text>,
        ],
        [$t({ defaultMessage: '充值账户：' }), order.src_account_name],
        [$t({ defaultMessage: '充值金额：' }), yuanOrZero(order.total_amount)],
        [$t({ defaultMessage: '提交时间：' }), order.create_at],
      ]}
    />
  );
}

/** Shows the recharges of the shop's accounts through the bank. */
function Recharges({ navigation }: ScreenProps) {
  const isShop = useSession(({ user }) => user.branchNum !== HEAD_OFFICE);
  return (
    <Page>
      {isShop && <AccountTable navigation={navigation} />}
      <DocumentList<FundReceiptOrder, Filter>
        navigation={navigation}
        search={{ placeholder: $t({ defaultMessage: '输入充值单号查询' }), delay: 800 }}
        filter={{
          defaultValue: { type: '' },
          data: [
            {
              key: 'type',
              type: 'radio',
              label: $t({ defaultMessage: '单据类型' }),
              group: [
                { value: '', label: $t({ defaultMessage: '全部' }) },
                { value: '商品', label: $t({ defaultMessage: '商品' }) },
                { value: '储值卡', label: $t({ defaultMessage: '储值卡' }) },
              ],
            },
          ],
        }}
        // The answer always holds the whole list.
        limit={WHOLE_LIST}
        fetch={find}
        keyExtractor={({ id }) => id}
        renderItem={(order) => (
          <RechargeRow
            order={order}
            onPress={() => navigation.navigate('fund/fund-accounts-recharge/order', { order })}
          />
        )}
      />
    </Page>
  );
}

export const StackScreen = defineScreen({
  name: 'fund/fund-accounts-recharge/orders',
  component: Recharges,
  options: { title: $t({ defaultMessage: '账户充值' }) },
});
