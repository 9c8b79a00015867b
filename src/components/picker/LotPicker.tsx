import { CompactListItem } from '#/components/list/CompactListItem';
import { ListItem } from '#/components/list/ListItem';
import { selectLotItems } from '#/components/picker/selectLotItems';
import { Text } from '#/components/text/Text';
import type { LotRecord } from '#/services/goods/records';
import { $t } from '#/services/text/intl';

interface Props {
  /** The line's lot number. */
  value?: string;
  itemNum: number;
  storehouseNum: number;
  /** Gets a newly chosen lot. */
  onChangeItem?: (lot: LotRecord) => void;
  /** Gets only number and stock of a newly chosen lot. */
  onChange?: (lotNumber: string, lotAmount: number) => void;
  disabled?: boolean;
  /** Draws the low row of the scan screens. */
  scanMode?: boolean;
}

/** The form row for the lot that a line takes its stock from. */
export function LotPicker({
  value,
  itemNum,
  storehouseNum,
  onChangeItem,
  onChange,
  disabled = false,
  scanMode = false,
}: Props) {
  const choose = async () => {
    const lot = await selectLotItems({ itemNum }, storehouseNum);
    if (!lot || lot.lotNumber === value) return;
    if (onChangeItem) onChangeItem(lot);
    else onChange?.(lot.lotNumber, lot.lotAmount);
  };
  const row = {
    title: $t({ defaultMessage: '批次' }),
    extra: value || (
      <Text size="h3" color="light">
        {$t({ defaultMessage: '选择批次' })}
      </Text>
    ),
    onPress: disabled ? undefined : choose,
  };
  return scanMode ? <CompactListItem {...row} /> : <ListItem {...row} arrow={!disabled} />;
}
