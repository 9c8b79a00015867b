import { useState } from 'react';
import { StyleSheet } from 'react-native';
import { Text } from '#/components/text/Text';
import { whitespace, whitespace_lg } from '#/components/theme/themeTokens';
import { GoodsEntry } from '#/documents/GoodsEntry';
import type { RequestGoodsFilter } from '#/screens/vio/replenishment/goodsFilter';
import { openRequestGoods } from '#/screens/vio/replenishment/openGoods';
import { navigate, navigationRef } from '#/services/navigation/rootNavigation';
import { $t } from '#/services/text/intl';
import { type GoodsGroups, ReplenishForm } from '#/trade/requisition/goodsGroups';
import { goodsOfGroup } from '#/trade/requisition/goodsQuery';
import { RequestFooter } from '#/trade/requisition/RequestFooter';
import { RequestGoodsRow } from '#/trade/requisition/RequestGoodsRow';
import { RequestGoodsPrice } from '#/trade/requisition/RequestLinePrice';
import type { RequestGoods, RequestOrderLine } from '#/trade/requisition/requestLine';
import { type Requisition, requestPrice, useCart } from '#/trade/requisition/requisition';
import { findScannedRequestGoods } from '#/trade/requisition/scanGoods';

/** Returns the group of the menu that counts a line. */
const groupOf = ({ itemBrand, itemDepartment, itemCategoryCode }: RequestOrderLine, form: ReplenishForm) =>
  ({
    [ReplenishForm.Brand]: `brand:${itemBrand}`,
    [ReplenishForm.Department]: `department:${itemDepartment}`,
  })[form as number] ?? itemCategoryCode;

interface Props {
  requisition: Requisition;
  groups: GoodsGroups;
  filter: RequestGoodsFilter;
}

/** Shows the goods that the shop can order, by group. */
export function RequestShelves({ requisition, groups, filter }: Props) {
  const cart = useCart(requisition);
  const open = (goods: RequestGoods) => openRequestGoods(requisition, goods);
  const chosen = {
    departments: filter.departments.map(({ value }) => value),
    labels: filter.tags.map(({ value }) => value),
    isByMainSupplier: groups.countedBy === ReplenishForm.MainSupplier,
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
      getItemByScan={(code) => findScannedRequestGoods(code, requisition.get(), chosen.departments)}
      lines={cart.details.map((line) => ({ itemCategoryCode: groupOf(line, groups.countedBy) }))}
      renderItem={(goods) => (
        <RequestGoodsRow
          requisition={requisition}
          goods={goods}
          mayExceedStock={groups.overStock.has(goods.itemCategoryCode)}
          onPress={open}
        />
      )}
      onScan={(goods) => openRequestGoods(requisition, goods, true)}
      renderPrice={(goods) => <RequestGoodsPrice goods={goods} authority={requestPrice(cart)} />}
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
            // A saved requisition is sent from its own screen below this one.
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
