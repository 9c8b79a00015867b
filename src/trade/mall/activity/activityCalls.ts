import { isGone, once } from '#/documents/takeOnce';
import { type MallPaging, type MallSort, mall } from '#/services/mall/mall';
import { $t } from '#/services/text/intl';
import type { Activity, ActivityState } from '#/trade/mall/activity/activity';

export interface ActivityQuery extends MallPaging {
  branch_ids: number[];
  name: string;
  /** From and to, or nothing. */
  created_at: string[];
  effective_states: ActivityState[];
  orders: MallSort;
  /** Some kinds have several; the others want an empty list. */
  types?: string[];
}

/** An activity as it is sent: the whole of it, or what may change while it runs. */
export type ActivityBody = Record<string, unknown>;

type ReadRecord = (id: number) => Promise<Activity | undefined>;
const readBy = (object: string, idName: 'id' | 'promotion_id' = 'id'): ReadRecord =>
  mall.get<Activity | undefined, number>(`${object}.read`, { write: (id) => ({ [idName]: id }) });

/** The calls of one kind of activity. Some read it by another name of its id, or in a way of their own. */
export function activityCalls<Stored extends Activity>(
  object: string,
  { idName, readRecord = readBy(object, idName) }: { idName?: 'promotion_id'; readRecord?: ReadRecord } = {},
) {
  const read = async (id: number): Promise<Stored> => {
    const found = await readRecord(id);
    if (!found) throw new Error($t({ defaultMessage: '活动不存在' }));
    return found as Stored;
  };
  return {
    page: mall.postList<Activity, ActivityQuery>(`${object}.page`) as (query: ActivityQuery) => Promise<Stored[]>,
    read,
    save: mall.post<void, ActivityBody>(`${object}.save`),
    saveRunning: mall.post<void, ActivityBody>(`${object}.audited.save`),
    stop: once(
      mall.post<void, number>(`${object}.cancel`, { write: (id) => ({ id }) }),
      async (id) => (await read(id)).effective_state !== 'IN_TIME',
    ),
    remove: once(mall.post<void, number>(`${object}.delete`, { write: (id) => ({ id }) }), isGone(readRecord)),
  };
}

export type ActivityCalls<Stored extends Activity> = ReturnType<typeof activityCalls<Stored>>;
