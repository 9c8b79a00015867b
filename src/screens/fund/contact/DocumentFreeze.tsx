import { ScrollView, View } from 'react-native';
import { ListItem } from '#/components/list/ListItem';
import { WhiteSpace } from '#/components/page/WhiteSpace';
import { Text } from '#/components/text/Text';
import { twoDecimals, yuanOrZero } from '#/services/fund/money';
import { $t } from '#/services/text/intl';
import { inWords } from '#/services/text/storedWords';
import type { FundDocument } from '#/trade/fund/contact/contactService';
import { isFrozen, isReleased, paidByBalance, REQUISITION } from '#/trade/fund/contact/fundDocument';

const stateOf = (document: FundDocument): string => {
  if (isFrozen(document)) return $t({ defaultMessage: '冻结中' });
  return isReleased(document) ? $t({ defaultMessage: '已解冻' }) : '--';
};

/** Shows whether the money of a document is frozen, and the source of the freeze. */
export function DocumentFreeze({ document }: { document: FundDocument }) {
  const { quick_order_type, ref_bill_nos, confirmed_id, frozen_amount, order_amount, frozen_release_at } = document;
  const amounts = [
    yuanOrZero(frozen_amount),
    $t({ defaultMessage: '第三方账户支付： {amount}' }, { amount: twoDecimals(order_amount) }),
    $t({ defaultMessage: '余额支付： {amount}' }, { amount: twoDecimals(paidByBalance(document)) }),
  ];
  return (
    <ScrollView>
      <ListItem title={inWords(quick_order_type)} extra={ref_bill_nos?.[0] ?? '--'} />
      <WhiteSpace />
      <ListItem title={$t({ defaultMessage: '冻结单' })} extra={confirmed_id} />
      <ListItem title={$t({ defaultMessage: '冻结单状态' })} extra={stateOf(document)} />
      {quick_order_type === REQUISITION && (
        <>
          <ListItem
            title={$t({ defaultMessage: '冻结金额' })}
            extra={
              <View>
                {amounts.map((text) => (
                  <Text key={text} size="h3" color="grey" style={{ textAlign: 'right' }}>
                    {text}
                  </Text>
                ))}
              </View>
            }
          />
          {isReleased(document) && (
            <ListItem title={$t({ defaultMessage: '实际失效时间' })} extra={frozen_release_at ?? '--'} />
          )}
        </>
      )}
    </ScrollView>
  );
}
