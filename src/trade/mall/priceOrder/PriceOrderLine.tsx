import { StyleSheet, View } from 'react-native';
import { GoodsItem } from '#/components/goods/GoodsItem';
import { Card } from '#/components/page/Card';
import { Text } from '#/components/text/Text';
import { whitespace, whitespace_xs } from '#/components/theme/themeTokens';
import { formatNumberWithCommas } from '#/services/numbers/formatNumberWithCommas';
import { $t } from '#/services/text/intl';
import {
  chosenKinds,
  type PriceKind,
  type PriceScope,
  type ProductVariantBranchOrderDetail,
} from '#/trade/mall/priceOrder/priceOrder';

interface Props {
  line: ProductVariantBranchOrderDetail;
  order: { id?: string; type: 'ON_SALE' | 'OFF_SALE'; scopes?: PriceScope[]; branches: readonly unknown[] };
  onPress?: () => void;
}

const money = (price: number | null | undefined): string =>
  typeof price === 'number' ? `¥${formatNumberWithCommas(price, 2)}` : '-';

interface ChangeProps extends Pick<Props, 'line'> {
  kind: PriceKind;
  /** False for several shops, whose old prices differ. */
  showsOld: boolean;
}

function Change({ kind: { field, title }, line, showsOld }: ChangeProps) {
  const old = field && showsOld ? line[`old_${field}`] : undefined;
  return (
    <View style={styles.change}>
      <Text size="sm" color="grey">
        {title}
      </Text>
      <Text size="h3" color={field ? 'primary' : 'dark'}>
        {field ? money(line[field]) : line.inventory_amount || '-'}
        {typeof old === 'number' && ' '}
        {typeof old === 'number' && (
          <Text size="sm" color="grey" style={styles.old}>
            {money(old)}
          </Text>
        )}
      </Text>
    </View>
  );
}

/** A line of a price order: the goods, and what changes. */
export function PriceOrderLine({ line, order, onPress }: Props) {
  const kinds = chosenKinds(order);
  return (
    <Card onPress={onPress}>
      <GoodsItem size="md" itemName={line.product_name ?? ''} itemSpec={line.variant ?? ''} url={line.image?.url} />
      {kinds.length > 0 && (
        <View style={styles.changes}>
          {kinds.map((kind) => (
            <Change key={kind.scope} kind={kind} line={line} showsOld={order.branches.length === 1} />
          ))}
        </View>
      )}
    </Card>
  );
}

/** "上架及调价" or "下架", and when it takes effect. */
export const typeText = (type: string): string =>
  type === 'ON_SALE' ? $t({ defaultMessage: '上架及调价' }) : $t({ defaultMessage: '下架' });
export const effectText = (type: string): string =>
  type === 'IMMEDIATE' ? $t({ defaultMessage: '立即生效' }) : $t({ defaultMessage: '定时生效' });

const styles = StyleSheet.create({
  changes: { flexDirection: 'row', flexWrap: 'wrap', gap: whitespace, marginTop: whitespace },
  change: { minWidth: '28%', gap: whitespace_xs },
  old: { textDecorationLine: 'line-through' },
});
