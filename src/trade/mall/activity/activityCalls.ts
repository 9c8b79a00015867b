import { isGone, once } from '#/documents/takeOnce';
import { type MallPaging, type MallSort, mall } from '#/services/mall/mall';
import { type AppRight, mallRight } from '#/services/rights/may';
import { $t } from '#/services/text/intl';
import type { Activity, ActivityState, ListedActivity } from '#/trade/mall/activity/activity';

export interface ActivityQuery extends MallPaging {
  branch_ids: number[];
  name: string;
  /** The first and the last time, or an empty list. */
  created_at: string[];
  effective_states: ActivityState[];
  orders: MallSort;
  /** Some kinds have several; the others want an empty list. */
  types?: string[];
}

/** An activity as it is sent: as a whole, or only the fields that may change while it runs. */
export type ActivityBody = Record<string, unknown>;

/** The declaration of a kind's calls. */
export interface Called {
  /** The first part of the calls' names, such as "flashsalepromotion". */
  object: string;
  /** Names its rights, such as "整点秒杀". */
  right: string;
  /** The name of its id in the call that reads it. */
  idName?: 'id' | 'promotion_id';
  /** Replaces the usual call that reads an activity. */
  readRecord?: (id: number) => Promise<Activity | undefined>;
}

export type ActivityRight = '新增' | '编辑' | '删除' | '中止' | '审核' | '查询';
export const activityRight = ({ right }: Pick<Called, 'right'>, step: ActivityRight): AppRight =>
  mallRight(`${right}-${step}`);

const readBy = ({ object, idName = 'id' }: Called) =>
  mall.get<Activity | undefined, number>(`${object}.read`, { write: (id) => ({ [idName]: id }) });

/** The calls of one kind of activity. */
export function activityCalls<Stored extends Activity, Row extends ListedActivity>(kind: Called) {
  const { object, readRecord = readBy(kind) } = kind;
  const write = (id: number) => ({ id });
  const read = async (id: number): Promise<Stored> => {
    const found = await readRecord(id);
    if (!found) throw new Error($t({ defaultMessage: '活动不存在' }));
    return found as Stored;
  };
  return {
    page: mall.postList<ListedActivity, ActivityQuery>(`${object}.page`) as (query: ActivityQuery) => Promise<Row[]>,
    read,
    save: mall.post<void, ActivityBody>(`${object}.save`),
    saveRunning: mall.post<void, ActivityBody>(`${object}.audited.save`),
    stop: once(
      mall.post<void, number>(`${object}.cancel`, { write, right: activityRight(kind, '中止') }),
      async (id) => (await read(id)).effective_state !== 'IN_TIME',
    ),
    remove: once(
      mall.post<void, number>(`${object}.delete`, { write, right: activityRight(kind, '删除') }),
      isGone(readRecord),
    ),
  };
}

export type ActivityCalls<Stored extends Activity, Row extends ListedActivity> = ReturnType<
  typeof activityCalls<Stored, Row>
>;
