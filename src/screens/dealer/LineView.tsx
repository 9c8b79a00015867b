import type { ReactNode } from 'react';
import { Price } from '#/components/money/Price';
import { GoodsHead } from '#/documents/GoodsHead';
import { LineEditor, type NumberField } from '#/documents/LineEditor';
import { bookedMoney } from '#/services/documents/lineMoney';
import { product } from '#/services/numbers/round';
import { useMay } from '#/services/rights/may';
import { $t } from '#/services/text/intl';
import type { WholesaleGoods, WholesaleLine } from '#/trade/wholesale/wholesaleLines';

const PRICE = '销售价查询';
const yuan = () => $t({ defaultMessage: '元' });

/** Returns a number field that can't be edited. */
export const figure = (title: string, value = 0, unit?: ReactNode, precision = 3): NumberField => ({
  title,
  value,
  precision,
  extra: unit,
  editable: false,
  onChange: () => {},
});
export const moneyFigure = (title: string, value?: number, precision = 2): NumberField =>
  figure(title, value, yuan(), precision);

interface Props {
  item: WholesaleLine;
  goods: WholesaleGoods;
  /** The names of quantity and price in this kind of document. */
  quantityTitle: string;
  priceTitle: string;
  /** Further numbers. Some are only shown to users who may see prices. */
  more?: readonly (NumberField | false)[];
  morePrices?: readonly (NumberField | false)[];
  children?: ReactNode;
  onClose: () => void;
}

/** Shows one line of a document that the client can't change. */
export function LineView({
  item,
  goods,
  quantityTitle,
  priceTitle,
  more = [],
  morePrices = [],
  children,
  onClose,
}: Props) {
  const seesPrices = useMay(PRICE);
  const { itemPrice, itemQty, itemUnit, itemUseUnit, itemUseRate } = item;
  return (
    <LineEditor
      head={
        <GoodsHead line={goods} numberOfLines={2}>
          <Price price={product(itemPrice || 0, itemUseRate || 1)} unit={itemUseUnit} authority={PRICE} />
        </GoodsHead>
      }
      fields={[
        figure(quantityTitle, item.itemUseQty, itemUseUnit),
        seesPrices && moneyFigure(priceTitle, item.itemUsePrice, 4),
        figure($t({ defaultMessage: '基本数量' }), itemQty, itemUnit),
        seesPrices && moneyFigure($t({ defaultMessage: '基本单价' }), itemPrice, 4),
        seesPrices && moneyFigure($t({ defaultMessage: '商品金额' }), bookedMoney(item)),
        ...more,
        ...(seesPrices ? morePrices : []),
      ]}
      entered={item}
      onConfirm={onClose}
    >
      {children}
    </LineEditor>
  );
}
