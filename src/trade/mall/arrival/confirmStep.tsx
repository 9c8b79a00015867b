import { StyleSheet } from 'react-native';
import { confirm } from '#/components/overlay/ask';
import { Modal } from '#/components/overlay/Modal';
import { Text } from '#/components/text/Text';
import { whitespace } from '#/components/theme/themeTokens';
import { showResult } from '#/documents/resultPage';
import type { Step } from '#/documents/steps';
import { sum } from '#/services/numbers/round';
import { may } from '#/services/rights/may';
import { $t } from '#/services/text/intl';
import {
  type ArrivalShop,
  awaitsShop,
  type GroupDistribution,
  isOrderingOver,
  keyOfArrival,
} from '#/trade/mall/arrival/arrival';
import type { ArrivalKind } from '#/trade/mall/arrival/arrivalKind';

interface Confirmation {
  shop: ArrivalShop | undefined;
  rows: readonly GroupDistribution[];
}

export const mayConfirm = ({ right }: ArrivalKind): boolean => may(right);

const question = ({ shop, rows }: Confirmation): Promise<boolean> => {
  const goods = rows.every(({ product_id }) => product_id !== undefined);
  const numbers = { count: rows.length, orders: sum(rows.map(({ sum_of_order }) => sum_of_order)) };
  const what = goods
    ? $t({ defaultMessage: '{count}种商品，{orders}个订单' }, numbers)
    : $t({ defaultMessage: '{name}，{orders}个订单' }, { ...numbers, name: rows[0]?.promotion_name ?? '' });
  return confirm(
    <>
      <Text size="h3" color="dark" style={styles.line}>
        {$t({ defaultMessage: '是否确认?' })}
      </Text>
      <Text size="h4" color="grey" style={styles.line}>
        {$t({ defaultMessage: '{shop}：{what}。确认后买家开始提货，不能撤回。' }, { shop: shop?.label ?? '', what })}
      </Text>
    </>,
  );
};

/**
 * Tells the buyers that they can fetch their goods. This can't be undone, so the pending rows are read first: an
 * earlier try or a colleague may have confirmed them. `done` is called once none of them is pending.
 */
export const confirmStep = (kind: ArrivalKind, done: () => void, replaces: boolean): Step<Confirmation> => ({
  text: $t({ defaultMessage: '确认到货' }),
  isOffered: ({ shop, rows }) => !!shop && rows.length > 0 && mayConfirm(kind),
  checks: [
    ({ shop, rows }) => {
      if (!shop) return $t({ defaultMessage: '请选择门店' });
      if (!rows.length) return $t({ defaultMessage: '请选择商品' });
      return rows.every(isOrderingOver) || $t({ defaultMessage: '活动还没有结束，不能确认到货' });
    },
    async ({ shop, rows }) => {
      const pending = await kind.find({ branch_id: shop!.value, pending: true, words: '' });
      const left = rows.flatMap((row) => {
        const now = pending.find((each) => keyOfArrival(each) === keyOfArrival(row));
        return now && awaitsShop(now) && isOrderingOver(now) ? [now] : [];
      });
      if (!left.length) {
        done();
        Modal.error($t({ defaultMessage: '所选商品已经确认到货，不用再次确认' }));
      }
      // Goes on with the rows that are still pending.
      return { doc: { shop, rows: left }, next: left.length ? 'goOn' : 'stop' };
    },
    question,
  ],
  act: ({ shop, rows }) => kind.confirm({ branch_id: shop!.value, rows, isTicked: !replaces }),
  after: ({ shop }) => {
    done();
    showResult({
      again: { route: kind.list, params: { user_branch: asBranch(shop) } },
      replaces,
    });
  },
});

const asBranch = (shop: ArrivalShop | undefined) =>
  shop && { id: shop.value, name: shop.label, show_name: shop.show_name };

const styles = StyleSheet.create({ line: { textAlign: 'center', marginBottom: whitespace } });
