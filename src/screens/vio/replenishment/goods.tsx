import { useEffect, useState } from 'react';
import { StyleSheet } from 'react-native';
import { HeaderOperators } from '#/components/header/HeaderOperators';
import { useFilter } from '#/components/hooks/useFilter';
import { useLoad } from '#/components/hooks/useLoad';
import { useRequest } from '#/components/hooks/useRequest';
import { Price } from '#/components/money/Price';
import { Loaded } from '#/components/page/Loaded';
import { Icon } from '#/components/text/Icon';
import { Text } from '#/components/text/Text';
import { whitespace, whitespace_lg } from '#/components/theme/themeTokens';
import { GoodsEntry } from '#/documents/GoodsEntry';
import {
  firstGoodsFilter,
  type GoodsFilter,
  goodsFilterFields,
  keepGoodsFilter,
  usualGoodsFilter,
} from '#/screens/vio/replenishment/goodsFilter';
import { openGoods } from '#/screens/vio/replenishment/openGoods';
import { showCycle } from '#/screens/vio/replenishment/showCycle';
import { navigate, navigationRef } from '#/services/navigation/rootNavigation';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { product, round } from '#/services/numbers/round';
import { $t } from '#/services/text/intl';
import { ReplenishForm } from '#/services/text/sharedEnums';
import type { Cart } from '#/trade/requisition/cart';
import { type GoodsGroups, readGoodsGroups } from '#/trade/requisition/goodsGroups';
import { goodsOfGroup } from '#/trade/requisition/goodsQuery';
import { RequestFooter } from '#/trade/requisition/RequestFooter';
import { RequestGoodsRow } from '#/trade/requisition/RequestGoodsRow';
import type { RequestGoods, RequestOrderLine } from '#/trade/requisition/requestLine';
import { FORCED } from '#/trade/requisition/requestQuantity';
import { linesOf, readPolicies, requestPrice, useCart, useRequisition } from '#/trade/requisition/requisition';
import { findScanned } from '#/trade/requisition/scanGoods';

export interface Params {
  /** Opens the filter, for the button of the header. */
  toggleModal?: () => void;
}

/** What a line is counted by in the menu. */
const codeOf = ({ itemBrand, itemDepartment, itemCategoryCode }: RequestOrderLine, form: ReplenishForm) =>
  ({
    [ReplenishForm.Brand]: `brand:${itemBrand}`,
    [ReplenishForm.Department]: `department:${itemDepartment}`,
  })[form as number] ?? itemCategoryCode;

interface ShelvesProps {
  groups: GoodsGroups;
  filter: GoodsFilter;
}

/** Goods that the shop can order, by group. */
function RequestShelves({ groups, filter }: ShelvesProps) {
  const requisition = useRequisition();
  const cart = useCart(requisition);
  const open = (goods: RequestGoods) => openGoods(requisition, goods);
  const chosen = {
    departments: filter.departments.map(({ value }) => value),
    labels: filter.tags.map(({ value }) => value),
  };
  const [isOverdue, setOverdue] = useState(false);
  return (
    <GoodsEntry
      categories={groups.menu}
      inputs={filter}
      getItems={async (key, page, limit) => {
        const group = groups.groups.get(key);
        setOverdue(group?.kind === 'overdue' && !group.value);
        return group ? goodsOfGroup(requisition.get(), group, chosen, page, limit) : [];
      }}
      getItemByScan={(code) => findScanned(code, requisition.get(), chosen.departments)}
      lines={linesOf(cart).map((line) => ({ itemCategoryCode: codeOf(line, groups.countedBy) }))}
      renderItem={(goods) => (
        <RequestGoodsRow
          requisition={requisition}
          goods={goods}
          mayExceedStock={groups.overStock.has(goods.itemCategoryCode)}
          onPress={open}
        />
      )}
      onScan={open}
      renderPrice={({ itemTransferRate = 1, itemBranchTransferPrice = 0, itemTransferUnit }) => (
        <Price
          price={round(product(itemTransferRate, itemBranchTransferPrice), 2)}
          unit={itemTransferUnit}
          authority={requestPrice(cart)}
        />
      )}
      hearsFor={['vio/replenishment/search', 'vio/replenishment/detail', 'vio/replenishment/cart']}
      head={
        isOverdue ? (
          <Text color="grey" style={styles.count}>
            {$t({ defaultMessage: '超期未订货商品数{count}' }, { count: groups.overdueCount })}
          </Text>
        ) : undefined
      }
      footer={
        <RequestFooter
          order={cart}
          actions={[
            // A saved requisition is sent from its own screen, which lies below.
            requisition.key
              ? { text: $t({ defaultMessage: '完成' }), type: 'primary', onPress: () => navigationRef.goBack() }
              : {
                  text: $t({ defaultMessage: '购物车' }),
                  type: 'primary',
                  onPress: () => navigate('vio/replenishment/cart'),
                },
          ]}
        />
      }
    />
  );
}

const styles = StyleSheet.create({ count: { paddingTop: whitespace, paddingHorizontal: whitespace_lg } });

/** What kind of order it is. */
function titleOf({ requestOrderType }: Pick<Cart, 'requestOrderType'>): string {
  if (requestOrderType === 1) return $t({ defaultMessage: '门店加货' });
  return requestOrderType === FORCED ? $t({ defaultMessage: '门店强配' }) : $t({ defaultMessage: '门店补货' });
}

function RequisitionGoods({ navigation }: ScreenProps<Params>) {
  const requisition = useRequisition();
  const [initialValue] = useState(firstGoodsFilter);
  const { state, modal, toggleModal } = useFilter<GoodsFilter>({
    defaultValue: usualGoodsFilter,
    initialValue,
    data: goodsFilterFields(requisition.get()),
    onChange: keepGoodsFilter,
    scrollable: true,
  });
  const groups = useLoad(() => readGoodsGroups(requisition.get()), [state.replenishForm, requisition]);
  useEffect(() => void readPolicies(requisition).catch(console.warn), [requisition]);
  // biome-ignore lint/correctness/useExhaustiveDependencies: the button keeps the first function, which toggles.
  useEffect(() => navigation.setParams({ toggleModal }), [navigation]);
  useEffect(() => navigation.setOptions({ title: titleOf(requisition.get()) }), [navigation, requisition]);
  return (
    <>
      <Loaded from={groups}>{(found) => <RequestShelves groups={found} filter={state} />}</Loaded>
      {modal}
    </>
  );
}

function Actions({ toggleModal }: Params) {
  const requisition = useRequisition();
  const { key: doc } = requisition;
  const { requestBatchId } = useCart(requisition);
  const { run: tell } = useRequest(showCycle);
  return (
    <HeaderOperators
      collapsed={false}
      actions={[
        ...(requestBatchId
          ? [
              {
                title: $t({ defaultMessage: '要货周期' }),
                icon: <Icon name="tip" color="#fff" />,
                onPress: () => void tell(requisition.get()),
              },
            ]
          : []),
        {
          title: $t({ defaultMessage: '搜索' }),
          icon: <Icon name="search" color="#fff" />,
          onPress: () => navigate('vio/replenishment/search', { doc }),
        },
        { title: $t({ defaultMessage: '筛选' }), icon: <Icon name="filter" color="#fff" />, onPress: toggleModal },
      ]}
    />
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'vio/replenishment/goods',
  component: RequisitionGoods,
  options: ({ route }) => ({
    title: $t({ defaultMessage: '门店补货' }),
    headerRight: () => <Actions toggleModal={route.params?.toggleModal} />,
  }),
});
