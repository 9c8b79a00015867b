import { useLoad } from '#/components/hooks/useLoad';
import { Text } from '#/components/text/Text';
import { unitPriceText } from '#/services/numbers/unitPriceText';
import { $t } from '#/services/text/intl';
import { findGrade } from '#/trade/stock/count/catalogueQueries';
import type { StockTakingLine } from '#/trade/stock/count/stockTaking';

interface Props {
  item: Pick<StockTakingLine, 'itemCode' | 'itemUnit'>;
}

/** Shows the usual price of a grade, if the device has stored it, for the grade's own unit. */
export function StoredSalePrice({ item: { itemCode, itemUnit } }: Props) {
  const { data: grade } = useLoad(() => findGrade(itemCode), [itemCode]);
  return (
    <Text size="sm" color="grey">
      {$t(
        { defaultMessage: '标准售价：¥{price}/{itemUnit}' },
        { price: unitPriceText(grade?.itemGradeRegularPrice ?? '---'), itemUnit: grade?.itemGradeUnit || itemUnit },
      )}
    </Text>
  );
}
