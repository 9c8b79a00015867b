import { Pressable, StyleSheet, View } from 'react-native';
import { Button } from '#/components/button/Button';
import { pressedBySpace } from '#/components/button/spaceKey';
import { Check } from '#/components/input/Check';
import { Text } from '#/components/text/Text';
import { scaleSize } from '#/components/theme/sizeScale';
import { bottom_border_color, whitespace, whitespace_xs } from '#/components/theme/themeTokens';
import type { Step } from '#/documents/steps';
import { yuanText } from '#/services/numbers/moneyText';
import { quotient } from '#/services/numbers/round';
import { $t } from '#/services/text/intl';
import { GoodsPicture } from '#/trade/mall/outsideOrder/GoodsPicture';
import { awaitsPacking, type OmsOrderItem } from '#/trade/mall/outsideOrder/omsService';
import { exchange, exchangeEnd, lack, type PickedLine } from '#/trade/mall/outsideOrder/outsideSteps';
import {
  amountLeft,
  isExchanged,
  isPicked,
  isToPick,
  keepTaken,
  moneyLeft,
  type Taken,
  withMark,
  withoutMark,
} from '#/trade/mall/outsideOrder/picking';

/** The ordered goods of a line, or those that replace them. */
interface Goods {
  name: string;
  picture?: string;
  spec?: string;
  features?: string;
  amount: number;
  /** In fen. */
  money: number;
  code?: string;
  place?: string;
}
const ordered = (line: OmsOrderItem): Goods => ({
  name: line.title,
  picture: line.picture_url,
  spec: line.spec_name,
  features: line.sku_features,
  amount: amountLeft(line),
  money: moneyLeft(line),
  code: line.upc,
  place: line.warehouse_location,
});
const replacement = (line: OmsOrderItem): Goods => ({
  name: line.shop_goods_title ?? '',
  picture: line.shop_goods_picture,
  spec: line.shop_goods_spec,
  amount: line.shop_goods_num ?? 0,
  money: line.shop_goods_total_price ?? 0,
  code: line.shop_goods_upc,
  place: line.shop_goods_warehouse_location,
});

interface Props extends PickedLine {
  taken: Taken;
  take: (step: Step<PickedLine>, now: PickedLine) => Promise<void>;
}

/** Shows a line of the order, with the replacing goods below it. */
export function GoodItem(props: Props) {
  const { line } = props;
  if (!isExchanged(line)) return <GoodsView {...props} goods={ordered(line)} steps={[lack(), exchange()]} isPickable />;
  return (
    <>
      <GoodsView
        {...props}
        goods={ordered(line)}
        steps={[lack(), exchange()]}
        note={$t({ defaultMessage: '已换货' })}
      />
      <View style={styles.replacement}>
        <GoodsView {...props} goods={replacement(line)} steps={[exchangeEnd()]} isPickable />
      </View>
    </>
  );
}

interface ViewProps extends Props {
  goods: Goods;
  steps: readonly Step<PickedLine>[];
  /** Whether these goods have to be picked. */
  isPickable?: boolean;
  note?: string;
}

function GoodsView({ order, line, taken, take, goods, steps, isPickable, note }: ViewProps) {
  const { name, picture, spec, features, amount, money, code, place } = goods;
  const isLacked = !!line.lacked && !(isPickable && isExchanged(line));
  const isMarked = isPicked(taken, line);
  const mayMark = isPickable && awaitsPacking(order) && isToPick(line);
  const mark = () => keepTaken(order.id, (marks) => (isMarked ? withoutMark(marks, line.id) : withMark(marks, line)));
  const offered = steps.filter((step) => step.isOffered({ order, line }));
  return (
    <View style={styles.row}>
      <GoodsPicture urls={[picture]} />
      <View style={styles.texts}>
        {/* Enlarges the press area around the tick box. */}
        <Pressable
          disabled={!mayMark}
          {...(mayMark && { role: 'checkbox', 'aria-checked': isMarked, 'aria-label': name, ...pressedBySpace(mark) })}
          onPress={mark}
          style={({ pressed }) => [styles.goods, pressed && styles.pressed]}
        >
          <View style={styles.left}>
            <Text size="h3" color="dark" fontWeight="bold" numberOfLines={2}>
              {isLacked && <Text color="error">{$t({ defaultMessage: '【缺货】' })}</Text>}
              {name}
            </Text>
            <Text size="h4" color="grey">
              {spec ? `${spec}  ` : ''}
              {features}
            </Text>
            {!!code && (
              <Text size="h4" color="grey">
                {code}
              </Text>
            )}
            {!!place && (
              <Text size="h3" color="primary" fontWeight="bold">
                {$t({ defaultMessage: '库位：' })}
                {place}
              </Text>
            )}
          </View>
          <View style={styles.right}>
            {note ? (
              <Text size="h4" color="error">
                {note}
              </Text>
            ) : (
              mayMark && <Check checked={isMarked} />
            )}
            <Text size="h1" color="error" fontWeight="bold">
              x{amount}
            </Text>
            <Text size="h4" color="dark">
              {yuanText(quotient(money, 100))}
            </Text>
          </View>
        </Pressable>
        {offered.length > 0 && (
          <View style={styles.steps}>
            {offered.map((step) => (
              <Button key={step.text} size="xs" type="ghost" onPress={() => void take(step, { order, line })}>
                {step.text}
              </Button>
            ))}
          </View>
        )}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    gap: whitespace,
    paddingVertical: scaleSize(16),
    borderBottomWidth: StyleSheet.hairlineWidth,
    borderBottomColor: bottom_border_color,
  },
  replacement: { paddingLeft: scaleSize(40) },
  texts: { flex: 1, gap: whitespace_xs },
  goods: { flexDirection: 'row', gap: whitespace },
  pressed: { opacity: 0.6 },
  left: { flex: 1, gap: whitespace_xs },
  right: { alignItems: 'flex-end', gap: whitespace_xs },
  steps: { flexDirection: 'row', justifyContent: 'flex-end', gap: whitespace },
});
