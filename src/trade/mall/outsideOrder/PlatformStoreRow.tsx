import { useEffect, useEffectEvent } from 'react';
import { PickerRow } from '#/components/picker/PickerItem';
import { usePicker } from '#/components/picker/usePicker';
import { $t } from '#/services/text/intl';
import type { PlatformStore } from '#/trade/mall/outsideOrder/omsService';
import { pickPlatformStore } from '#/trade/mall/outsideOrder/pickPlatformStore';

interface Props {
  store?: PlatformStore;
  onChange: (store: PlatformStore | undefined) => void;
}

/** The store whose goods are shown. Without a store the choice opens at once. */
export function PlatformStoreRow({ store, onChange }: Props) {
  const choose = usePicker(pickPlatformStore, ([chosen]) => onChange(chosen));
  const begin = useEffectEvent(() => !store && void choose());
  useEffect(() => void begin(), []);
  return (
    <PickerRow title={$t({ defaultMessage: '平台门店' })} extra={store?.label} onPress={() => void choose(store)} />
  );
}
