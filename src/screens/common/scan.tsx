import { CodeCamera } from '#/devices/camera/CodeCamera';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { deviceEvents } from '#/services/platform/deviceEvents';
import { useSession } from '#/services/session/session';

export interface Params {
  /** Gets the code. Without it the code reaches the `Scanner` of the screen below, as from a handheld's own reader. */
  onBarCodeRead?: (code: string) => void;
}

/** Reads one code with the camera. */
function CameraScan({ navigation, route }: ScreenProps<Params>) {
  const readsQR = useSession(({ preferences }) => preferences.enableScanQRcode);
  const leave = () => {
    if (navigation.isFocused()) navigation.goBack();
  };
  const take = (code: string) => {
    // The camera goes on seeing codes until this screen is gone.
    if (!navigation.isFocused()) return;
    const deliver = route.params?.onBarCodeRead ?? ((text: string) => deviceEvents.emit('onScanSuccess', text));
    // Whoever gets it stands in front by then, and may open a screen.
    setTimeout(() => deliver(code));
    leave();
  };
  return <CodeCamera readsQR={readsQR} onCode={take} onClose={leave} />;
}

export const StackScreen = defineScreen({
  name: 'common/scan',
  component: CameraScan,
  options: { headerShown: false },
});
