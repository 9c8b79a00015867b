import { allowNearby } from '#/devices/bluetooth/allowNearby';
import { navigate } from '#/services/navigation/rootNavigation';
import type { RouteName } from '#/services/navigation/routes';

/** Opens a screen that searches for devices, if the user allows it. */
export async function openBluetoothPicker(route: RouteName): Promise<void> {
  try {
    if (await allowNearby()) navigate(route);
  } catch (error) {
    console.warn(error);
  }
}
