import { $t } from '#/services/text/intl';

interface Characteristic {
  service: string;
  characteristic: string;
  /** Names such as "Write"; on Android a map from name to name. */
  properties: string[] | Record<string, string>;
}

/** What a Bluetooth Low Energy layer knows of a device. */
interface BleLayer {
  retrieveServices: (id: string) => Promise<{ id: string; name?: string; characteristics?: Characteristic[] }>;
}

/** Where bytes for a device are written to. */
export interface WriteTarget {
  id: string;
  name?: string;
  service: string;
  characteristic: string;
}

const canWrite = ({ properties }: Characteristic) =>
  Array.isArray(properties) ? properties.includes('Write') : properties.Write === 'Write';

export async function getDevice(peripheralId: string, ble: BleLayer): Promise<WriteTarget> {
  const { id, name, characteristics = [] } = await ble.retrieveServices(peripheralId);
  const target = characteristics.find(canWrite);
  if (!target) throw new Error($t({ defaultMessage: '设备不可用' }));
  return { id, name, service: target.service, characteristic: target.characteristic };
}
