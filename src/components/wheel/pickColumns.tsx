import { Keyboard } from 'react-native';
import { askAbove } from '#/components/overlay/overlayHost';
import { WheelSheet, type WheelSheetProps } from '#/components/wheel/WheelSheet';
import { independent, type WheelSet } from '#/components/wheel/wheelSet';
import type { Option } from '#/services/text/sharedEnums';

export interface WheelQuestion<T> extends Pick<WheelSheetProps<T>, 'title' | 'dismissText' | 'onDismiss'> {
  /** The options of each wheel, or a set of wheels that depend on each other: `cascade`, `dateWheels`. */
  columns: readonly (readonly Option<T>[])[] | WheelSet<T>;
  /** The initial values of the wheels, from left to right. */
  value?: readonly T[];
}

/**
 * Lets the user choose on wheels in a sheet at the foot of the screen. Resolves to the shown values on "确定", and to
 * `undefined` on "取消" or a press on the mask.
 */
export function pickColumns<T>({ columns, value = [], ...rest }: WheelQuestion<T>): Promise<T[] | undefined> {
  Keyboard.dismiss();
  const set = 'options' in columns ? columns : independent(columns);
  return askAbove(({ onAnswer, onClosed }) => (
    <WheelSheet {...rest} set={set} value={value} onChoose={onAnswer} onClosed={onClosed} />
  ));
}
