import { useState } from 'react';
import { useRequest } from '#/components/hooks/useRequest';
import { InputItem } from '#/components/input/InputItem';
import { CameraScanner } from '#/components/media/CameraScanner';
import { PickerItem } from '#/components/picker/PickerItem';
import { primary_color } from '#/components/theme/themeTokens';
import { Scanner } from '#/devices/scanner/Scanner';
import { HeaderForm } from '#/documents/HeaderForm';
import { CounterItem, myself } from '#/screens/vio/check-mission/CounterItem';
import { navigate } from '#/services/navigation/rootNavigation';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import type { AppUser } from '#/services/partners/partners';
import { $t } from '#/services/text/intl';
import { wordOptions } from '#/services/text/storedWords';
import { type CheckOrder, checkOrderSlice } from '#/trade/stock/count/checkOrder';
import type { CountingTask } from '#/trade/stock/count/countingTaskService';
import { beginShelf, resumeShelf } from '#/trade/stock/count/shelfCount';

export interface Params {
  mission: CountingTask;
}

type Mode = NonNullable<CheckOrder['checkOrderMode']>;
const MODES: Mode[] = ['抄录模式', '普通模式'];

/** Begins the first count of a shelf with its counter. */
function NewShelf({ route }: ScreenProps<Params>) {
  const { mission } = route.params;
  const [shelf, setShelf] = useState('');
  const [first, setFirst] = useState<AppUser | undefined>(myself);
  const [second, setSecond] = useState<AppUser>();
  const [mode, setMode] = useState<Mode>('普通模式');

  const { run: begin } = useRequest(beginShelf);
  const { run: goOn } = useRequest(resumeShelf, { onSuccess: () => navigate('vio/check-mission/goods') });
  const start = () =>
    void begin(mission, {
      checkOrderType: '预盘单',
      checkOrderFirstOperator: first?.appUserName ?? '',
      checkOrderSecondOperator: second?.appUserName ?? '',
      checkOrderShelveNum: shelf,
      checkOrderMode: mode,
    });

  return (
    <>
      <Scanner onSuccess={setShelf} />
      <HeaderForm isComplete={!!first} onStart={start} unfinished={{ slice: checkOrderSlice, goOn }}>
        <InputItem
          title={$t({ defaultMessage: '货架号' })}
          placeholder={$t({ defaultMessage: '输入货架号' })}
          value={shelf}
          onChangeText={setShelf}
          extra={<CameraScanner color={primary_color} />}
        />
        <CounterItem
          required
          title={$t({ defaultMessage: '初盘人' })}
          value={first}
          onChange={setFirst}
          branchNum={mission.branchNum}
        />
        <CounterItem title={$t({ defaultMessage: '抽盘人' })} value={second} onChange={setSecond} />
        <PickerItem
          title={$t({ defaultMessage: '盘点模式' })}
          data={wordOptions(MODES)}
          value={mode}
          onChange={setMode}
        />
      </HeaderForm>
    </>
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'vio/check-mission/preselect',
  component: NewShelf,
  options: { title: $t({ defaultMessage: '预盘单' }) },
});
