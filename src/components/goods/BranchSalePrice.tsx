import { useSalePrice } from '#/components/hooks/useSalePrice';
import { Text } from '#/components/text/Text';
import { perUnit, unitPriceText } from '#/services/numbers/unitPriceText';
import { $t } from '#/services/text/intl';

interface Props {
  itemNum: number;
  itemUnit?: string;
  /** Draws only the price with its unit, for use inside a text. */
  onlyText?: boolean;
}

function SalePrice({ itemNum, itemUnit = '', onlyText = false }: Props) {
  const price = unitPriceText(useSalePrice(itemNum, '---'));
  if (onlyText) return perUnit(price, itemUnit);
  return (
    <Text size="sm" color="grey">
      {$t({ defaultMessage: '标准售价：¥{price}/{itemUnit}' }, { price, itemUnit })}
    </Text>
  );
}

/** The sale price at the user's branch. The key keeps the price of other goods from being shown. */
export const BranchSalePrice = (props: Props) => <SalePrice key={props.itemNum} {...props} />;
