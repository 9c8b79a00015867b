import { confirm } from '#/components/overlay/ask';
import { showDone, showResult, type WayOn } from '#/documents/resultPage';
import type { Step } from '#/documents/steps';
import { replace } from '#/services/navigation/rootNavigation';
import { $t } from '#/services/text/intl';
import { type Activity, type ActivityState, isRunning } from '#/trade/mall/activity/activity';
import { type ActivityKind, hasActivityRight } from '#/trade/mall/activity/activityKind';

/** The way back to the list from a result page, with the tab of a state where one is given. */
export const toList = ({ list }: Pick<ActivityKind<never>, 'list'>, tab?: ActivityState): WayOn => ({
  route: list,
  params: tab && { tab },
});

type Kind = Pick<ActivityKind<never>, 'right' | 'list'> & { calls: Record<'stop' | 'remove', (id: number) => unknown> };

/** The steps of an activity in its list. The swipe and the press on its button count as confirmation. */
export const activitySteps = (kind: Kind): Step<Activity>[] => [
  {
    text: $t({ defaultMessage: '中止' }),
    isOffered: (activity) => isRunning(activity) && hasActivityRight(kind, '中止'),
    act: ({ id }) => kind.calls.stop(id!),
    after: () => showResult({ title: $t({ defaultMessage: '中止成功' }), again: toList(kind) }),
  },
  {
    text: $t({ defaultMessage: '删除' }),
    isOffered: ({ id, effective_state }) => !!id && effective_state === 'NOT_YET' && hasActivityRight(kind, '删除'),
    act: ({ id }) => kind.calls.remove(id!),
    after: () => showResult({ title: $t({ defaultMessage: '删除成功' }), again: toList(kind) }),
  },
];

type EditorKind = Kind & Pick<ActivityKind<never>, 'editor'> & { copy?: unknown };

/** Begins a new activity as a copy. The old one closes, and asks before changes are lost. */
const copyStep = ({ copy, editor, ...kind }: EditorKind): Step<Activity> => ({
  text: $t({ defaultMessage: '复制' }),
  isOffered: ({ id }) => !!id && !!copy && hasActivityRight(kind, '新增'),
  act: ({ id }) => replace(editor, { copyOf: id } as never),
  after: () => {},
});

/** The steps of an activity in its editor. Each asks first, calls `finish`, and ends with a result page. */
export const editorSteps = (kind: EditorKind, finish: () => void): Step<Activity>[] => {
  const [stop, remove] = activitySteps(kind) as [Step<Activity>, Step<Activity>];
  const end = (title: string) => () => {
    finish();
    showDone(toList(kind), { title });
  };
  return [
    copyStep(kind),
    {
      ...remove,
      text: $t({ defaultMessage: '删除活动' }),
      checks: [() => confirm($t({ defaultMessage: '请确认是否删除活动?' }))],
      after: end($t({ defaultMessage: '删除成功' })),
    },
    {
      ...stop,
      text: $t({ defaultMessage: '中止活动' }),
      checks: [() => confirm($t({ defaultMessage: '请确认是否中止活动?' }))],
      after: end($t({ defaultMessage: '中止成功' })),
    },
  ];
};
