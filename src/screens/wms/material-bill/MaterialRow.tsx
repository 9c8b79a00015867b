import { NumberInputItem } from '#/components/input/NumberInputItem';
import { ListItem } from '#/components/list/ListItem';
import { SwipeRow } from '#/components/list/SwipeRow';
import { PickerItem } from '#/components/picker/PickerItem';
import { quantityIn } from '#/services/documents/quantityText';
import { $t } from '#/services/text/intl';
import { wordOptions } from '#/services/text/storedWords';
import type { MaterialBillMaterial } from '#/trade/production/materialBill/materialBill';

interface Props {
  material: MaterialBillMaterial;
  isEditable: boolean;
  onChange: (material: MaterialBillMaterial) => void;
  onRemove: () => void;
}

const KINDS = ['原料', '辅料'] as const;

/** Shows the quantity of a material for one unit, and its kind. */
export function MaterialRow({ material, isEditable, onChange, onRemove }: Props) {
  const { itemMaterialName, itemMaterialUnit, posItemMaterialAmount, posItemMaterialType } = material;
  if (!isEditable)
    return <ListItem title={itemMaterialName} extra={quantityIn(posItemMaterialAmount ?? 0, itemMaterialUnit)} />;
  return (
    <SwipeRow onRemove={onRemove}>
      <NumberInputItem
        title={itemMaterialName}
        extra={itemMaterialUnit}
        precision={4}
        enableNegative={false}
        nullable
        selectTextOnFocus
        value={posItemMaterialAmount}
        onChangeText={(amount: number | null) => onChange({ ...material, posItemMaterialAmount: amount })}
      />
      <PickerItem
        title={$t({ defaultMessage: '物料类型' })}
        value={posItemMaterialType}
        data={wordOptions(KINDS)}
        onChange={(kind) => onChange({ ...material, posItemMaterialType: kind })}
      />
    </SwipeRow>
  );
}
