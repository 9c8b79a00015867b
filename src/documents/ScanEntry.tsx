import { type ReactNode, useRef, useState } from 'react';
import { ScrollView } from 'react-native';
import { CompactModalInputItem, CompactModalTextInputItem } from '#/components/input/CompactInputItems';
import { CompactListItem } from '#/components/list/CompactListItem';
import { isCovered } from '#/components/overlay/Layer';
import { Page } from '#/components/page/Page';
import { DropDown } from '#/components/picker/DropDown';
import { Scanner } from '#/devices/scanner/Scanner';
import type { Fact } from '#/documents/DocumentRow';
import type { OrderLine, UnitOption } from '#/services/goods/records';
import { $t } from '#/services/text/intl';

interface Props {
  /** The line that was scanned or changed last. */
  line?: OrderLine;
  /** Those that don't hold are left out. */
  facts: readonly (Fact | false | undefined)[];
  quantityTitle: string;
  /** Without it the quantity is only shown. */
  onChangeQuantity?: (quantity: number) => void;
  /** What is typed is added to the quantity, so its dialog begins empty. */
  addsQuantity?: boolean;
  /** A new object asks for the quantity, as after a scan. */
  asksQuantity?: object;
  /** What the line can be counted in. Without a choice its unit stands there. */
  units?: readonly UnitOption[];
  onChangeUnit?: (unit: UnitOption) => void;
  /** The row for the lot, where the goods are kept by lot. */
  lot?: ReactNode;
  /** A code was scanned, or typed. */
  onScan: (code: string) => unknown;
}

/** Goods one after the other, on a handheld: each scan adds, and the line stays at hand for a correction. */
export function ScanEntry({
  line,
  facts,
  quantityTitle,
  onChangeQuantity,
  addsQuantity,
  asksQuantity,
  units,
  onChangeUnit,
  lot,
  onScan,
}: Props) {
  const chooseUnit = ([name]: string[]) => {
    const unit = units?.find(({ label }) => label === name);
    if (unit) onChangeUnit?.(unit);
  };
  const entersCode = useRef(false);
  const [scans, setScans] = useState(0);
  /** What was asked about the line at hand is answered first, or it would be meant for the next one. */
  const scan = async (code: string) => {
    if (isCovered() && !entersCode.current) return Scanner.error();
    entersCode.current = false;
    setScans(scans + 1);
    await onScan(code);
  };
  return (
    <Page>
      <Scanner onSuccess={scan} />
      <ScrollView keyboardShouldPersistTaps="handled">
        {facts.map(
          (fact) =>
            fact && (
              <CompactListItem key={fact[0]} title={fact[0]}>
                {fact[1] ?? ''}
              </CompactListItem>
            ),
        )}
        <CompactModalInputItem
          title={quantityTitle}
          value={line?.itemUseQty ?? 0}
          editable={!!line && !!onChangeQuantity}
          onChangeText={onChangeQuantity}
          startsEmpty={addsQuantity}
          asked={asksQuantity}
          extra={
            line && !units ? (
              line.itemUseUnit
            ) : line ? (
              <DropDown
                value={line.itemUseUnit}
                data={units!.map(({ label }) => ({ label, value: label }))}
                onChange={chooseUnit}
              />
            ) : undefined
          }
        />
        {lot}
        <CompactModalTextInputItem
          // A scan closes the dialog that asked for it.
          key={scans}
          title={$t({ defaultMessage: '条码' })}
          value={line?.itemBarcode ?? ''}
          placeholder={$t({ defaultMessage: '请扫描条码' })}
          onChangeText={(code) => void (code && onScan(code))}
          onFocus={() => {
            entersCode.current = true;
          }}
          onBlur={() => {
            entersCode.current = false;
          }}
        />
      </ScrollView>
    </Page>
  );
}
