import { useEffect, useState } from 'react';
import { StyleSheet, useWindowDimensions, View } from 'react-native';
import { Button } from '#/components/button/Button';
import { SubmitFooter } from '#/components/button/SubmitFooter';
import { useLoad } from '#/components/hooks/useLoad';
import { Check } from '#/components/input/Check';
import { ListItem } from '#/components/list/ListItem';
import { ListView } from '#/components/list/ListView';
import { Money } from '#/components/money/Money';
import { Modal } from '#/components/overlay/Modal';
import { Popup } from '#/components/overlay/Popup';
import { tellFailure } from '#/components/overlay/tellFailure';
import { Loaded } from '#/components/page/Loaded';
import { NoData } from '#/components/page/NoData';
import { Page } from '#/components/page/Page';
import { Authorized } from '#/components/session/Authorized';
import { Text } from '#/components/text/Text';
import { whitespace, whitespace_lg } from '#/components/theme/themeTokens';
import { useCreditPurchase } from '#/screens/setting-center/short-message-recharge/useCreditPurchase';
import { quantityIn } from '#/services/documents/quantityText';
import { defineScreen, type ScreenNavigation, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import {
  BUY_SMS,
  getSmsAppId,
  getSmsCountInfo,
  type SmsApplication,
  type SmsPackage,
} from '#/services/user/userCenterService';
import { smsAccounts, smsPackages, unitPrice } from '#/trade/message/credit/smsCredit';
import { BankPage } from '#/trade/payment/BankPage';

const Remaining = ({ account }: { account: SmsApplication }) => {
  const { data } = useLoad(() => getSmsCountInfo(account.slug, account.secret), [account.slug, account.secret], {
    onError: tellFailure,
  });
  return (
    <ListItem
      title={
        <View style={styles.title}>
          <Text size="h3" color="dark">
            {$t({ defaultMessage: '短信余量（条）' })}
          </Text>
          <Text size="h4" color="grey">
            {$t({ defaultMessage: '每发送一条语音验证码消耗两条短信余量' })}
          </Text>
        </View>
      }
      extra={
        <Text size="h1" color="dark" fontWeight="bold">
          {quantityIn(data && data.num_total - data.num_consume)}
        </Text>
      }
    />
  );
};

const PackageRow = ({ offer, chosen, onPress }: { offer: SmsPackage; chosen: boolean; onPress: () => void }) => (
  <ListItem role="radio" aria-checked={chosen} onPress={onPress} extra={<Money price={offer.fee} />}>
    <View style={styles.offer}>
      <Check checked={chosen} />
      <View>
        <Text size="h3" color="dark" fontWeight="bold">
          {$t({ defaultMessage: '{amount}条' }, { amount: offer.amount })}
        </Text>
        <Text size="h4" color="grey">
          {$t({ defaultMessage: '单价{price}元/条' }, { price: unitPrice(offer) })}
        </Text>
      </View>
    </View>
  </ListItem>
);

function Packages({ account, navigation }: { account: SmsApplication; navigation: ScreenNavigation }) {
  const { height } = useWindowDimensions();
  const [chosen, setChosen] = useState<SmsPackage>();
  const [visits, setVisits] = useState(0);
  const purchase = useCreditPurchase(account, navigation, () => setVisits((count) => count + 1));
  const pay = () => {
    if (chosen) void purchase.buy(chosen);
    else Modal.alert($t({ defaultMessage: '提示' }), $t({ defaultMessage: '请选择充值条数' }));
  };
  return (
    <Page>
      <Remaining account={account} />
      <View style={styles.gap} />
      <ListView<SmsPackage>
        key={visits}
        preFetch
        limit={Number.POSITIVE_INFINITY}
        fetch={() => smsPackages(account)}
        keyExtractor={({ id }) => String(id)}
        extraData={chosen?.id}
        renderItem={({ item }) => (
          <PackageRow offer={item} chosen={item.id === chosen?.id} onPress={() => setChosen(item)} />
        )}
      />
      <Authorized authority={BUY_SMS}>
        <SubmitFooter
          left={
            <Text size="h3" color="dark">
              {$t({ defaultMessage: '合计：' })}
            </Text>
          }
          center={<Money price={chosen?.fee ?? 0} />}
          right={$t({ defaultMessage: '立即付款' })}
          onSubmit={pay}
        />
      </Authorized>
      <Popup
        visible={purchase.isOpen}
        title={$t({ defaultMessage: '短信充值' })}
        closeIcon
        maskClosable={false}
        height={0.9}
        onClose={() => void purchase.close()}
      >
        {purchase.order && (
          <BankPage html={purchase.order.html} height={height * 0.7} button={$t({ defaultMessage: '打开付款页面' })} />
        )}
        <View style={styles.close}>
          <Button type="ghost" onPress={() => void purchase.close()}>
            {$t({ defaultMessage: '关闭' })}
          </Button>
        </View>
      </Popup>
    </Page>
  );
}

/** Buys short messages for the company, such as those with check codes. */
function BuyMessages({ navigation }: ScreenProps) {
  const found = useLoad(async () => smsAccounts(await getSmsAppId()));
  const hasSeveral = (found.data?.length ?? 0) > 1;
  useEffect(() => {
    if (hasSeveral) navigation.replace('setting-center/short-message-recharge/reject-result');
  }, [hasSeveral, navigation]);
  return (
    <Loaded from={found} empty={<NoData text={$t({ defaultMessage: '贵公司尚未开通短信服务' })} />}>
      {([account]) => !hasSeveral && account && <Packages account={account} navigation={navigation} />}
    </Loaded>
  );
}

const styles = StyleSheet.create({
  title: { gap: whitespace / 2 },
  gap: { height: whitespace },
  offer: { flexDirection: 'row', alignItems: 'center', gap: whitespace },
  close: { padding: whitespace_lg },
});

export const StackScreen = defineScreen({
  name: 'setting-center/short-message-recharge/list',
  component: BuyMessages,
  options: { title: $t({ defaultMessage: '短信充值' }) },
});
