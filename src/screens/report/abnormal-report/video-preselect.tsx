import { useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { Button } from '#/components/button/Button';
import { FormFields } from '#/components/form/FormFields';
import type { FormGroup } from '#/components/form/formRows';
import { useRequest } from '#/components/hooks/useRequest';
import { Modal } from '#/components/overlay/Modal';
import { Page } from '#/components/page/Page';
import { whitespace_lg } from '#/components/theme/themeTokens';
import {
  playerAddress,
  type ReplayWindow,
  timesOf,
  windowAround,
  windowProblem,
} from '#/screens/report/abnormal-report/replay';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { monitoringReadEzopenUrl } from '#/trade/till/retailBusinessService';

export interface Params {
  /** The time and the branch of the operation. */
  item: { date: string; branchNum: number };
  posMachineTerminalId?: string;
  /** The name of the till, if it has no id. */
  orderMachine?: string;
}

const groups = (): FormGroup<ReplayWindow>[] => [
  {
    rows: [
      { type: 'date', title: $t({ defaultMessage: '开始日期' }), field: 'date_from' },
      { type: 'date', title: $t({ defaultMessage: '结束日期' }), field: 'date_to' },
      { type: 'date', mode: 'time', title: $t({ defaultMessage: '开始时间' }), field: 'time_from' },
      { type: 'date', mode: 'time', title: $t({ defaultMessage: '结束时间' }), field: 'time_to' },
    ],
  },
];

/** Chooses the period to play from the recording of a till's camera. */
function VideoPreselect({ navigation, route }: ScreenProps<Params>) {
  const { item, posMachineTerminalId, orderMachine = '' } = route.params;
  const { branchNum } = item;
  const terminal = posMachineTerminalId || orderMachine;
  const [window, setWindow] = useState(() => windowAround(item.date));
  const { run: play } = useRequest(
    async () => {
      const { start, end } = timesOf(window);
      const source = await monitoringReadEzopenUrl({
        branch_num: branchNum,
        terminal_id: terminal,
        start_time: start,
        end_time: end,
      });
      return playerAddress(source, { branchNum, terminal, window, bookCode: getSession().user.bookCode });
    },
    { onSuccess: (url) => navigation.navigate('report/abnormal-report/video-player', { url }) },
  );
  const press = () => {
    const problem = windowProblem(window);
    if (problem) Modal.alert($t({ defaultMessage: '提示' }), problem);
    else void play();
  };
  return (
    <Page>
      <ScrollView>
        <FormFields draft={window} onChange={setWindow} groups={groups()} />
        <View style={styles.button}>
          <Button type="primary" onPress={press}>
            {$t({ defaultMessage: '视频回放' })}
          </Button>
        </View>
      </ScrollView>
    </Page>
  );
}

const styles = StyleSheet.create({ button: { padding: whitespace_lg } });

export const StackScreen = defineScreen<Params>({
  name: 'report/abnormal-report/video-preselect',
  component: VideoPreselect,
  options: { title: $t({ defaultMessage: '视频回放' }) },
});
