import { type GestureResponderEvent, Image, View } from 'react-native';
import { PressArea } from '#/components/button/PressArea';
import { pressedBySpace } from '#/components/button/spaceKey';
import { TREMBLING, useSlideGuard } from '#/components/hooks/useSlideGuard';
import { scaleSize } from '#/components/theme/sizeScale';
import { $t } from '#/services/text/intl';
import checkedPicture from '#assets/img/checked.png';
import uncheckedPicture from '#assets/img/unchecked.png';

const sizes = { md: scaleSize(44), sm: scaleSize(30), mini: scaleSize(25) };

interface Props {
  checked?: boolean;
  /** Without it only the picture is drawn, for rows that are pressed as a whole. */
  onChange?: (checked: boolean) => void;
  size?: keyof typeof sizes;
  'aria-label'?: string;
}

export function Check({ checked = false, onChange, size = 'md', 'aria-label': label }: Props) {
  // Lists of open tasks lose a row when it is ticked.
  const isMeant = useSlideGuard(TREMBLING);
  const change = (press: GestureResponderEvent) => isMeant(press) && onChange?.(!checked);
  const side = sizes[size] ?? sizes.md;
  const box = { width: side, height: side };
  const picture = <Image source={checked ? checkedPicture : uncheckedPicture} style={box} />;
  return (
    <View style={box}>
      {onChange ? (
        <PressArea
          role="checkbox"
          aria-checked={checked}
          aria-label={label ?? $t({ defaultMessage: '选择' })}
          {...pressedBySpace(change)}
          onPress={change}
        >
          {picture}
        </PressArea>
      ) : (
        picture
      )}
    </View>
  );
}
