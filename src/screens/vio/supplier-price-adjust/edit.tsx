import { useState } from 'react';
import { useUnitsByGoods } from '#/components/hooks/useUnitsByGoods';
import { InputItem } from '#/components/input/InputItem';
import { SwitchItem } from '#/components/input/SwitchItem';
import { DropDown } from '#/components/picker/DropDown';
import { GoodsHead } from '#/documents/GoodsHead';
import { AS_PRICE, LineEditor } from '#/documents/LineEditor';
import type { GoodsRecord } from '#/services/goods/records';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { perUnit } from '#/services/numbers/unitPriceText';
import { $t } from '#/services/text/intl';
import type { SupplierAdjustmentLine } from '#/trade/purchase/priceAdjustment/priceAdjust';
import {
  mayEditPrices,
  savePriceLine,
  usePriceAdjustment,
  usePriceOrder,
} from '#/trade/purchase/priceAdjustment/priceAdjustDocument';
import { priceLineInUnit, withAdjustedPrice } from '#/trade/purchase/priceAdjustment/priceLines';

export interface Params {
  item: SupplierAdjustmentLine;
  goods: GoodsRecord;
  doc: string | undefined;
}

/** Edits the new price of one product. */
function PriceLine({ navigation, route }: ScreenProps<Params>) {
  const { item, goods } = route.params;
  const adjustment = usePriceAdjustment();
  const order = usePriceOrder(adjustment);
  const editable = mayEditPrices(order);
  const [line, setLine] = useState(item);
  const change = (changes: Partial<SupplierAdjustmentLine>) => setLine((now) => ({ ...now, ...changes }));
  const units = useUnitsByGoods(goods);

  const chooseUnit = ([name]: string[]) => {
    const unit = units.find(({ label }) => label === name);
    if (unit) setLine((now) => priceLineInUnit(now, unit));
  };
  const confirmLine = () => {
    savePriceLine(adjustment, line);
    navigation.goBack();
  };
  const agreed = perUnit(`¥${line.adjustmentDetailOriCostPrice}`, line.itemUnit);

  return (
    <LineEditor
      head={
        <GoodsHead
          line={goods}
          barcode={goods.itemBarcode}
          extra={[$t({ defaultMessage: '约定价格：{price}' }, { price: agreed })]}
        />
      }
      fields={[
        {
          title: $t({ defaultMessage: '约定价格' }),
          value: line.adjustmentDetailUsePrice,
          onChange: (price) => setLine((now) => withAdjustedPrice(now, price)),
          ...AS_PRICE,
          editable,
          extra: (
            <DropDown
              disabled={!editable}
              value={line.itemUseUnit}
              data={units.map(({ label: unit }) => ({
                label: $t({ defaultMessage: '元/{unit}' }, { unit }),
                value: unit,
              }))}
              onChange={chooseUnit}
            />
          ),
        },
      ]}
      entered={line}
      onConfirm={editable ? confirmLine : undefined}
    >
      <SwitchItem
        title={$t({ defaultMessage: '主供应商' })}
        value={line.defaultSupplierSelectCase}
        disabled={!editable}
        onValueChange={(defaultSupplierSelectCase) => change({ defaultSupplierSelectCase })}
      />
      <InputItem
        title={$t({ defaultMessage: '备注' })}
        placeholder={$t({ defaultMessage: '输入备注' })}
        maxLength={125}
        selectTextOnFocus
        editable={editable}
        value={line.adjustmentDetailMemo ?? ''}
        onChangeText={(adjustmentDetailMemo) => change({ adjustmentDetailMemo })}
      />
    </LineEditor>
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'vio/supplier-price-adjust/edit',
  component: PriceLine,
  options: { title: $t({ defaultMessage: '详情' }) },
});
