import type { ReactNode } from 'react';
import { CompactModalInputItem } from '#/components/input/CompactInputItems';
import { CompactList } from '#/components/list/CompactList';
import { CompactListItem } from '#/components/list/CompactListItem';
import { Page } from '#/components/page/Page';
import { DropDown } from '#/components/picker/DropDown';
import { CodeEntry } from '#/documents/CodeEntry';
import type { Fact } from '#/documents/DocumentRow';
import { getBarcode } from '#/services/goods/barcode';
import type { OrderLine, UnitOption } from '#/services/goods/records';
import { $t } from '#/services/text/intl';

type Named = Pick<OrderLine, 'itemName' | 'itemCode' | 'itemSpec'>;

interface Props {
  /** The line that was scanned or changed last. */
  line?: Named & Pick<OrderLine, 'itemUseQty' | 'itemUseUnit' | 'itemBarcode' | 'itemBarcodes'>;
  /** Its names are shown instead of those of the line. */
  goods?: Named;
  /** Further facts of the goods. False and undefined entries are left out. */
  facts?: readonly (Fact | false | undefined)[];
  /** The row for the price, which stands above the quantity. */
  price?: ReactNode;
  quantityTitle: string;
  /** Without it the quantity is only shown. */
  onChangeQuantity?: (quantity: number) => void;
  /** A typed number is added to the quantity, so the dialog begins empty. */
  addsQuantity?: boolean;
  /** Each new object opens the dialog for the quantity, as after a scan. */
  asksQuantity?: object;
  /** The units to choose from. Without them the unit of the line is only shown. */
  units?: readonly UnitOption[];
  onChangeUnit?: (unit: UnitOption) => void;
  /** The row below the quantity: the lot of goods that are kept by lot, or the money. */
  below?: ReactNode;
  /** Called with a scanned or typed code. */
  onScan: (code: string) => unknown;
}

/** Scans goods one after the other on a handheld. Each scan adds to its line, and the last line can be corrected. */
export function ScanEntry({
  line,
  goods = line,
  facts = [],
  price,
  quantityTitle,
  onChangeQuantity,
  addsQuantity,
  asksQuantity,
  units,
  onChangeUnit,
  below,
  onScan,
}: Props) {
  const chooseUnit = ([name]: string[]) => {
    const unit = units?.find(({ label }) => label === name);
    // Choosing the same unit again must keep its rate, which may come from the lot or the scale.
    if (unit && name !== line?.itemUseUnit) onChangeUnit?.(unit);
  };
  const named: readonly Fact[] = [
    [$t({ defaultMessage: '商品名称' }), goods?.itemName],
    [$t({ defaultMessage: '商品代码' }), goods?.itemCode],
    [$t({ defaultMessage: '规格' }), goods?.itemSpec],
  ];
  return (
    <Page>
      <CompactList>
        {[...named, ...facts].map(
          (fact) =>
            fact && (
              <CompactListItem key={fact[0]} title={fact[0]}>
                {fact[1] ?? ''}
              </CompactListItem>
            ),
        )}
        {price}
        <CompactModalInputItem
          title={quantityTitle}
          value={line?.itemUseQty ?? 0}
          editable={!!line && !!onChangeQuantity}
          onChangeText={onChangeQuantity}
          startsEmpty={addsQuantity}
          asked={asksQuantity}
          extra={
            line && units ? (
              <DropDown
                value={line.itemUseUnit}
                data={units.map(({ label }) => ({ label, value: label }))}
                onChange={chooseUnit}
              />
            ) : (
              line?.itemUseUnit
            )
          }
        />
        {below}
        <CodeEntry value={getBarcode(line?.itemBarcode || line?.itemBarcodes)} onCode={onScan} />
      </CompactList>
    </Page>
  );
}
