import { useRoute } from '@react-navigation/native';
import { useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Button } from '#/components/button/Button';
import { ConfirmFooter } from '#/components/button/ConfirmFooter';
import type { FilterField } from '#/components/filter/filterField';
import { useHeaderActions } from '#/components/header/useHeaderActions';
import type { ListViewRef } from '#/components/list/ListView';
import { Modal } from '#/components/overlay/Modal';
import { ShareModal } from '#/components/overlay/ShareModal';
import { whitespace, whitespace_lg } from '#/components/theme/themeTokens';
import { DocumentList, type DocumentQuery } from '#/documents/DocumentList';
import { DocumentRow, type Fact } from '#/documents/DocumentRow';
import { type Step, useSteps } from '#/documents/steps';
import { zorvaneUserManagementRead } from '#/services/mall/zorvaneUserService';
import { navigate } from '#/services/navigation/rootNavigation';
import type { RouteName } from '#/services/navigation/routes';
import type { ScreenNavigation } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import type { Option } from '#/services/text/sharedEnums';
import { type Activity, type ActivityState, type ListedActivity, periodFact } from '#/trade/mall/activity/activity';
import type { ActivityRight } from '#/trade/mall/activity/activityCalls';
import { type ActivityKind, findActivities, hasActivityRight } from '#/trade/mall/activity/activityKind';
import { activitySteps } from '#/trade/mall/activity/activitySteps';
import { type CreatedFilter, createdField, createdRange } from '#/trade/mall/activity/createdDates';
import { TimeUntil } from '#/trade/mall/activity/TimeUntil';
import { pickMallStores } from '#/trade/mall/pickMallStores';

interface Filter extends CreatedFilter {
  branch_ids: Option<number>[];
  types: Option[];
}
const usual: Filter = { created_at: 0, branch_ids: [], types: [] };

const filterFields = ({ types, created }: Pick<Props<never, never>, 'types' | 'created'>): FilterField<Filter>[] => [
  {
    key: 'branch_ids',
    type: 'multi-select',
    label: $t({ defaultMessage: '门店' }),
    group: ({ branch_ids }) => pickMallStores(branch_ids),
  },
  createdField(created),
  ...(types ? [{ key: 'types', type: 'checkbox', label: types.title, group: types.options } as const] : []),
];

const states = () =>
  ({
    IN_TIME: { type: 'process', text: $t({ defaultMessage: '进行中' }) },
    NOT_YET: { type: 'warning', text: $t({ defaultMessage: '未开始' }) },
    EXPIRED: { type: 'error', text: $t({ defaultMessage: '已结束' }) },
  }) as const;

interface RowButton {
  text: string;
  onPress: () => void;
}

interface Props<Draft extends Activity, Row extends ListedActivity> {
  navigation: ScreenNavigation;
  kind: ActivityKind<Draft, Row>;
  /** The text of the button for a new activity. */
  create: string;
  /** Shown before the remaining time; the period unless given. */
  facts?: (row: Row) => readonly (Fact | false)[];
  /** The placeholder of the search field. */
  placeholder?: string;
  /** The filter's name for the day on which an activity was made. */
  created?: string;
  /** Types of activities, for the filter. */
  types?: { title: string; options: Option[] };
  /** Further steps of an activity. A press on the card opens its editor. */
  steps?: (row: Row) => readonly Step<Row>[];
  buttons?: (row: Row) => readonly RowButton[];
  /** Returns why the editor can't open an activity. */
  refuse?: (row: Row) => string | undefined;
  /** The screen where shops confirm the arrival of the goods, and the right to do so. */
  arrival?: { route: RouteName; right: ActivityRight };
  /** The page of the mini-program, to which the id is added, and the first version with that page. */
  share?: { path: string; since: string };
}

/** Opens the goods that come to the store of the user. */
const arrivalStep = (route: RouteName): Step<object> => ({
  text: $t({ defaultMessage: '到货管理' }),
  isOffered: () => true,
  act: async () => navigate(route, { user_branch: await zorvaneUserManagementRead() } as never),
  after: () => {},
});

/** The activities of one kind, by their state. */
export function ActivityList<Draft extends Activity, Row extends ListedActivity>(props: Props<Draft, Row>) {
  const { navigation, kind, create, facts, share, types, steps: others, buttons, refuse, arrival, created } = props;
  const { tab: openTab } = (useRoute().params ?? {}) as { tab?: ActivityState };
  const list = useRef<ListViewRef<Row>>(null);
  const [shared, setShared] = useState<number>();
  const take = useSteps(() => void list.current?.renew());
  const steps = activitySteps(kind);
  const edit = (id?: number) => navigate(kind.editor, { id } as never);
  const open = (row: Row) => {
    const problem = refuse?.(row);
    if (problem) Modal.error(problem);
    else edit(row.id);
  };
  const toArrival = arrival && hasActivityRight(kind, arrival.right) && arrivalStep(arrival.route);
  useHeaderActions(
    navigation,
    toArrival ? [{ title: toArrival.text, onPress: () => void take(toArrival, {}) }] : undefined,
  );

  const fetch = async ({ page, limit, keywords, filter, tab }: DocumentQuery<Filter>) => {
    const state = tab as ActivityState;
    const rows = await findActivities(kind, {
      page_number: page,
      page_size: limit,
      name: keywords,
      branch_ids: filter.branch_ids.map(({ value }) => value),
      created_at: createdRange(filter) ?? [],
      effective_states: [state],
      ...(types && { types: filter.types.map(({ value }) => String(value)) }),
    });
    return rows.map((row) => ({ ...row, effective_state: row.effective_state ?? state }));
  };

  return (
    <>
      <DocumentList<Row, Filter>
        ref={list}
        navigation={navigation}
        search={{ placeholder: props.placeholder ?? $t({ defaultMessage: '输入活动名称查询' }) }}
        filter={{ defaultValue: usual, data: filterFields({ types, created }) }}
        tabs={Object.entries(states()).map(([key, { text }]) => ({ key, title: text }))}
        openTab={openTab}
        onTab={(tab) => navigation.setParams({ tab })}
        fetch={fetch}
        keyExtractor={({ id }) => String(id)}
        swipe={(row) =>
          steps
            .filter(({ isOffered }) => isOffered(row))
            .map((step) => ({ text: step.text, onPress: () => void take(step, row) }))
        }
        renderItem={(row) => (
          <ActivityRow
            row={row}
            facts={facts?.(row) ?? [periodFact(row)]}
            onPress={() => open(row)}
            buttons={[
              share &&
                row.effective_state !== 'EXPIRED' && {
                  text: $t({ defaultMessage: '分享' }),
                  onPress: () => setShared(row.id),
                },
              ...(others?.(row) ?? [])
                .filter(({ isOffered }) => isOffered(row))
                .map((step) => ({ text: step.text, onPress: () => void take(step, row) })),
              ...(buttons?.(row) ?? []),
            ]}
          />
        )}
        footer={hasActivityRight(kind, '新增') && <ConfirmFooter onPress={() => edit()}>{create}</ConfirmFooter>}
      />
      {share && (
        <ShareModal
          visible={shared !== undefined}
          changeVisible={() => setShared(undefined)}
          mpPath={`${share.path}${shared}`}
          lowestMpVersion={share.since}
        />
      )}
    </>
  );
}

interface RowProps {
  row: ListedActivity;
  facts: readonly (Fact | false)[];
  /** Stand below the card's text. */
  buttons: readonly (RowButton | false | undefined)[];
  onPress: () => void;
}

const ActivityRow = ({ row, facts, buttons, onPress }: RowProps) => {
  const { id, name, effective_state, start_time, end_time } = row;
  const offered = buttons.filter((button) => !!button);
  return (
    <View>
      <DocumentRow
        number={id ? String(id) : ''}
        heading={name}
        state={states()[effective_state || 'EXPIRED']}
        facts={[
          ...facts,
          effective_state === 'IN_TIME' && [
            $t({ defaultMessage: '距离结束：' }),
            <TimeUntil key="end" time={end_time} />,
          ],
          effective_state === 'NOT_YET' && [
            $t({ defaultMessage: '距离开始：' }),
            <TimeUntil key="start" time={start_time} />,
          ],
        ]}
        onPress={onPress}
      />
      {offered.length > 0 && (
        <View style={styles.buttons}>
          {offered.map(({ text, onPress: press }, place) => (
            <Button key={text} size="xs" type={place ? 'ghost' : 'primary'} onPress={press}>
              {text}
            </Button>
          ))}
        </View>
      )}
    </View>
  );
};

const styles = StyleSheet.create({
  // The buttons lie below the card, which is a button itself, and look like a part of it.
  buttons: {
    flexDirection: 'row',
    justifyContent: 'flex-end',
    gap: whitespace,
    paddingHorizontal: whitespace_lg,
    paddingBottom: whitespace,
    backgroundColor: '#fff',
  },
});
