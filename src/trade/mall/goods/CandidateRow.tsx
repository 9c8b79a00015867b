import { GoodsItem } from '#/components/goods/GoodsItem';
import { Check } from '#/components/input/Check';
import { ListItem } from '#/components/list/ListItem';
import { Text } from '#/components/text/Text';
import { $t } from '#/services/text/intl';
import type { MallProductRow } from '#/trade/mall/goods/zorvaneProduct';

interface Props {
  goods: MallProductRow;
  checked: boolean;
  changeChecked: () => void;
}

/** Goods of the back office that could be added to the library. A press picks them. */
export function CandidateRow({ goods, checked, changeChecked }: Props) {
  const { name, images, basic_unit = '', barcode = '', code = '' } = goods;
  const facts = [
    $t({ defaultMessage: '基本单位：{unit}' }, { unit: basic_unit }),
    $t({ defaultMessage: '商品条码：{barcode}' }, { barcode }),
    $t({ defaultMessage: '商品代码：{code}' }, { code }),
  ];
  return (
    <ListItem role="checkbox" aria-checked={checked} onPress={changeChecked} extra={<Check checked={checked} />}>
      <GoodsItem
        size="md"
        itemName={name}
        url={images?.[0]?.url}
        itemSpec={facts.map((fact) => (
          <Text key={fact} size="sm" color="grey">
            {fact}
          </Text>
        ))}
      />
    </ListItem>
  );
}
