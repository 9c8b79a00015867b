import { ScrollView } from 'react-native';
import { ConfirmFooter } from '#/components/button/ConfirmFooter';
import { HeaderOperators } from '#/components/header/HeaderOperators';
import { useRequest } from '#/components/hooks/useRequest';
import { List } from '#/components/list/List';
import { ListItem } from '#/components/list/ListItem';
import { choose, confirm } from '#/components/overlay/ask';
import { Page } from '#/components/page/Page';
import { orNone } from '#/components/text/orNone';
import { showCarryDone } from '#/screens/vio/inventory-business/carryDone';
import { navigate } from '#/services/navigation/rootNavigation';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { useMay } from '#/services/rights/may';
import { $t } from '#/services/text/intl';
import { carryDay, carryState } from '#/trade/stock/carry/stockCarry';
import {
  deleteInventoryBusiness,
  getStockCarryCheck,
  postInventoryBusinessCarry,
  type StockCarryOrder,
} from '#/trade/stock/carry/stockCarryService';

export interface Params {
  order: StockCarryOrder;
}

const useMayEdit = () => useMay('成本结转编辑');

/** Shows a carry-forward that hasn't run, or has failed. */
function PendingCarry({ route }: ScreenProps<Params>) {
  const { order } = route.params;
  const { branchNum, stockCarryId, stockCarryDate, stockCarryErrorLog } = order;
  const mayEdit = useMayEdit();

  const { run: carry } = useRequest(() => postInventoryBusinessCarry(order), {
    onSuccess: () => showCarryDone($t({ defaultMessage: '提交成功' }), $t({ defaultMessage: '正在结转...' })),
  });
  const { run: checkAndCarry } = useRequest(() => getStockCarryCheck({ branchNum, stockCarryDate }), {
    onSuccess: async (shiftTables) => {
      if (!shiftTables.length) return void carry();
      const answer = await choose($t({ defaultMessage: '门店有未上传的班次' }), [
        { label: $t({ defaultMessage: '查看未上传班次' }), value: 'look' },
        { label: $t({ defaultMessage: '继续结转' }), value: 'carry' },
      ]);
      if (answer === 'look') navigate('vio/inventory-business/store-shift', { shiftTables });
      if (answer === 'carry') void carry();
    },
  });

  return (
    <Page>
      <ScrollView>
        <List>
          <ListItem title={$t({ defaultMessage: '结转单号' })} extra={String(stockCarryId)} />
          <ListItem title={$t({ defaultMessage: '结转门店' })} extra={order.branchName} />
          <ListItem
            title={$t({ defaultMessage: '上次结转日期' })}
            extra={orNone(carryDay(order.stockCarryLastCarryDate))}
          />
          <ListItem title={$t({ defaultMessage: '结转日期' })} extra={carryDay(stockCarryDate)} />
          <ListItem title={$t({ defaultMessage: '制单人' })} extra={order.stockCarryCreator} />
          <ListItem
            title={$t({ defaultMessage: '结转状态' })}
            extra={carryState(order.stockCarryStatus).text}
            arrow={!!stockCarryErrorLog}
            onPress={stockCarryErrorLog ? () => navigate('vio/inventory-business/fail', { order }) : undefined}
          />
        </List>
      </ScrollView>
      {mayEdit && <ConfirmFooter onPress={() => void checkAndCarry()}>{$t({ defaultMessage: '结转' })}</ConfirmFooter>}
    </Page>
  );
}

function Operators({ order }: Params) {
  const mayEdit = useMayEdit();
  const { run: remove } = useRequest(deleteInventoryBusiness, {
    onSuccess: () => showCarryDone($t({ defaultMessage: '删除成功' })),
  });
  const askAndRemove = async () => {
    if (await confirm($t({ defaultMessage: '请确认是否删除当前结转单据?' }))) void remove(order);
  };
  return (
    <HeaderOperators
      collapsed
      actions={[
        { title: $t({ defaultMessage: '在线客服' }), onPress: () => navigate('homepage/contact-info') },
        ...(mayEdit
          ? [
              {
                title: $t({ defaultMessage: '编辑' }),
                onPress: () => navigate('vio/inventory-business/add', { order }),
              },
              { title: $t({ defaultMessage: '删除' }), onPress: () => void askAndRemove() },
            ]
          : []),
      ]}
    />
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'vio/inventory-business/detail',
  component: PendingCarry,
  options: ({ route }) => ({
    title: $t({ defaultMessage: '成本结转明细' }),
    headerRight: () => <Operators order={route.params.order} />,
  }),
});
