import { useState } from 'react';
import { useRequest } from '#/components/hooks/useRequest';
import { InputItem } from '#/components/input/InputItem';
import { HeaderForm } from '#/documents/HeaderForm';
import { CounterItem, myself } from '#/screens/vio/check-mission/CounterItem';
import { navigate } from '#/services/navigation/rootNavigation';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import type { AppUser } from '#/services/partners/partners';
import { $t } from '#/services/text/intl';
import { checkOrderSlice } from '#/trade/stock/count/checkOrder';
import type { CountingTask } from '#/trade/stock/count/countingTaskService';
import { beginShelf, resumeShelf } from '#/trade/stock/count/shelfCount';

export interface Params {
  mission: CountingTask;
}

/** Begins the second count of a shelf. */
function RecountShelf({ route }: ScreenProps<Params>) {
  const { mission } = route.params;
  const [shelf, setShelf] = useState('');
  const [counter, setCounter] = useState<AppUser | undefined>(myself);
  const { run: goOn } = useRequest(resumeShelf, { onSuccess: () => navigate('vio/check-mission/goods') });
  const { run: begin } = useRequest(beginShelf);
  const start = () =>
    void begin(mission, {
      checkOrderType: '复盘单',
      checkOrderFirstOperator: counter?.appUserName ?? '',
      checkOrderShelveNum: shelf,
    });
  return (
    <HeaderForm isComplete={!!counter} onStart={start} unfinished={{ slice: checkOrderSlice, goOn }}>
      <InputItem
        title={$t({ defaultMessage: '货架号' })}
        placeholder={$t({ defaultMessage: '输入货架号' })}
        value={shelf}
        onChangeText={setShelf}
      />
      <CounterItem
        required
        title={$t({ defaultMessage: '复盘人' })}
        value={counter}
        onChange={setCounter}
        branchNum={mission.branchNum}
      />
    </HeaderForm>
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'vio/check-mission/reselect',
  component: RecountShelf,
  options: { title: $t({ defaultMessage: '复盘单' }) },
});
