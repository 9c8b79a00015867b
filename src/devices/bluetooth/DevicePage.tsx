import { ScrollView } from 'react-native';
import { Page } from '#/components/page/Page';
import { change, type SettingPlace } from '#/components/page/SettingsPage';
import { SelectBluetooth } from '#/devices/bluetooth/SelectBluetooth';
import type { BluetoothDevice } from '#/services/session/preferences';
import { useSession } from '#/services/session/session';

interface Props {
  /** Where the chosen device is kept. */
  at: SettingPlace<BluetoothDevice>;
  androidEnableBLE?: boolean;
}

/** A screen on which a device is found and chosen. */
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
