import { StyleSheet, View } from 'react-native';
import { Button } from '#/components/button/Button';
import { SubmitFooter } from '#/components/button/SubmitFooter';
import { Header } from '#/components/header/Header';
import { HeaderButton } from '#/components/header/HeaderButton';
import { confirm } from '#/components/overlay/ask';
import { NoData } from '#/components/page/NoData';
import { Page } from '#/components/page/Page';
import { Text } from '#/components/text/Text';
import { whitespace, whitespace_lg } from '#/components/theme/themeTokens';
import { DocumentScreen } from '#/documents/DocumentScreen';
import { useDocumentState } from '#/documents/documentStore';
import { CartLine } from '#/screens/dealer/CartLine';
import { navigate } from '#/services/navigation/rootNavigation';
import { useMay } from '#/services/rights/may';
import { $t } from '#/services/text/intl';
import { BOOKING_PRICE } from '#/trade/wholesale/booking/booking';
import { orderTotals } from '#/trade/wholesale/portal/cartMoney';
import { cart, clearCart } from '#/trade/wholesale/portal/dealerCart';
import { openDealerTab } from '#/trade/wholesale/portal/dealerTabs';
import { wholesaleLineKey } from '#/trade/wholesale/wholesaleLines';

const askAndClear = async () => {
  if (await confirm($t({ defaultMessage: '是否清空购物车?' }))) await clearCart();
};

export function CartTab() {
  const state = useDocumentState(cart, (now) => now);
  const { details, orderFid } = state.order;
  const mayPrice = useMay(BOOKING_PRICE);
  const { count, amount, money, freight } = orderTotals(state);
  const isEmpty = details.length === 0;
  return (
    <Page>
      <Header
        title={$t({ defaultMessage: '购物车' })}
        right={
          (!isEmpty || !!orderFid) && (
            <HeaderButton onPress={() => void askAndClear()}>{$t({ defaultMessage: '清空' })}</HeaderButton>
          )
        }
      />
      {!!orderFid && (
        <Text size="h4" color="dark" style={styles.continued}>
          {$t({ defaultMessage: '正在修改订单 {orderFid}，商品按今天的价格，提交后生效' }, { orderFid })}
        </Text>
      )}
      {isEmpty ? (
        <View style={styles.empty}>
          <NoData type="goods" text={$t({ defaultMessage: '购物车还是空的' })} />
          <Button type="primary" size="sm" onPress={() => openDealerTab('dealer/goods')}>
            {$t({ defaultMessage: '去选购' })}
          </Button>
        </View>
      ) : (
        <DocumentScreen
          lines={details}
          keyExtractor={wholesaleLineKey}
          renderLine={(line) => <CartLine line={line} />}
          footer={
            <SubmitFooter
              hidable
              itemCount={count}
              totalCount={amount}
              totalPrice={mayPrice ? money : '***'}
              freight={freight}
              right={$t({ defaultMessage: '确认' })}
              disabled={!amount}
              onSubmit={() => navigate('dealer/confirm')}
            />
          }
        />
      )}
    </Page>
  );
}

const styles = StyleSheet.create({
  continued: { paddingHorizontal: whitespace_lg, paddingVertical: whitespace, backgroundColor: '#FFF4E5' },
  empty: { flex: 1, alignItems: 'center', justifyContent: 'center', gap: whitespace_lg },
});
