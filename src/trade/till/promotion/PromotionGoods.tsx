import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { ConfirmFooter } from '#/components/button/ConfirmFooter';
import { HeaderClear } from '#/components/header/HeaderClear';
import { useLoad } from '#/components/hooks/useLoad';
import { useRequest } from '#/components/hooks/useRequest';
import { VirtualList } from '#/components/list/VirtualList';
import { tellFailure } from '#/components/overlay/tellFailure';
import { Card } from '#/components/page/Card';
import { NoData } from '#/components/page/NoData';
import { Page } from '#/components/page/Page';
import { Text } from '#/components/text/Text';
import { whitespace } from '#/components/theme/themeTokens';
import { useDocumentState } from '#/documents/documentStore';
import { ListRow } from '#/documents/list/ListRow';
import { useDocument, WhenOpen } from '#/documents/openDocument';
import type { GoodsRecord } from '#/services/goods/records';
import { navigate } from '#/services/navigation/rootNavigation';
import { $t } from '#/services/text/intl';
import { Figures } from '#/trade/till/Figures';
import { priceText, purchasePriceText, transferPriceText } from '#/trade/till/priceTexts';
import { onlyBranches, type Promotion, type PromotionLine } from '#/trade/till/promotion/promotion';
import {
  addPromoted,
  clearPromoted,
  exceptionsOf,
  goodsList,
  gradedName,
  promotedKey,
  removePromoted,
  setExceptions,
} from '#/trade/till/promotion/promotionGoods';
import type { PromotionDocument, PromotionKind } from '#/trade/till/promotion/promotionKind';
import type { LineOf } from '#/trade/till/promotion/promotionRules';
import { readRetailPrices, workingBranch } from '#/trade/till/retailGoods';
import { pickPricedGoods } from '#/trade/till/retailPickers';

interface Props<Order extends Promotion> {
  kind: PromotionKind<Order>;
}

const AddButton = ({ onPress }: { onPress: () => void }) => (
  <ConfirmFooter onPress={onPress}>{$t({ defaultMessage: '添加商品' })}</ConfirmFooter>
);
const removal = (onPress: () => void) => [{ text: $t({ defaultMessage: '删除' }), onPress }];

/** The goods of a promotion with their prices. */
export function PromotionGoods<Order extends Promotion>({ kind }: Props<Order>) {
  const promotion = useDocument(kind.slice);
  const order = useDocumentState(promotion, (state) => state.order);
  const canOpen = !!kind.lineRows?.(order).some(Boolean);

  const readPrices = async () => {
    const held = promotion.get().order;
    if (!held.details.length) return undefined;
    const branch = await workingBranch(onlyBranches(held));
    return readRetailPrices(
      held.details.map(({ posVariant }) => posVariant.itemNum),
      branch,
    );
  };
  const found = useLoad(readPrices, [promotion], { onError: tellFailure });
  const [added, setAdded] = useState<ReadonlyMap<number, GoodsRecord>>(new Map());
  const goodsOf = ({ posVariant: { itemNum } }: PromotionLine) => added.get(itemNum) ?? found.data?.get(itemNum);

  const open = (line: PromotionLine, goods = goodsOf(line)) =>
    navigate(`retail/${kind.folder as 'pos-promote-activities'}/item`, {
      doc: promotion.key,
      line: promotedKey(line),
      goods,
    });
  const { run: add } = useRequest(() => workingBranch(onlyBranches(promotion.get().order)), {
    onSuccess: async (branch) => {
      const picked = await pickPricedGoods(branch);
      const line = picked && addPromoted(kind, promotion, picked);
      if (!line) return;
      setAdded((known) => new Map(known).set(picked.goods.itemNum, picked.goods));
      if (canOpen) open(line, picked.goods);
    },
  });

  return (
    <Page>
      <VirtualList
        data={order.details as LineOf<Order>[]}
        keyExtractor={promotedKey}
        extraData={[found.data, added]}
        ListEmptyComponent={<NoData text={$t({ defaultMessage: '还没有商品' })} />}
        renderItem={({ item }) => {
          const goods = goodsOf(item);
          const { posVariant } = item;
          const price = kind.linePrice?.(item, order);
          return (
            <ListRow actions={removal(() => removePromoted(kind, promotion, promotedKey(item)))}>
              <Card onPress={canOpen ? () => open(item) : undefined}>
                <View style={styles.head}>
                  <Text size="h3" color="dark" fontWeight="bold" style={styles.name}>
                    {posVariant.itemName}
                  </Text>
                  {price !== undefined && (
                    <Text size="h3" color="warning" fontWeight="bold">
                      ¥{price}
                    </Text>
                  )}
                </View>
                <Figures
                  of={[
                    [$t({ defaultMessage: '标准售价' }), priceText(posVariant.itemRegularPrice)],
                    [
                      $t({ defaultMessage: '配送价' }),
                      transferPriceText(goods ? goods.itemTransferPrice : posVariant.itemTransferPrice),
                    ],
                    [
                      $t({ defaultMessage: '进货价' }),
                      purchasePriceText(goods ? goods.itemCostPrice : posVariant.itemCostPrice),
                    ],
                  ]}
                />
              </Card>
            </ListRow>
          );
        }}
      />
      <AddButton onPress={() => void add()} />
    </Page>
  );
}

/** Goods that are excluded from a promotion of categories, suppliers or all goods. */
export function ExceptedGoods<Order extends Promotion>({ kind }: Props<Order>) {
  const promotion = useDocument(kind.slice);
  const order = useDocumentState(promotion, (state) => state.order);
  const excepted = exceptionsOf(kind, order);
  const { run: choose } = useRequest(() => workingBranch(onlyBranches(promotion.get().order)), {
    onSuccess: (branch) =>
      navigate('common/retail/select-category-goods', {
        branch,
        goods: exceptionsOf(kind, promotion.get().order),
        onChange: (goods) => setExceptions(kind, promotion, goods),
      }),
  });
  return (
    <Page>
      <VirtualList
        data={excepted.map((posVariant) => ({ posVariant }))}
        keyExtractor={promotedKey}
        ListEmptyComponent={<NoData text={$t({ defaultMessage: '没有例外商品' })} />}
        renderItem={({ item }) => {
          const { itemName, itemGradeName } = item.posVariant;
          return (
            <ListRow actions={removal(() => removePromoted(kind, promotion, promotedKey(item)))}>
              <Card>
                <Text size="h3" color="dark">
                  {gradedName(itemName, itemGradeName)}
                </Text>
              </Card>
            </ListRow>
          );
        }}
      />
      <AddButton onPress={() => void choose()} />
    </Page>
  );
}

/** The button in the title bar that empties the list. */
export const ClearPromoted = <Order extends Promotion>({ kind }: Props<Order>) => (
  <WhenOpen slice={kind.slice}>{(promotion) => <Clear kind={kind} promotion={promotion} />}</WhenOpen>
);

function Clear<Order extends Promotion>({ kind, promotion }: Props<Order> & { promotion: PromotionDocument<Order> }) {
  const amount = useDocumentState(promotion, ({ order }) => order[goodsList(kind, order)].length);
  return (
    <HeaderClear
      amount={amount}
      question={$t({ defaultMessage: '确认清空商品?' })}
      clear={() => clearPromoted(kind, promotion)}
    />
  );
}

const styles = StyleSheet.create({
  head: { flexDirection: 'row', justifyContent: 'space-between', gap: whitespace },
  name: { flex: 1 },
});
