import { useLoad } from '#/components/hooks/useLoad';
import { Text } from '#/components/text/Text';
import { unitPriceText } from '#/services/numbers/unitPriceText';
import { $t } from '#/services/text/intl';
import { getGradePrice } from '#/trade/stock/count/catalogueQueries';
import type { StockTakingLine } from '#/trade/stock/count/stockTaking';

interface Props {
  item: Pick<StockTakingLine, 'itemCode' | 'itemUseUnit'>;
}

/** Shows the usual price of a grade, if the device has stored it. */
export function StoredSalePrice({ item: { itemCode, itemUseUnit } }: Props) {
  const { data: price } = useLoad(() => getGradePrice(itemCode), [itemCode]);
  return (
    <Text size="sm" color="grey">
      {$t(
        { defaultMessage: '标准售价：¥{price}/{itemUnit}' },
        { price: unitPriceText(price ?? '---'), itemUnit: itemUseUnit },
      )}
    </Text>
  );
}
