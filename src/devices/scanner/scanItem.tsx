import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { ActionSheet } from '#/components/overlay/ActionSheet';
import { during } from '#/components/overlay/during';
import { tellFailure } from '#/components/overlay/tellFailure';
import { Text } from '#/components/text/Text';
import { whitespace } from '#/components/theme/themeTokens';
import { Scanner } from '#/devices/scanner/Scanner';
import type { GoodsRecord } from '#/services/goods/records';
import { messageOf } from '#/services/http/reply';
import { $t } from '#/services/text/intl';

interface Options<Goods> {
  /** Lets the user choose if several goods match. Otherwise the first one is taken. */
  multiple?: boolean;
  /** Also lets the user choose, and shows this element at the right of each product. */
  renderPrice?: (goods: Goods) => ReactNode;
  /** Shows failures in a dialog instead of a toast. */
  changeMessageType?: boolean;
}

type Scanned = Pick<GoodsRecord, 'itemNum' | 'itemName' | 'itemSpec'>;

const choose = <Goods extends Scanned>(
  options: readonly Goods[],
  code: string | undefined,
  renderPrice?: Options<Goods>['renderPrice'],
): Promise<Goods | undefined> =>
  new Promise((resolve) =>
    ActionSheet.show(
      {
        title: code || $t({ defaultMessage: '选择商品' }),
        options,
        keyExtractor: ({ itemNum }) => itemNum,
        renderItem: (goods) => (
          <View style={styles.row}>
            <View style={styles.text}>
              <Text size="h1" color="dark">
                {goods.itemName}
              </Text>
              <Text size="normal" color="grey">
                {$t({ defaultMessage: '规格：{itemSpec}' }, { itemSpec: goods.itemSpec ?? '' })}
              </Text>
            </View>
            {renderPrice?.(goods)}
          </View>
        ),
      },
      resolve,
    ),
  );

const noMatch = (code: string | undefined): Error =>
  new Error(code ? $t({ defaultMessage: '条码{code}无匹配商品' }, { code }) : $t({ defaultMessage: '无匹配商品' }));

/**
 * Returns one of the products that a scanned code has found, or passes it to `onSelect`. A sound reports the result.
 */
export async function scanItem<Goods extends Scanned>(
  candidates: readonly Goods[] | Promise<readonly Goods[]>,
  onSelect?: ((goods: Goods) => unknown) | null,
  code?: string,
  { multiple = false, renderPrice, changeMessageType = false }: Options<Goods> = {},
): Promise<Goods | undefined> {
  try {
    const found = await during($t({ defaultMessage: '加载中' }), Promise.resolve(candidates));
    if (found.length === 0) throw noMatch(code);
    void Scanner.success();
    const asks = found.length > 1 && (multiple || renderPrice);
    const goods = asks ? await choose(found, code, renderPrice) : found[0];
    if (!goods || !onSelect) return goods;
    await onSelect(goods);
  } catch (error) {
    if (!changeMessageType) return Scanner.refuse(messageOf(error));
    void Scanner.error();
    tellFailure(error);
  }
}

const styles = StyleSheet.create({
  row: { flex: 1, flexDirection: 'row', alignItems: 'center', gap: whitespace },
  text: { flex: 1 },
});
