import { StyleSheet, View } from 'react-native';
import { HeaderOperators } from '#/components/header/HeaderOperators';
import { useThrottle } from '#/components/hooks/useThrottle';
import { confirm } from '#/components/overlay/ask';
import { Text } from '#/components/text/Text';
import { error_color, whitespace_xs } from '#/components/theme/themeTokens';
import { beginNewCount, whenDownloaded } from '#/screens/vio/stock-taking/newCount';
import { navigate } from '#/services/navigation/rootNavigation';
import { useMay } from '#/services/rights/may';
import { downloadProduct } from '#/services/session/appActions';
import { dispatch, useStateOf } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { stockTakingSlice } from '#/trade/stock/count/stockTaking';

const NewCount = ({ isBegun }: { isBegun: boolean }) => (
  <View style={styles.row}>
    <Text size="h3" color="dark">
      {$t({ defaultMessage: '新增盘点' })}
    </Text>
    {isBegun && <View role="status" aria-label={$t({ defaultMessage: '有未完成盘点' })} style={styles.dot} />}
  </View>
);

export function CatalogueActions() {
  const isBegun = useStateOf(stockTakingSlice, ({ drafts }) => drafts.some(({ orderFid }) => !orderFid));
  const mayAdd = useMay('盘点单新增');
  const reload = useThrottle(() => dispatch(downloadProduct('reload')), 500);
  const askAndReload = async () => {
    if (await confirm($t({ defaultMessage: '请确认是否重新下载商品资料?' }))) reload();
  };
  const actions = [
    { title: $t({ defaultMessage: '在线客服' }), onPress: () => navigate('homepage/contact-info') },
    { title: $t({ defaultMessage: '重新下载' }), onPress: whenDownloaded(askAndReload) },
    mayAdd && { title: <NewCount isBegun={isBegun} />, onPress: whenDownloaded(beginNewCount) },
  ];
  return <HeaderOperators actions={actions} />;
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: whitespace_xs },
  dot: { width: 8, height: 8, borderRadius: 4, backgroundColor: error_color },
});
