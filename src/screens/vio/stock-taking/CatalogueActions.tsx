import dayjs from 'dayjs';
import { StyleSheet, View } from 'react-native';
import { type HeaderAction, HeaderOperators } from '#/components/header/HeaderOperators';
import { useThrottle } from '#/components/hooks/useThrottle';
import { confirm } from '#/components/overlay/ask';
import { Modal } from '#/components/overlay/Modal';
import { Text } from '#/components/text/Text';
import { error_color, whitespace_xs } from '#/components/theme/themeTokens';
import { navigate } from '#/services/navigation/rootNavigation';
import { authUser } from '#/services/rights/authority';
import { downloadProduct } from '#/services/session/appActions';
import { dispatch, getSession, stateOf, useSession, useStateOf } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { countsFor, showCounting } from '#/trade/stock/count/openCount';
import { emptyCount, type StockTakingOrder, stockTakingSlice } from '#/trade/stock/count/stockTaking';

const begin = (order: StockTakingOrder) => dispatch(stockTakingSlice.actions.setState({ order, photos: [] }));

/** Goes on with the new order that the device holds, or begins one. */
function count(): void {
  const unfinished = countsFor(emptyCount);
  begin(
    unfinished ?? {
      ...emptyCount,
      branchNum: getSession().user.branchNum,
      checkOrderScope: '单品盘点',
      checkOrderLastEditTime: dayjs().format('YYYY-MM-DD HH:mm:ss'),
    },
  );
  if (unfinished) showCounting('vio/stock-taking/goods');
  else navigate('vio/stock-taking/preselect');
}

/** The goods have to be there before anybody counts them. */
const whenDownloaded = (act: () => unknown) => () =>
  stateOf(stockTakingSlice).loading ? Modal.error($t({ defaultMessage: '正在下载商品资料, 请稍后再试' })) : void act();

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
  const mayAdd = useSession(({ user }) => authUser(user.privileges, '盘点单新增'));
  const reload = useThrottle(() => dispatch(downloadProduct('reload')), 500);
  const askAndReload = async () => {
    if (await confirm($t({ defaultMessage: '请确认是否重新下载商品资料?' }))) reload();
  };
  const actions: (HeaderAction | false)[] = [
    { title: $t({ defaultMessage: '在线客服' }), onPress: () => navigate('homepage/contact-info') },
    { title: $t({ defaultMessage: '重新下载' }), onPress: whenDownloaded(askAndReload) },
    mayAdd && { title: <NewCount isBegun={isBegun} />, onPress: whenDownloaded(count) },
  ];
  return <HeaderOperators actions={actions.filter((action) => action !== false)} />;
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: whitespace_xs },
  dot: { width: 8, height: 8, borderRadius: 4, backgroundColor: error_color },
});
