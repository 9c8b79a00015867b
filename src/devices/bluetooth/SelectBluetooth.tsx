import { useEffect, useState } from 'react';
import { ActivityIndicator, Platform, StyleSheet, View } from 'react-native';
import { Button } from '#/components/button/Button';
import { useRequest } from '#/components/hooks/useRequest';
import { List } from '#/components/list/List';
import { ListItem } from '#/components/list/ListItem';
import { SwipeRow } from '#/components/list/SwipeRow';
import { Modal } from '#/components/overlay/Modal';
import { tellFailure } from '#/components/overlay/tellFailure';
import { WhiteSpace } from '#/components/page/WhiteSpace';
import { Icon } from '#/components/text/Icon';
import { Text } from '#/components/text/Text';
import { scaleFont } from '#/components/theme/sizeScale';
import { light_color, primary_color, whitespace, whitespace_lg, whitespace_xs } from '#/components/theme/themeTokens';
import { allowSearch } from '#/devices/bluetooth/allowSearch';
import { bleTransport } from '#/devices/bluetooth/bleTransport';
import { classicTransport } from '#/devices/bluetooth/classicTransport';
import type { FoundDevice, PickerTransport } from '#/devices/bluetooth/platform';
import { trackEvent } from '#/services/diagnostics/usageTracking';
import type { BluetoothDevice } from '#/services/session/preferences';
import { $t } from '#/services/text/intl';

const SEARCH_SECONDS = 20;

interface Props {
  /** The chosen device; without an id there is none. */
  device: BluetoothDevice;
  /** Receives the connected device, or undefined after a removal. */
  onChange: (device?: BluetoothDevice) => void;
  /** On Android this searches for Low Energy devices instead of paired ones. */
  androidEnableBLE?: boolean;
}

/** Adds found devices after the known ones. Devices without a name can't be chosen. */
const withFound = (known: FoundDevice[], found: FoundDevice | FoundDevice[]): FoundDevice[] => {
  const fresh = Array.isArray(found) ? found : found.name ? [found] : [];
  const ids = new Set(known.map(({ id }) => id));
  return [...known, ...fresh.filter(({ id }) => !ids.has(id))];
};

/** Finds a printer or scale, connects to it and stores it as the chosen one. */
export function SelectBluetooth({ device, onChange, androidEnableBLE = false }: Props) {
  const isBLE = Platform.OS !== 'android' || androidEnableBLE;
  const transport: PickerTransport = isBLE ? bleTransport : classicTransport;
  const [found, setFound] = useState<FoundDevice[]>([]);
  const [connecting, setConnecting] = useState('');
  const [isSearching, setSearching] = useState(false);

  useEffect(() => {
    const subscriptions = [
      transport.addListener('discover', (devices) => setFound((known) => withFound(known, devices))),
      transport.addListener('stopScan', () => setSearching(false)),
    ];
    return () => {
      for (const subscription of subscriptions) subscription.remove();
      transport.stopScan().catch(console.warn);
    };
  }, [transport]);

  const search = useRequest(
    async () => {
      if (isSearching || !(await allowSearch())) return;
      setSearching(true);
      await transport.scan(SEARCH_SECONDS);
    },
    {
      toast: false,
      onError: (error) => {
        setSearching(false);
        tellFailure(error);
      },
    },
  );

  const connect = useRequest(
    async ({ id, name }: FoundDevice) => {
      if (connecting) return;
      setConnecting(id);
      void trackEvent({ category: '访问硬件', action: '蓝牙', name: device.name });
      try {
        await transport.connect(id);
        onChange({ id, name, ...(isBLE && { ble: true }) });
      } finally {
        setConnecting('');
      }
    },
    {
      toast: false,
      onError: () => Modal.error($t({ defaultMessage: '连接失败，请重新操作或者尝试重启蓝牙设备后继续操作' })),
    },
  );

  const remove = useRequest(async () => {
    if (device.id) await transport.disconnect(device.id);
    onChange();
  });

  const searchButton = (
    <Button type="warning" size="xs" onPress={() => search.run()}>
      {$t({ defaultMessage: '搜索' })}
    </Button>
  );
  return (
    <>
      <List renderHeader={$t({ defaultMessage: '我的设备' })}>
        <SwipeRow actions={device.id ? [{ text: $t({ defaultMessage: '移除' }), onPress: () => remove.run() }] : []}>
          <ListItem title={device.id ? device.name : $t({ defaultMessage: '未选择' })} extra={searchButton} />
        </SwipeRow>
      </List>
      <WhiteSpace />
      <View style={styles.heading}>
        <Text size="h4" color="grey" style={styles.shrinks}>
          {isBLE
            ? $t({ defaultMessage: '可用蓝牙设备' })
            : $t({ defaultMessage: '可用蓝牙设备(请先在系统设置-蓝牙中进行配对)' })}
        </Text>
        {isSearching && <ActivityIndicator size="small" color={light_color} />}
      </View>
      {found.map((each) => (
        <ListItem
          key={each.id}
          role="radio"
          aria-checked={each.id === device.id}
          title={each.name}
          onPress={() => connect.run(each)}
          extra={
            connecting === each.id ? (
              <ActivityIndicator size="small" color={primary_color} />
            ) : (
              <Icon
                name={each.id === device.id ? 'select' : 'unselect'}
                size={scaleFont(40)}
                color={each.id === device.id ? primary_color : light_color}
              />
            )
          }
        />
      ))}
    </>
  );
}

const styles = StyleSheet.create({
  heading: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: whitespace_xs,
    paddingHorizontal: whitespace_lg,
    paddingVertical: whitespace,
  },
  shrinks: { flexShrink: 1 },
});
