import { StyleSheet, View } from 'react-native';
import { Check } from '#/components/input/Check';
import { SetAmount } from '#/components/input/SetAmount';
import { Money } from '#/components/money/Money';
import { Price } from '#/components/money/Price';
import { Card } from '#/components/page/Card';
import { Text } from '#/components/text/Text';
import { whitespace, whitespace_xs } from '#/components/theme/themeTokens';
import type { KitMember } from '#/services/goods/records';
import { product, round } from '#/services/numbers/round';
import { $t } from '#/services/text/intl';
import { COMBINED_GOODS } from '#/trade/goods/record/kitMembers';

const COST_RIGHT = '商品档案进货价格查看';

interface Props {
  member: KitMember;
  kitType?: number;
  /** Absent if the kit can't be changed. */
  onAmount?: (amount: number) => void;
  onChange?: (changes: Partial<KitMember>) => void;
}

/** Shows one product of a kit, with its quantity and cost. */
export function KitMemberCard({ member, kitType, onAmount, onChange }: Props) {
  const { posItem, posItemKitAmount = 0, posItemAmountUnFixed = false } = member;
  if (!posItem) return null;
  const { itemName, itemBarcode = '', itemSpec = '', itemCostPrice, itemUnit } = posItem;
  const cost = itemCostPrice === undefined ? undefined : round(product(itemCostPrice, posItemKitAmount), 2);
  return (
    <Card
      footer={
        kitType === COMBINED_GOODS && (
          <View style={styles.row}>
            <Text size="h3" color="grey">
              {$t({ defaultMessage: '不固定重量' })}
            </Text>
            <Check
              size="sm"
              aria-label={$t({ defaultMessage: '不固定重量' })}
              checked={posItemAmountUnFixed}
              onChange={onChange && ((isUnfixed) => onChange({ posItemAmountUnFixed: isUnfixed }))}
            />
          </View>
        )
      }
    >
      <Text size="h3" color="dark" fontWeight="bold" numberOfLines={2}>
        {itemName}
      </Text>
      <Text size="sm" color="grey">
        {$t({ defaultMessage: '条码：{code}' }, { code: itemBarcode })}
      </Text>
      <Text size="sm" color="grey" numberOfLines={1}>
        {$t({ defaultMessage: '规格：{itemSpec}' }, { itemSpec })}
      </Text>
      <View style={styles.row}>
        <View>
          <Price price={itemCostPrice} unit={itemUnit} authority={COST_RIGHT} />
          <Money size="sm" price={cost} authority={COST_RIGHT} />
        </View>
        {onAmount ? (
          <SetAmount value={posItemKitAmount} onChange={onAmount} />
        ) : (
          <Text size="h3" color="dark">
            {posItemKitAmount}
            {itemUnit}
          </Text>
        )}
      </View>
    </Card>
  );
}

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: whitespace,
    marginTop: whitespace_xs,
  },
});
