import { StyleSheet, View } from 'react-native';
import { GoodsItem } from '#/components/goods/GoodsItem';
import { NumberInput } from '#/components/input/NumberInput';
import { SetAmount } from '#/components/input/SetAmount';
import { Toast } from '#/components/overlay/Toast';
import { Text } from '#/components/text/Text';
import { scaleSize } from '#/components/theme/sizeScale';
import {
  button_border_color,
  font_color_dark,
  font_size_h3,
  whitespace,
  whitespace_xs,
} from '#/components/theme/themeTokens';
import { Difference } from '#/screens/zorvane/zorvane-mall-order/Difference';
import { twoDecimals } from '#/services/fund/money';
import { perUnit } from '#/services/numbers/unitPriceText';
import { $t } from '#/services/text/intl';
import {
  boundedMoney,
  isPaidByPoints,
  isRefundedByMoney,
  isRefundedWhole,
  moneyLeft,
  quantityLeft,
  type RefundDraft,
  takesMoney,
} from '#/trade/mall/refundOrder/refundApplication';
import { nameOf } from '#/trade/mall/saleOrder/saleOrder';
import type { ZorvaneSaleOrder, ZorvaneSaleOrderDetail } from '#/trade/mall/saleOrder/zorvaneOrderService';

interface Props {
  order: ZorvaneSaleOrder;
  line: ZorvaneSaleOrderDetail;
  draft: RefundDraft;
  /** Null removes the line from the refund. */
  onChange: (value: number | null) => void;
}

/** Returns the text for the largest refund of a line. */
function limitOf(line: ZorvaneSaleOrderDetail, mode: RefundDraft['mode']): string {
  if (isRefundedWhole(line)) return $t({ defaultMessage: '多退少补商品仅支持全部退款' });
  if (isRefundedByMoney(line)) return $t({ defaultMessage: '已按金额退款' });
  return mode === 'MONEY'
    ? $t({ defaultMessage: '可退款金额：￥{money}' }, { money: twoDecimals(moneyLeft(line)) })
    : $t({ defaultMessage: '可退款数量：{amount}' }, { amount: quantityLeft(line) });
}

/** Shows a line of the order, and edits its refund. */
export function RefundLine({ order, line, draft, onChange }: Props) {
  return (
    <View style={styles.line}>
      <GoodsItem url={line.image?.url} itemName={nameOf(line)}>
        <View style={styles.row}>
          <Text size="h4" color="grey">
            {perUnit($t({ defaultMessage: '单价：￥{price}' }, { price: twoDecimals(line.price) }), line.variant)}
          </Text>
          <Text size="h4" color="dark">
            ￥{twoDecimals(line.money)}
          </Text>
        </View>
        <Difference of={line.weight_diff_money} unit=" ￥" />
        <View style={[styles.row, styles.limit]}>
          <Text size="h4" color="grey">
            {limitOf(line, draft.mode)}
          </Text>
          {!isPaidByPoints(order) && <Control line={line} draft={draft} onChange={onChange} />}
        </View>
      </GoodsItem>
    </View>
  );
}

function Control({ line, draft: { mode, chosen }, onChange }: Omit<Props, 'order'>) {
  const value = chosen[line.detail_num];
  const left = quantityLeft(line);
  if (mode === 'AMOUNT') {
    if (isRefundedByMoney(line)) return null;
    // The quantity of a line with points can't be chosen.
    if (line.point || left <= 0) return <Text color="dark">{value ?? 0}</Text>;
    const step = isRefundedWhole(line) ? left : 1;
    return <SetAmount showsZero value={value ?? 0} max={left} radix={step} onChange={onChange} />;
  }
  if (!takesMoney(line)) return null;
  // A typed 0 may become 0.5, so it only counts when the field is left.
  const finish = () => {
    if (value === undefined) return;
    const money = boundedMoney(line, value);
    if (money === value) return;
    Toast.info(
      money < value
        ? $t({ defaultMessage: '最多可退￥{money}' }, { money: twoDecimals(money) })
        : $t({ defaultMessage: '最少退￥{money}' }, { money: twoDecimals(money) }),
    );
    onChange(money);
  };
  return (
    <View style={[styles.row, styles.money]}>
      <Text size="h4" color="dark">
        {$t({ defaultMessage: '退款金额' })}
      </Text>
      <NumberInput
        aria-label={`${$t({ defaultMessage: '退款金额' })} ${nameOf(line)}`}
        nullable
        precision={2}
        enableNegative={false}
        value={value}
        placeholder={$t({ defaultMessage: '请输入' })}
        onChangeText={onChange}
        onBlur={finish}
        style={styles.field}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  line: { paddingVertical: whitespace },
  row: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: whitespace },
  // Beside a large amount the field wraps to the next line, so that the amount isn't broken.
  limit: { flexWrap: 'wrap', rowGap: whitespace_xs },
  money: { marginLeft: 'auto' },
  field: {
    width: scaleSize(160),
    height: scaleSize(60),
    borderWidth: StyleSheet.hairlineWidth,
    borderColor: button_border_color,
    textAlign: 'right',
    paddingHorizontal: scaleSize(10),
    fontSize: font_size_h3,
    color: font_color_dark,
  },
});
