import { confirm } from '#/components/overlay/ask';
import { alike } from '#/documents/alike';
import { member } from '#/documents/attempt';
import type { SavedKind } from '#/documents/savedKind';
import { daysAround, MOST_A_DAY } from '#/services/dates/daysAround';
import { paging } from '#/services/http/paging';
import { pick } from '#/services/http/pick';
import { $t } from '#/services/text/intl';
import { addInventoryTask, getMissions, type NewCountingTask } from '#/trade/stock/count/countingTaskService';

/** A counting task that is being created. */
export interface EditedTask {
  task: NewCountingTask;
  /** The number of the task, once it is saved. */
  orderFid?: string;
}

/** How a counting task is saved. It has no request id, so after a lost reply it is found by storehouse and scope. */
export const countingTaskKind: SavedKind<EditedTask, void> = {
  number: member('orderFid'),
  savesOnce: true,
  checks: [() => confirm($t({ defaultMessage: '请确认是否新增?' }), { title: $t({ defaultMessage: '新增盘点任务' }) })],
  send: ({ task }) => addInventoryTask(task),
  async find({ task }, at) {
    const [dateFrom, dateTo] = daysAround(at).map((day) => day.format('YYYY-MM-DD'));
    const missions = await getMissions({
      branchNum: task.branchNum,
      orderFid: '',
      orderType: 'V2',
      dateFrom: dateFrom!,
      dateTo: dateTo!,
      ...paging(1, MOST_A_DAY),
    });
    const sent = pick(task, ['storehouseNum', 'checkOrderScope']);
    return alike(missions, 'checkOrderMissionFid', sent, 'checkOrderCreator');
  },
};
