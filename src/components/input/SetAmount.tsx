import { memo, use, useEffect, useRef, useState } from 'react';
import { type GestureResponderEvent, Image, Keyboard, Platform, StyleSheet, type TextInput, View } from 'react-native';
import { Touchable } from '#/components/button/Touchable';
import { useDebounce } from '#/components/hooks/useDebounce';
import { ROW_OF_TAPS, useSlideGuard } from '#/components/hooks/useSlideGuard';
import { ControlledGoods, goodsGroup } from '#/components/input/goodsGroup';
import { NumberInput } from '#/components/input/NumberInput';
import { type AmountChange, usePendingAmount } from '#/components/input/usePendingAmount';
import { Toast } from '#/components/overlay/Toast';
import { Text } from '#/components/text/Text';
import { scaleSize } from '#/components/theme/sizeScale';
import { font_color_dark, font_size_h4, primary_color } from '#/components/theme/themeTokens';
import { type QuantityBounds, quantityProblem } from '#/services/documents/quantityBounds';
import { difference, round, sum } from '#/services/numbers/round';
import { deviceEvents } from '#/services/platform/deviceEvents';
import { $t } from '#/services/text/intl';
import addCart from '#assets/img/add-cart.png';
import plus from '#assets/img/plus.png';
import minus from '#assets/img/subtract.png';

interface Props {
  /** The quantity. */
  value: number;
  /** Receives each change. The stepper shows the new quantity until a returned promise is settled. */
  onChange?: (quantity: number, kind: AmountChange) => unknown;
  /** Below 0 where negative quantities are allowed. Minus first stops at 0. */
  min?: number;
  max?: number;
  /** The step of plus and minus. With 0 a press reports the unchanged quantity, and the owner makes the step. */
  radix?: number;
  /** Decimals of the shown quantity. With 0 none can be typed either. */
  precision?: number;
  size?: 'md' | 'lg';
  /** Reports every keystroke instead of the final entry. */
  autoSubmit?: boolean;
  /** Whether the quantity can be typed. */
  enableInput?: boolean;
  /** Shows 0 between minus and plus, for quantities that aren't bought. */
  showsZero?: boolean;
}

const steps = {
  add: (quantity: number, radix: number, { max }: QuantityBounds) => Math.min(max, sum([quantity, radix])),
  subtract: (quantity: number, radix: number, { min }: QuantityBounds) =>
    Math.max(quantity > 0 ? 0 : min, difference(quantity, radix)),
};

/** Minus, quantity and plus. At 0 usually only one button is shown, which marks goods that aren't in the document. */
export const SetAmount = memo(function SetAmount({
  value: owned,
  onChange,
  min = 0,
  max = Number.POSITIVE_INFINITY,
  radix = 1,
  precision = 3,
  size = 'md',
  autoSubmit = false,
  enableInput = true,
  showsZero = false,
}: Props) {
  const goods = use(ControlledGoods);
  const { pending, report } = usePendingAmount(onChange);
  const value = pending ?? owned;
  const bounds = { min, max };
  const [showInput, setShowInput] = useState(false);
  // The typed quantity. Undefined until something is typed: `value` may be rounded and is not reported back.
  const [entry, setEntry] = useState<number>();
  const field = useRef<TextInput>(null);
  const isMeant = useSlideGuard(ROW_OF_TAPS);
  const [isStepping, setStepping] = useState(false);
  const rest = useDebounce(() => setStepping(false), ROW_OF_TAPS);

  useEffect(() => {
    if (!showInput || Platform.OS !== 'android') return;
    const closing = Keyboard.addListener('keyboardDidHide', () => field.current?.blur());
    return () => closing.remove();
  }, [showInput]);

  const open = () => {
    deviceEvents.emit('KEYBOARD_WILL_SHOW');
    setEntry(undefined);
    setShowInput(true);
  };
  const type = (quantity: number) => {
    setEntry(quantity);
    if (autoSubmit && !quantityProblem(quantity, bounds)) report(quantity, 'input');
  };
  const close = () => {
    setShowInput(false);
    if (entry === undefined) return;
    const problem = quantityProblem(entry, bounds);
    if (problem) Toast.info(problem);
    else if (!autoSubmit && entry !== value) report(entry, 'input');
  };
  const step = (kind: keyof typeof steps, press: GestureResponderEvent) => {
    const current = showInput ? (entry ?? value) : value;
    const next = steps[kind](current, radix, bounds);
    const isMinus = kind === 'subtract';
    // Carts lose a line that has reached 0.
    if (!isMeant(press, { removes: radix ? next === 0 : isMinus, goesOn: isMinus })) return;
    if (!radix) return showInput ? field.current?.blur() : report(value, kind);
    if (showInput) type(next);
    else if (next !== current) report(next, kind);
  };

  const hasQuantity = showsZero || value > 0 || (min < 0 && value < 0) || showInput;
  const isCounted = hasQuantity || isStepping;
  /** Keeps minus for a moment at 0, as the next of several quick taps would hit the card and open it. */
  const subtract = (press: GestureResponderEvent) => {
    setStepping(true);
    rest();
    if (hasQuantity) step('subtract', press);
  };
  const shown = round(value, precision, 'halfUp');
  const width = widthOf(showInput ? (entry ?? value) : shown);
  const picture = pictures[size];
  return (
    <View {...goodsGroup(goods)} style={styles.row}>
      {isCounted && (
        <>
          <Touchable aria-label={$t({ defaultMessage: '减少' })} onPress={subtract} style={styles.minus}>
            <Image source={minus} style={picture} />
          </Touchable>
          <View aria-live="polite" style={{ width }}>
            {showInput ? (
              <NumberInput
                autoFocus
                selectTextOnFocus
                inputRef={field}
                aria-label={$t({ defaultMessage: '数量' })}
                value={entry ?? value}
                precision={precision ? undefined : 0}
                enableNegative={min < 0}
                onChangeText={type}
                onBlur={close}
                returnKeyType="done"
                submitBehavior="blurAndSubmit"
                selectionColor={primary_color}
                style={styles.field}
              />
            ) : (
              <Text
                size="h4"
                color="dark"
                fontWeight="bold"
                onPress={enableInput ? open : undefined}
                numberOfLines={1}
                style={styles.text}
              >
                {shown}
              </Text>
            )}
          </View>
        </>
      )}
      <Touchable
        aria-label={isCounted ? $t({ defaultMessage: '增加' }) : $t({ defaultMessage: '添加' })}
        onPress={(press) => step('add', press)}
        style={[styles.plus, isCounted && styles.besideDigits]}
      >
        <Image source={isCounted ? plus : addCart} style={picture} />
      </Touchable>
    </View>
  );
});

const BOX = scaleSize(44);
/** The size that a finger needs, in both directions. */
const TOUCH = scaleSize(88);
const ROOM = TOUCH - BOX;
const ABOVE = ROOM / 2;
const BESIDE = scaleSize(20);
/** What plus leaves to the digits, as a press beside them is meant for their field. */
const SPARED = scaleSize(12);

/** The press areas are larger than the pictures. Negative margins keep them from taking space in the row. */
const button = {
  width: TOUCH,
  height: TOUCH,
  marginVertical: -ABOVE,
  alignItems: 'center',
  justifyContent: 'center',
} as const;

/** Long quantities make the stepper wider, so that no digit is cut off. */
const widthOf = (quantity: number): number => scaleSize(Math.max(76, 16 * String(quantity).length + 24));

const pictures = StyleSheet.create({
  md: { width: BOX, height: BOX },
  lg: { width: scaleSize(60), height: scaleSize(60) },
});

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center' },
  minus: { ...button, paddingLeft: ROOM, marginLeft: -ROOM },
  // Ends at the edge of the card.
  plus: {
    ...button,
    paddingRight: BESIDE,
    marginRight: -BESIDE,
    paddingLeft: ROOM - BESIDE,
    marginLeft: BESIDE - ROOM,
  },
  besideDigits: {
    width: TOUCH - SPARED,
    paddingLeft: ROOM - BESIDE - SPARED,
    marginLeft: BESIDE - ROOM + SPARED,
  },
  text: { textAlign: 'center', paddingVertical: ABOVE / 2, marginVertical: -ABOVE / 2 },
  field: {
    width: '100%',
    height: BOX,
    padding: 0,
    textAlign: 'center',
    fontSize: font_size_h4,
    fontWeight: 'bold',
    color: font_color_dark,
    outlineWidth: 0,
  },
});
