import { CodeCamera } from '#/devices/camera/CodeCamera';
import { Scanner } from '#/devices/scanner/Scanner';
import { TREMBLE } from '#/devices/scanner/scanDesk';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { deviceEvents } from '#/services/platform/deviceEvents';
import { useSession } from '#/services/session/session';

export interface Params {
  /**
   * Receives the code. Without it the code is sent to the `Scanner` of the screen below, like one from a handheld's
   * reader.
   */
  onBarCodeRead?: (code: string) => void;
}

/** Reads one code with the camera. */
function CameraScan({ navigation, route }: ScreenProps<Params>) {
  const { onBarCodeRead } = route.params ?? {};
  const readsQR = useSession(({ preferences }) => preferences.enableScanQRcode);
  const leave = () => {
    if (navigation.isFocused()) navigation.goBack();
  };
  const take = (code: string, after = 0) => {
    // The camera reports codes until this screen is removed.
    if (!navigation.isFocused()) return;
    const deliver = onBarCodeRead ?? ((text: string) => deviceEvents.emit('onScanSuccess', text));
    // Waits until the screen below is in front again: it may open another screen for the code.
    setTimeout(() => deliver(code), after);
    leave();
  };
  return (
    <>
      <CodeCamera readsQR={readsQR} onCode={(code) => take(code)} onClose={leave} />
      {/*
       * Codes of a barcode reader count, too. The delay keeps the screen below from ignoring the code as a repeated
       * one.
       */}
      <Scanner onSuccess={(code) => take(code, onBarCodeRead ? 0 : 2 * TREMBLE)} />
    </>
  );
}

export const StackScreen = defineScreen({
  name: 'common/scan',
  component: CameraScan,
  options: { headerShown: false },
});
