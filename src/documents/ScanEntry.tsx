import type { ReactNode } from 'react';
import { ScrollView } from 'react-native';
import { CompactListItem } from '#/components/CompactListItem';
import { DropDown } from '#/components/DropDown';
import { ModalInputItem, ModalTextInputItem } from '#/components/InputItems';
import { Page } from '#/components/Page';
import { Scanner } from '#/devices/scanner/Scanner';
import type { Fact } from '#/documents/DocumentRow';
import type { OrderLine, UnitOption } from '#/services/goods/records';
import { $t } from '#/services/intl';

interface Props {
  /** The line that was scanned or changed last. */
  line?: OrderLine;
  facts: readonly Fact[];
  quantityTitle: string;
  onChangeQuantity: (quantity: number) => void;
  units: readonly UnitOption[];
  onChangeUnit: (unit: UnitOption) => void;
  /** The row for the lot, where the goods are kept by lot. */
  lot?: ReactNode;
  /** A code was scanned, or typed. */
  onScan: (code: string) => unknown;
}

/** Goods one after the other, on a handheld: each scan adds, and the line stays at hand for a correction. */
export function ScanEntry({ line, facts, quantityTitle, onChangeQuantity, units, onChangeUnit, lot, onScan }: Props) {
  const chooseUnit = ([name]: string[]) => {
    const unit = units.find(({ label }) => label === name);
    if (unit) onChangeUnit(unit);
  };
  return (
    <Page>
      <Scanner onSuccess={onScan} />
      <ScrollView keyboardShouldPersistTaps="handled">
        {facts.map(([title, value]) => (
          <CompactListItem key={title} title={title}>
            {value}
          </CompactListItem>
        ))}
        <ModalInputItem
          title={quantityTitle}
          value={line?.itemUseQty ?? 0}
          editable={!!line}
          onChangeText={onChangeQuantity}
          extra={
            line && (
              <DropDown
                value={line.itemUseUnit}
                data={units.map(({ label }) => ({ label, value: label }))}
                onChange={chooseUnit}
              />
            )
          }
        />
        {lot}
        <ModalTextInputItem
          title={$t({ defaultMessage: '条码' })}
          value={line?.itemBarcode ?? ''}
          placeholder={$t({ defaultMessage: '请扫描条码' })}
          onChangeText={(code) => void (code && onScan(code))}
        />
      </ScrollView>
    </Page>
  );
}
