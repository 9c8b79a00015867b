import { StyleSheet, View } from 'react-native';
import { PressArea } from '#/components/button/PressArea';
import { Modal } from '#/components/overlay/Modal';
import { Icon } from '#/components/text/Icon';
import { scaleFont, scaleSize } from '#/components/theme/sizeScale';
import { ScanLine } from '#/devices/camera/ScanLine';
import { type DetectedCode, detectedCodeOf, symbologies } from '#/devices/camera/symbologies';
import { useIsForeground } from '#/devices/camera/useIsForeground';
import { Viewfinder } from '#/devices/camera/Viewfinder';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { deviceEvents } from '#/services/platform/deviceEvents';
import { useSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';

export interface Params {
  /** Gets the code. Without it the code reaches the `Scanner` of the screen below, as from a handheld's own reader. */
  onBarCodeRead?: (code: string) => void;
}

/** Reads one code with the camera. */
function CameraScan({ navigation, route }: ScreenProps<Params>) {
  const enableScanQRcode = useSession(({ preferences }) => preferences.enableScanQRcode);
  const isForeground = useIsForeground();

  const leave = () => {
    if (navigation.isFocused()) navigation.goBack();
  };
  const take = (detected: DetectedCode) => {
    // The camera goes on seeing codes until this screen is gone.
    if (!detected.text || !navigation.isFocused()) return;
    const code = detectedCodeOf(detected);
    const deliver = route.params?.onBarCodeRead ?? ((text: string) => deviceEvents.emit('onScanSuccess', text));
    // Whoever gets it stands in front by then, and may open a screen.
    setTimeout(() => deliver(code));
    leave();
  };

  return (
    <View style={styles.screen}>
      <Viewfinder
        isActive={isForeground}
        symbologies={symbologies(enableScanQRcode)}
        onDetect={take}
        onRefused={() => Modal.error($t({ defaultMessage: '提示' }), $t({ defaultMessage: '请开启相机权限' }))}
      />
      <View style={styles.line}>
        <ScanLine />
      </View>
      <PressArea aria-label={$t({ defaultMessage: '关闭' })} onPress={leave} style={styles.close}>
        <Icon name="close-square" size={scaleFont(60)} color="#fff" />
      </PressArea>
    </View>
  );
}

const styles = StyleSheet.create({
  screen: { flex: 1, overflow: 'hidden', backgroundColor: '#000' },
  line: { ...StyleSheet.absoluteFill, pointerEvents: 'none' },
  close: { position: 'absolute', top: scaleSize(100), left: scaleSize(30) },
});

export const StackScreen = defineScreen({
  name: 'common/scan',
  component: CameraScan,
  options: { headerShown: false },
});
