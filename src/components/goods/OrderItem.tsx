import { Fragment, memo, type ReactNode } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { Opens } from '#/components/button/Opens';
import { GoodsAvatar } from '#/components/goods/GoodsAvatar';
import { LotNumber } from '#/components/goods/LotNumber';
import { lineNotes, type TitledNote } from '#/components/goods/lineNotes';
import { EditNotes } from '#/components/input/EditNotes';
import { goodsGroup } from '#/components/input/goodsGroup';
import { SetAmount } from '#/components/input/SetAmount';
import type { AmountChange } from '#/components/input/usePendingAmount';
import { SwipeRow } from '#/components/list/SwipeRow';
import { Money } from '#/components/money/Money';
import { Price } from '#/components/money/Price';
import { Card } from '#/components/page/Card';
import { CardFooterNotes } from '#/components/page/CardFooterNotes';
import { asText } from '#/components/text/asText';
import { Icon } from '#/components/text/Icon';
import { Text, type TextColor } from '#/components/text/Text';
import { scaleSize } from '#/components/theme/sizeScale';
import { font_size_h4, lighter_color, whitespace, whitespace_sm, whitespace_xs } from '#/components/theme/themeTokens';
import { bookedMoney, lineMoney } from '#/services/documents/lineMoney';
import { quantityIn } from '#/services/documents/quantityText';
import { barcodeText } from '#/services/goods/barcode';
import type { OrderLine } from '#/services/goods/records';
import { round } from '#/services/numbers/round';
import type { AuthoritySpec } from '#/services/rights/authority';
import { $t } from '#/services/text/intl';

type LineFields = Pick<
  OrderLine,
  | 'itemName'
  | 'itemUseQty'
  | 'itemUsePrice'
  | 'itemUseUnit'
  | 'itemPrice'
  | 'itemQty'
  | 'itemUnit'
  | 'itemMoney'
  | 'itemPresentUseQty'
  | 'itemMemo'
  | 'itemLotNumber'
  | 'posImageDTOS'
>;

export interface OrderItemProps extends Partial<LineFields> {
  itemPresentUseUnit?: string;
  /** The right to see the money and the price. One of several is enough. */
  priceAuthority?: AuthoritySpec;
  showAvatar?: boolean;
  /** Offers the stepper and the notes editor. */
  editable?: boolean;
  /** Leaves out the action that removes the line. */
  disabled?: boolean;
  enableMemo?: boolean;
  /** The stepper's step. */
  radix?: number;
  /** The quantities that the line may hold. */
  min?: number;
  max?: number;
  /** Decimals of the quantity. */
  precision?: number;
  /** Lines of the name. */
  numberOfLines?: number;
  nameColor?: TextColor;
  /** For goods managed by lot: a line without money shows that of its base quantity. */
  priceAmount?: boolean;
  /** The line has a photo. */
  attached?: boolean;
  /** The first of several, joined by ",", is shown. */
  barcode?: string | null;
  /** Further lines under the name. */
  extra?: ReactNode[];
  /** Lines at the foot, while the line has no notes. */
  footer?: TitledNote[];
  style?: StyleProp<ViewStyle>;
  children?: ReactNode;
  onPress?: () => void;
  onRemove?: () => void;
  /** Receives quantity and notes after either was edited. Replaces the two callbacks below. */
  onChange?: (itemUseQty: number, itemMemo: string) => unknown;
  onChangeUseQty?: (itemUseQty: number, kind: AmountChange) => unknown;
  onChangeMemo?: (itemMemo: string) => void;
}

type Line = Partial<LineFields & Pick<OrderLine, 'itemPresentUnit' | 'itemBarcodes' | 'itemBarcode'>>;

/** Returns the props of a line for its card: `<OrderItem {...ofLine(line)} …/>`. */
export const ofLine = (line: Line) => ({
  posImageDTOS: line.posImageDTOS,
  itemName: line.itemName,
  itemUseQty: line.itemUseQty,
  itemUseUnit: line.itemUseUnit,
  itemUsePrice: line.itemUsePrice,
  itemQty: line.itemQty,
  itemPrice: line.itemPrice,
  itemMoney: line.itemMoney,
  itemPresentUseQty: line.itemPresentUseQty,
  itemPresentUseUnit: line.itemPresentUnit,
  itemLotNumber: line.itemLotNumber,
  itemMemo: line.itemMemo,
  barcode: line.itemBarcodes || line.itemBarcode,
});

/** Rounds a figure for display. */
const shown = (figure: number | undefined, digits: number): number => round(figure || 0, digits, 'halfUp');

/** One line of a document. It has no state: the document stores every edit and passes the changed line back in. */
export const OrderItem = memo(function OrderItem({
  itemName,
  itemUseQty,
  itemUsePrice,
  itemUseUnit = '',
  itemPrice,
  itemQty,
  itemUnit,
  itemMoney,
  itemPresentUseQty,
  itemPresentUseUnit,
  itemMemo = '',
  itemLotNumber,
  posImageDTOS,
  priceAuthority,
  showAvatar = true,
  editable = true,
  disabled = false,
  enableMemo = true,
  radix,
  min,
  max,
  precision = 3,
  numberOfLines = 2,
  nameColor = 'dark',
  priceAmount = false,
  attached,
  barcode,
  extra = [],
  footer,
  style,
  children,
  onPress,
  onRemove,
  onChange,
  onChangeUseQty,
  onChangeMemo,
}: OrderItemProps) {
  const money = priceAmount
    ? itemMoney || lineMoney({ itemPrice, itemQty })
    : bookedMoney({ itemMoney, itemPrice, itemQty, itemUsePrice, itemUseQty });
  const isPriced = itemUsePrice != null;
  const quantity = shown(itemUseQty, precision);
  const inBaseUnit =
    itemQty !== undefined && itemUnit && itemUnit !== itemUseUnit ? `(${quantityIn(itemQty, itemUnit, 4)})` : '';

  const changeUseQty = (next: number, kind: AmountChange) =>
    onChange ? onChange(next, itemMemo) : onChangeUseQty?.(next, kind);
  // Reports the exact quantity, not the rounded one that is shown.
  const changeMemo = (memo: string) => (onChange ? onChange(itemUseQty as number, memo) : onChangeMemo?.(memo));

  const notes = lineNotes(itemMemo, footer);
  if (itemPresentUseQty) {
    const presents = quantityIn(itemPresentUseQty, itemPresentUseUnit || itemUseUnit);
    notes.unshift(<CardFooterNotes key="presents" label={$t({ defaultMessage: '赠品' })} value={presents} />);
  }

  return (
    <View {...goodsGroup(itemName)} style={[styles.row, style]}>
      <SwipeRow onRemove={disabled ? undefined : () => onRemove?.()}>
        <Card footer={notes.length > 0 && notes}>
          {/* The whole card can be pressed. For keyboards and screen readers only the name is a button. */}
          <Opens onPress={onPress}>
            <View style={styles.body}>
              {showAvatar && <GoodsAvatar compress images={posImageDTOS} />}
              <View style={styles.column}>
                <View style={styles.head}>
                  {attached && <Icon name="link" size={font_size_h4} color={lighter_color} />}
                  <Opens role="button" onPress={onPress} style={styles.name}>
                    <Text size="h3" fontWeight="bold" color={nameColor} numberOfLines={numberOfLines}>
                      {itemName}
                    </Text>
                  </Opens>
                  <Money size="sm" price={isPriced || money ? shown(money, 2) : undefined} authority={priceAuthority} />
                </View>
                {[barcodeText(barcode), ...extra].map((entry, index) => (
                  <Fragment key={index}>{asText(entry, { size: 'md', color: 'grey' })}</Fragment>
                ))}
                <View style={styles.data}>
                  <View style={styles.facts}>
                    <Price
                      price={isPriced ? shown(itemUsePrice, 4) : undefined}
                      unit={itemUseUnit}
                      authority={priceAuthority}
                      style={styles.price}
                    />
                    {enableMemo && editable && <EditNotes value={itemMemo} onChange={changeMemo} />}
                    {itemLotNumber ? <LotNumber number={itemLotNumber} /> : null}
                  </View>
                  {editable ? (
                    <SetAmount value={quantity} radix={radix} min={min} max={max} onChange={changeUseQty} />
                  ) : (
                    <Text size="h3" fontWeight="bold" color="dark">
                      {quantityIn(quantity, itemUseUnit, precision) + inBaseUnit}
                    </Text>
                  )}
                </View>
              </View>
            </View>
            {children}
          </Opens>
        </Card>
      </SwipeRow>
    </View>
  );
});

const styles = StyleSheet.create({
  row: { marginBottom: whitespace },
  body: { flexDirection: 'row', alignItems: 'flex-start', gap: whitespace },
  column: { flex: 1, minHeight: scaleSize(100), justifyContent: 'space-between', gap: whitespace_xs },
  head: { flexDirection: 'row', alignItems: 'center', gap: whitespace_xs },
  name: { flex: 1 },
  data: {
    minHeight: scaleSize(40),
    flexDirection: 'row',
    alignItems: 'flex-end',
    justifyContent: 'space-between',
    gap: whitespace,
  },
  price: { marginRight: whitespace - whitespace_sm },
  // On narrow phones the lot number wraps below the price.
  facts: {
    flexShrink: 1,
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    columnGap: whitespace_sm,
    rowGap: whitespace_xs,
  },
});
