import { useState } from 'react';
import { ConfirmFooter } from '#/components/button/ConfirmFooter';
import { getDuration } from '#/components/filter/getDuration';
import { Search } from '#/components/list/Search';
import { ChoiceRow } from '#/components/picker/ChoiceRow';
import { Text } from '#/components/text/Text';
import { PRESET } from '#/services/dates/presets';
import { paging } from '#/services/http/paging';
import { closeScreen } from '#/services/navigation/closeScreen';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { getMissions, type ListedTask } from '#/trade/stock/count/countingTaskService';

export interface Params {
  branchNum: number;
  value?: ListedTask;
  /** Receives undefined when the choice was removed. */
  onChange: (mission?: ListedTask) => void;
}

const PENDING = 1;

/** Chooses the task of an order, or none. */
function Missions({ navigation, route }: ScreenProps<Params>) {
  const { branchNum, value, onChange } = route.params;
  const [chosen, setChosen] = useState(value);
  const isChosen = ({ checkOrderMissionFid }: ListedTask) => checkOrderMissionFid === chosen?.checkOrderMissionFid;
  const confirm = () => {
    closeScreen(navigation, route);
    onChange(chosen);
  };
  return (
    <Search<ListedTask>
      preSearch
      delay={500}
      placeholder={$t({ defaultMessage: '输入盘点任务单号' })}
      fetch={({ keywords, page, limit }) => {
        const [dateFrom, dateTo] = getDuration(PRESET.thisMonth);
        return getMissions({
          branchNum,
          orderFid: keywords,
          dateFrom,
          dateTo,
          orderState: PENDING,
          ...paging(page, limit),
        });
      }}
      extraData={chosen}
      keyExtractor={({ checkOrderMissionFid }) => checkOrderMissionFid}
      renderItem={({ item }) => (
        <ChoiceRow chosen={isChosen(item)} onPress={() => setChosen(isChosen(item) ? undefined : item)}>
          <Text size="h3" color="dark" fontWeight="bold">
            {item.checkOrderMissionFid}
          </Text>
          <Text size="h4" color="grey">
            {$t({ defaultMessage: '仓库：{name}' }, { name: item.storehouseName })}
          </Text>
          <Text size="h4" color="grey">
            {$t({ defaultMessage: '创建时间：{time}' }, { time: item.checkOrderCreateTime })}
          </Text>
        </ChoiceRow>
      )}
      footer={<ConfirmFooter onPress={confirm} />}
    />
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'vio/stock-taking/missions',
  component: Missions,
  options: { title: $t({ defaultMessage: '盘点任务' }) },
});
