import dayjs from 'dayjs';
import { useEffect } from 'react';
import { Image, StyleSheet, View } from 'react-native';
import { ConfirmFooter } from '#/components/button/ConfirmFooter';
import type { FilterField } from '#/components/filter/filterField';
import { useRequest } from '#/components/hooks/useRequest';
import { edit, error, warning } from '#/components/overlay/Modal';
import { removeOverlay } from '#/components/overlay/overlayHost';
import { BaseToast } from '#/components/overlay/Toast';
import { Icon } from '#/components/text/Icon';
import { Text } from '#/components/text/Text';
import { font_size_h3, primary_color, whitespace_xs } from '#/components/theme/themeTokens';
import { DocumentList, type DocumentQuery } from '#/documents/DocumentList';
import { DocumentRow } from '#/documents/DocumentRow';
import { CatalogueActions } from '#/screens/vio/stock-taking/CatalogueActions';
import { beginNewCount, whenDownloaded } from '#/screens/vio/stock-taking/newCount';
import { UnfinishedCount } from '#/screens/vio/stock-taking/UnfinishedCount';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { useMay } from '#/services/rights/may';
import { downloadProduct } from '#/services/session/appActions';
import { dispatch, getSession, useStateOf } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { inWords } from '#/services/text/storedWords';
import { countSavedOrder } from '#/trade/stock/count/openCount';
import { stockTakingSlice } from '#/trade/stock/count/stockTaking';
import { getStockTakingOrders, type ListedStockTaking } from '#/trade/stock/count/stockTakingService';
import activeCategory from '#assets/img/active-category.png';
import addCart from '#assets/img/add-cart.png';
import caretDown from '#assets/img/caret-down.png';
import caretUp from '#assets/img/caret-up.png';
import defaultGoods from '#assets/img/default-goods.png';
import plus from '#assets/img/plus.png';
import subtract from '#assets/img/subtract.png';

/** Pictures that browsers load early, so that the counting screens have them without a network. */
const NEEDED_OFFLINE = [
  addCart,
  plus,
  subtract,
  activeCategory,
  caretDown,
  caretUp,
  defaultGoods,
  edit,
  warning,
  error,
];

interface Filter {
  /** 1 shows all counts, 2 those that the user has changed. */
  user: number;
}

const fields = (): FilterField<Filter>[] => [
  {
    key: 'user',
    type: 'radio',
    label: $t({ defaultMessage: '修改人' }),
    group: [
      { value: 1, label: $t({ defaultMessage: '全部' }) },
      { value: 2, label: $t({ defaultMessage: '只看自己' }) },
    ],
  },
];

/** The pending orders of the last week. */
function findOrders({ page, limit, keywords, filter }: DocumentQuery<Filter>): Promise<ListedStockTaking[]> {
  const { branchNum, userName } = getSession().user;
  return getStockTakingOrders(page, limit, {
    branchNums: String(branchNum),
    orderFid: keywords,
    dateFrom: dayjs().subtract(7, 'day').format('YYYY-MM-DD 00:00:00'),
    dateTo: dayjs().format('YYYY-MM-DD 23:59:59'),
    orderState: 1,
    orderUser: filter.user === 2 ? userName : undefined,
  });
}

const Snapshot = ({ time }: { time: string }) => (
  <View style={styles.snapshot}>
    <Icon name="camera" size={font_size_h3} color={primary_color} />
    <Text size="h4" color="primary">
      {dayjs(time).format('MM-DD HH:mm')}
    </Text>
  </View>
);

const OrderRow = ({ order, onPress }: { order: ListedStockTaking; onPress: () => void }) => (
  <DocumentRow
    number={order.orderFid}
    onPress={onPress}
    facts={[
      !!order.snapshot && [
        $t({ defaultMessage: '库存快照：' }),
        <Snapshot key="snapshot" time={order.snapshot.checkOrderSnapshotTime} />,
      ],
      [$t({ defaultMessage: '盘点仓库：' }), order.storehouseName],
      [$t({ defaultMessage: '盘点类型：' }), inWords(order.checkOrderScope)],
      [$t({ defaultMessage: '盘点单位：' }), order.checkOrderUnit],
      [$t({ defaultMessage: '制单时间：' }), order.orderCreateTime],
    ]}
    memo={[$t({ defaultMessage: '单据备注：' }), order.orderMemo]}
  />
);

/** Shows the progress of the download for offline counts. */
function DownloadProgress() {
  const isLoading = useStateOf(stockTakingSlice, ({ loading }) => loading);
  const percent = useStateOf(stockTakingSlice, ({ count }) => Math.ceil(count * 100));
  useEffect(() => {
    if (!isLoading) return;
    const toast = BaseToast.loading($t({ defaultMessage: '同步商品资料：{percent}%' }, { percent }), 0);
    return () => removeOverlay(toast);
  }, [isLoading, percent]);
  return null;
}

/** Shows the orders that can be counted, and begins new ones. */
function StockTakings({ navigation }: ScreenProps) {
  useEffect(() => dispatch(downloadProduct('download')), []);
  const { run: open } = useRequest(countSavedOrder);
  const mayAdd = useMay('盘点单新增');
  return (
    <>
      <DownloadProgress />
      {NEEDED_OFFLINE.map((picture, i) => (
        <Image key={i} source={picture} style={styles.ahead} />
      ))}
      <DocumentList<ListedStockTaking, Filter>
        navigation={navigation}
        search={{ placeholder: $t({ defaultMessage: '输入盘点单号查询' }) }}
        filter={{ defaultValue: { user: 1 }, data: fields() }}
        fetch={findOrders}
        bar={<UnfinishedCount />}
        keyExtractor={({ orderFid }) => orderFid}
        renderItem={(order) => <OrderRow order={order} onPress={() => void open(order)} />}
        footer={
          mayAdd && (
            <ConfirmFooter onPress={whenDownloaded(beginNewCount)}>{$t({ defaultMessage: '新增盘点' })}</ConfirmFooter>
          )
        }
      />
    </>
  );
}

const styles = StyleSheet.create({
  snapshot: { flexDirection: 'row', alignItems: 'center', gap: whitespace_xs },
  ahead: { position: 'absolute', width: 0, height: 0 },
});

export const StackScreen = defineScreen({
  name: 'vio/stock-taking/list',
  component: StockTakings,
  options: { title: $t({ defaultMessage: '库存盘点' }), headerRight: () => <CatalogueActions /> },
});
