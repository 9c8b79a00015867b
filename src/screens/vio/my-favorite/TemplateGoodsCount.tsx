import { Text } from '#/components/text/Text';
import { useStateOf } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { myFavoriteSlice } from '#/trade/goods/search/goodsDrafts';

/** Shows the number of goods in the template, including those that a search hides. */
export function TemplateGoodsCount() {
  const count = useStateOf(myFavoriteSlice, ({ order }) => order.itemFlagDetails.length);
  return (
    <Text size="h3" color="dark">
      {$t({ defaultMessage: '品项：{count}' }, { count })}
    </Text>
  );
}
