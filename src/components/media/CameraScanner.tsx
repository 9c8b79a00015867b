import { cloneElement, type ReactElement } from 'react';
import { type ColorValue, Pressable, type StyleProp, type ViewStyle } from 'react-native';
import { allowCamera } from '#/components/media/allowCamera';
import { Modal } from '#/components/overlay/Modal';
import { Icon } from '#/components/text/Icon';
import { isTablet } from '#/components/theme/appWindow';
import { commonStyles } from '#/components/theme/commonStyles';
import { scaleFont } from '#/components/theme/sizeScale';
import { navigate } from '#/services/navigation/rootNavigation';
import { $t } from '#/services/text/intl';

type OnScanSuccess = (code: string) => void;

interface Props {
  /** Receives the code. Without it the code goes to the screen's `Scanner`, as from the reader of a handheld. */
  onScanSuccess?: OnScanSuccess;
  color?: ColorValue;
  iconSize?: number;
  style?: StyleProp<ViewStyle>;
  /** Replaces the button's picture. */
  children?: ReactElement<{ onPress?: () => void }>;
}

/** Returns whether the camera may be used. The user first reads why it is needed. */
export async function mayScan(): Promise<boolean> {
  try {
    return await allowCamera($t({ defaultMessage: '使用扫码、拍照等功能需要开启设备的相机权限?' }));
  } catch {
    Modal.error($t({ defaultMessage: '相机权限异常，请检查手机相机权限是否开启' }));
    return false;
  }
}

/** Opens the camera to read a barcode, as `CameraScanner` does. */
export async function scanByCamera(onScanSuccess?: OnScanSuccess): Promise<void> {
  if (await mayScan()) navigate('common/scan', { onBarCodeRead: onScanSuccess });
}

/** Reads a barcode with the camera, for devices without a scanner. */
export function CameraScanner({ onScanSuccess, color = '#fff', iconSize = 36, style, children }: Props) {
  const onPress = () => void scanByCamera(onScanSuccess);
  if (children) return cloneElement(children, { onPress });
  return (
    <Pressable
      role="button"
      aria-label={$t({ defaultMessage: '扫码' })}
      onPress={onPress}
      style={({ pressed }) => [
        commonStyles.headerBtn,
        isTablet() && { paddingVertical: 0 },
        pressed && { opacity: 0.6 },
        style,
      ]}
    >
      <Icon name="scan" size={scaleFont(iconSize)} color={color} />
    </Pressable>
  );
}
