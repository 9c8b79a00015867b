import { GoodsChoice } from '#/components/goods/GoodsChoice';
import type { GoodsRecord } from '#/services/goods/records';
import { $t } from '#/services/text/intl';

interface Props {
  goods: GoodsRecord;
  onPress: (goods: GoodsRecord) => void;
}

/** Shows a product that the branch can make. */
export const ProcessGoodsRow = ({ goods, onPress }: Props) => (
  <GoodsChoice
    goods={goods}
    facts={[$t({ defaultMessage: '单位：{unit}' }, { unit: goods.itemInventoryUnit ?? '' })]}
    onPress={onPress}
  />
);
