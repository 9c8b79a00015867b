import { MultiSelect } from '#/components/picker/MultiSelect';
import { defineScreen } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { getSchedule } from '#/trade/till/retailBusinessService';

const SelectSchedules = MultiSelect.create(async () =>
  (await getSchedule({ offset: 0, limit: 1000 })).map(({ policyScheduleId, policyScheduleName }) => ({
    label: policyScheduleName,
    value: policyScheduleId,
  })),
);

export const StackScreen = defineScreen({
  name: 'common/retail/select-schedule',
  component: SelectSchedules,
  options: { title: $t({ defaultMessage: '选择促销档期' }) },
});
