import { allowNearby } from '#/devices/bluetooth/allowNearby';
import { navigate } from '#/services/navigation/rootNavigation';
import type { RouteName } from '#/services/navigation/routes';

/** Opens a screen that looks for devices, unless the user doesn't allow it. */
export async function openBluetoothPicker(route: RouteName): Promise<void> {
  try {
    if (await allowNearby()) navigate(route);
  } catch (error) {
    console.warn(error);
  }
}
