import { ScrollView } from 'react-native';
import { Page } from '#/components/page/Page';
import { change, type SettingPlace } from '#/components/page/SettingsPage';
import { SelectBluetooth } from '#/devices/bluetooth/SelectBluetooth';
import type { BluetoothDevice } from '#/services/session/preferences';
import { useSession } from '#/services/session/session';

interface Props {
  /** The setting that stores the chosen device. */
  at: SettingPlace<BluetoothDevice>;
  androidEnableBLE?: boolean;
}

/** A screen that finds a device and stores the choice. */
export function DevicePage({ at, androidEnableBLE }: Props) {
  const device = useSession(({ preferences }) => at.read(preferences));
  return (
    <Page>
      <ScrollView>
        <SelectBluetooth
          device={device}
          androidEnableBLE={androidEnableBLE}
          onChange={(chosen) => change(at, chosen ?? { id: '', name: '' })}
        />
      </ScrollView>
    </Page>
  );
}
