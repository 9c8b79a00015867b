import { confirm, inform } from '#/components/overlay/ask';
import { alike, holdsSent } from '#/documents/alike';
import { idInRecord } from '#/documents/attempt';
import type { Fact } from '#/documents/DocumentRow';
import { joinChanges, nextAfterReading } from '#/documents/readAgain';
import type { DocumentCheck, Press, SavedKind } from '#/documents/savedKind';
import { isSameRecord } from '#/services/documents/changes';
import type { RouteName } from '#/services/navigation/routes';
import { may } from '#/services/rights/may';
import { $t } from '#/services/text/intl';
import {
  type Activity,
  type ActivityState,
  isOver,
  isRunning,
  type ListedActivity,
} from '#/trade/mall/activity/activity';
import {
  type ActivityBody,
  type ActivityCalls,
  type ActivityQuery,
  type ActivityRight,
  activityCalls,
  activityRight,
  type Called,
} from '#/trade/mall/activity/activityCalls';
import {
  activityFacts,
  asBegun,
  bodyOf,
  type Fault,
  faultIn,
  type HeldActivity,
  lostNames,
  pricedLines,
  type Table,
  withChanges,
} from '#/trade/mall/activity/activityFields';
import { priceWarnings, reachFacts } from '#/trade/mall/activity/activityTexts';
import { saveQuestion } from '#/trade/mall/activity/saveQuestion';
import { picturesStored } from '#/trade/mall/media/uploads';

/** An activity in its editor. */
export interface EditedActivity<Draft> {
  record: Draft;
  /** The activity as it was opened. */
  opened: Draft;
}

/** All that differs between the kinds of activities. */
interface Described<Draft extends Activity> extends Table<Draft>, Called {
  /** Changing an activity needs a right of its own. */
  hasEditRight?: boolean;
  /** The name of the kind in texts such as "保存整点秒杀". */
  noun: () => string;
  list: RouteName;
  editor: RouteName;
  /** Further fields of the list's query. */
  query?: Pick<ActivityQuery, 'types'>;

  begin: () => Draft;
  /** Adds fields that only the form needs. */
  open?: (stored: Draft) => Draft;
  /** Turns a stored activity into a new one. */
  copy?: (stored: Draft) => Draft;
  /** How many activities the mall makes when one is saved; one unless given. */
  pieces?: (draft: Draft) => number;
  /** Shows or asks something after the user has confirmed the save. */
  lastCheck?: DocumentCheck<EditedActivity<Draft>, void>;
  /** Facts for the question before a save: what buyers pay, and for which goods. */
  summary: (draft: Draft) => readonly (Fact | false)[];
  /** It can be saved without an audit, which follows later. */
  isAudited?: true;
  /** Its list also switches it on and off, so the editor can't tell whether buyers see it. */
  isSwitched?: true;
  /** The name of a save; "保存" unless given. */
  verb?: (draft: Draft, how: Press) => string;
}

/** `Row` is what its list has of an activity. */
export interface ActivityKind<Draft extends Activity, Row extends ListedActivity = ListedActivity>
  extends Described<Draft> {
  calls: ActivityCalls<Draft, Row>;
  /** Returns the whole activity, as it is sent before it runs. */
  body: (draft: Draft) => ActivityBody;
}

/** A kind with what follows from its table. */
export const activityKind = <Draft extends Activity, Row extends ListedActivity = ListedActivity>(
  kind: Described<Draft>,
): ActivityKind<Draft, Row> => ({
  ...kind,
  calls: activityCalls(kind),
  body: (record) => bodyOf(kind, { record, opened: record }),
});

export const verbOf = <Draft extends Activity>({ verb }: ActivityKind<Draft>, draft: Draft, how: Press): string =>
  verb?.(draft, how) ?? $t({ defaultMessage: '保存' });

type Rights = Pick<ActivityKind<never>, 'right' | 'hasEditRight'>;

export const hasActivityRight = (kind: Pick<Called, 'right'>, step: ActivityRight): boolean =>
  may(activityRight(kind, step));
export const maySave = (kind: Rights, { id }: Activity): boolean =>
  id ? !kind.hasEditRight || hasActivityRight(kind, '编辑') : hasActivityRight(kind, '新增');

/** Finds activities of a kind. */
export const findActivities = <Draft extends Activity, Row extends ListedActivity>(
  { calls, query }: Pick<ActivityKind<Draft, Row>, 'calls' | 'query'>,
  asked: Partial<ActivityQuery> & { effective_states: ActivityState[] },
): Promise<Row[]> =>
  calls.page({
    page_number: 1,
    page_size: 100,
    branch_ids: [],
    name: '',
    created_at: [],
    orders: [{ direction: 'DESC', property: 'created_at' }],
    ...query,
    ...asked,
  });

/** Reads an activity, and opens it for the form. */
const readActivity = async <Draft extends Activity>(
  { calls, open = (stored) => stored }: Pick<ActivityKind<Draft>, 'calls' | 'open'>,
  id: number,
): Promise<Draft> => open(await calls.read(id));

/** The activity of an editor: a stored one, a new one, or a copy of another. */
export interface ActivityParams {
  id?: number;
  copyOf?: number;
}

/** Returns the record that the editor begins with. */
export async function openActivity<Draft extends Activity>(
  kind: ActivityKind<Draft>,
  { id, copyOf }: ActivityParams,
): Promise<Draft> {
  if (id) return readActivity(kind, id);
  return copyOf && kind.copy ? kind.copy(await readActivity(kind, copyOf)) : kind.begin();
}

/** Sends only the fields that can change while the activity runs. */
const send = <Draft extends Activity>(
  kind: ActivityKind<Draft>,
  edited: HeldActivity<Draft>,
  { audit }: Press,
): Promise<void> =>
  isRunning(edited.record)
    ? kind.calls.saveRunning(bodyOf(kind, edited, false))
    : kind.calls.save({ ...bodyOf(kind, edited), ...(audit && kind.isAudited && { audit }) });

/** Shows the user where something is wrong. */
type Lead = (fault: Fault) => void;

/**
 * Reads the activity again: others may have changed it, goods were sold, or it has begun. The changes made here are
 * merged into it, as far as they are still allowed.
 */
const asItIsNow =
  <Draft extends Activity>(kind: ActivityKind<Draft>, lead: Lead): DocumentCheck<EditedActivity<Draft>> =>
  async (edited, how) => {
    const { record, opened } = edited;
    if (!record.id) return true;
    const now = await readActivity(kind, record.id);
    if (isOver(now)) return $t({ defaultMessage: '活动已经结束，不能再修改' });
    if (how.audit && isRunning(now)) return $t({ defaultMessage: '活动已经开始，不能再审核' });
    // An earlier try without a reply has made the activity, so the form holds all of its data.
    const isMade = !opened.id;
    const changeable = (held: Draft) => (isRunning(now) ? asBegun(kind, held, now) : held);
    const held = isMade
      ? changeable({ ...record, effective_state: now.effective_state })
      : await joinChanges(
          { opened, held: record, now },
          {
            lay: (moments) => changeable(withChanges(kind, moments)),
            facts: (draft) => activityFacts(kind, draft),
          },
        );
    const doc = { ...edited, opened: now, record: held };
    const [shown, sent] = [kind.body(record), kind.body(doc.record)];
    const fault = isSameRecord(shown, sent) ? undefined : await faultIn(kind, doc);
    if (fault) {
      lead(fault);
      await inform(fault.text);
      return { doc, next: 'stop' };
    }
    const { next, says } = nextAfterReading(how, shown, sent);
    if (says) return { doc, next, says };
    const lost = isRunning(now) && lostNames(kind, record, isMade ? now : opened);
    if (!lost) return { doc, next: 'goOn' };
    const question = $t({ defaultMessage: '活动已经开始，不能再修改{lost}。是否保存其他修改？' }, { lost });
    return { doc, next: (await confirm(question)) ? 'goOn' : 'stop' };
  };

/** The goods tell an activity from a similar one that a colleague has made at the same moment. */
const goodsOf = ({ products = [] }: Activity): number[] => products.map(({ variant_id }) => variant_id);

/** How activities of one kind are saved. */
export const savedActivity = <Draft extends Activity>(
  kind: ActivityKind<Draft>,
  lead: Lead = () => {},
): SavedKind<EditedActivity<Draft>, void> => ({
  number: idInRecord('id'),
  checks: [
    async (edited) => {
      const fault = await faultIn(kind, edited);
      if (fault) lead(fault);
      return fault?.text;
    },
    picturesStored,
    asItIsNow(kind, lead),
    (edited, how) => {
      const { record } = edited;
      // The question names only levels and shops that are sent.
      const { member_levels, branch_range_type } = kind.body(record) as Activity;
      const reach = { ...record, member_levels, branch_range_type };
      return saveQuestion(verbOf(kind, record, how), kind.noun(), {
        facts: [...reachFacts(reach, kind.isSwitched), ...kind.summary(record)],
        warnings: priceWarnings(pricedLines(kind, edited)),
      });
    },
    (edited) => kind.lastCheck?.(edited),
  ],
  send: (edited, how) => send(kind, edited, how),
  pieces: ({ record }) => kind.pieces?.(record) ?? 1,
  find: async ({ record }) => {
    const sent = goodsOf(record);
    const isSplit = (kind.pieces?.(record) ?? 1) > 1;
    const { name, start_time, end_time } = kind.body(record);
    const found = await findActivities(kind, { name: record.name?.trim(), effective_states: ['NOT_YET', 'IN_TIME'] });
    const similar = found.filter((row) => holdsSent(row, { name, start_time, end_time }));
    return alike(similar, 'id', async ({ id }) => {
      const held = goodsOf(await readActivity(kind, id!));
      // The mall has made several activities, each of which holds some of the goods.
      return isSplit ? held.every((variant) => sent.includes(variant)) : holdsSent(held, sent);
    });
  },
});
