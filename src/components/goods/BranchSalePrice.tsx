import { useSalePrice } from '#/components/hooks/useSalePrice';
import { Text } from '#/components/text/Text';
import { $t } from '#/services/text/intl';

interface Props {
  itemNum: number;
  itemUnit?: string;
  /** The bare price, for use inside a text. */
  onlyText?: boolean;
}

function SalePrice({ itemNum, itemUnit = '', onlyText = false }: Props) {
  const price = useSalePrice(itemNum, '---');
  if (onlyText) return price;
  return (
    <Text size="sm" color="grey">
      {$t({ defaultMessage: '标准售价：¥{price}/{itemUnit}' }, { price, itemUnit })}
    </Text>
  );
}

/** What the goods sell for at the user's branch. Other goods start anew, so that none shows another's price. */
export const BranchSalePrice = (props: Props) => <SalePrice key={props.itemNum} {...props} />;
