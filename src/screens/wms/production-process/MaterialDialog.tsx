import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { NumberInputItem } from '#/components/input/NumberInputItem';
import { edit, Modal } from '#/components/overlay/Modal';
import { Toast } from '#/components/overlay/Toast';
import { PickerItem } from '#/components/picker/PickerItem';
import { $t } from '#/services/text/intl';
import {
  type MaterialLot,
  materialFromLot,
  materialInUnit,
  missingInLine,
  type ProcessingMaterialLine,
  selectUnitOptionsVio,
} from '#/trade/production/order/materials';

interface Props {
  line: ProcessingMaterialLine;
  /** The other lines of the same goods. */
  others: readonly ProcessingMaterialLine[];
  lots: readonly MaterialLot[];
  needsLot: boolean;
  /** Whether the lot sets the rate. */
  lotsHaveRates: boolean | undefined;
  onConfirm: (line: ProcessingMaterialLine) => void;
  onClosed: () => void;
}

/** Edits a copy of one material's line. */
export function MaterialDialog({ line, others, lots, needsLot, lotsHaveRates, onConfirm, onClosed }: Props) {
  const [copy, setCopy] = useState({ ...line, processing_order_qty: line.processing_order_qty ?? 0 });
  const change = (changed: ProcessingMaterialLine) => setCopy((before) => ({ ...before, ...changed }));
  const choice = { hasOwnRate: lotsHaveRates };
  const lotNamed = (number?: string) => lots.find((lot) => lot.inventory_ln_detail_lot_number === number);
  const isWhole = () => {
    const missing = missingInLine(copy, others, needsLot);
    if (missing) Toast.info(missing, 1);
    return !missing;
  };
  return (
    <Modal
      avatar={edit}
      title={line.item_name}
      maskClosable={false}
      onAnimationEnd={(isOpen) => isOpen || onClosed()}
      actions={[
        { text: $t({ defaultMessage: '取消' }) },
        { text: $t({ defaultMessage: '确定' }), beforeClose: isWhole, onPress: () => onConfirm(copy) },
      ]}
      content={
        <View style={styles.rows}>
          <NumberInputItem
            title={$t({ defaultMessage: '单位用量' })}
            precision={4}
            enableNegative={false}
            autoFocus
            selectTextOnFocus
            value={copy.processing_order_qty}
            onChangeText={(processing_order_qty: number) =>
              setCopy({ ...copy, processing_order_qty, needed: undefined })
            }
          />
          <PickerItem
            title={$t({ defaultMessage: '单位' })}
            disabled={!line.item_fixed_is}
            extra={copy.item_use_unit}
            value={copy.item_use_unit}
            data={selectUnitOptionsVio(line, ['item_unit'])}
            onChange={(unit) =>
              change(materialInUnit(copy, unit, choice, lotNamed(copy.inventory_ln_detail_lot_number)))
            }
          />
          {needsLot && (
            <PickerItem
              required
              title={$t({ defaultMessage: '批次号' })}
              value={copy.inventory_ln_detail_lot_number}
              data={lots.map(({ inventory_ln_detail_lot_number: number }) => ({ label: number, value: number }))}
              onChange={(number) => change(materialFromLot(copy, lotNamed(number)!, choice))}
            />
          )}
        </View>
      }
    />
  );
}

const styles = StyleSheet.create({ rows: { alignSelf: 'stretch' } });
