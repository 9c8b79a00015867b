import { type ReactNode, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Button } from '#/components/button/Button';
import { ConfirmFooter } from '#/components/button/ConfirmFooter';
import type { FilterField } from '#/components/filter/filterField';
import type { ListViewRef } from '#/components/list/ListView';
import { ShareModal } from '#/components/overlay/ShareModal';
import { whitespace, whitespace_lg } from '#/components/theme/themeTokens';
import { DocumentList, type DocumentQuery } from '#/documents/DocumentList';
import { DocumentRow, type Fact } from '#/documents/DocumentRow';
import { useSteps } from '#/documents/steps';
import { navigate } from '#/services/navigation/rootNavigation';
import type { ScreenNavigation } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import type { Option } from '#/services/text/sharedEnums';
import { type Activity, type ActivityState, periodFact, zorvaneDateCount } from '#/trade/mall/activity/activity';
import { type ActivityKind, findActivities, may } from '#/trade/mall/activity/activityKind';
import { activitySteps } from '#/trade/mall/activity/activitySteps';
import { type CreatedFilter, createdField, createdRange } from '#/trade/mall/activity/createdDates';
import { pickMallStores } from '#/trade/mall/pickMallStores';

interface Filter extends CreatedFilter {
  branch_ids: Option<number>[];
}
const usual: Filter = { created_at: 0, branch_ids: [] };

const filterFields = (): FilterField<Filter>[] => [
  {
    key: 'branch_ids',
    type: 'multi-select',
    label: $t({ defaultMessage: '门店' }),
    group: ({ branch_ids }) => pickMallStores(branch_ids),
  },
  createdField(),
];

const states = () =>
  ({
    IN_TIME: { type: 'process', text: $t({ defaultMessage: '进行中' }) },
    NOT_YET: { type: 'warning', text: $t({ defaultMessage: '未开始' }) },
    EXPIRED: { type: 'error', text: $t({ defaultMessage: '已结束' }) },
  }) as const;

interface Props<Draft extends Activity> {
  navigation: ScreenNavigation;
  kind: ActivityKind<Draft>;
  /** What the button for a new one says. */
  create: string;
  /** Stand before the time that is left; when it takes place unless given. */
  facts?: (row: Draft) => readonly (Fact | false)[];
  /** The page of the mini-program, to which the id is added, and the first version that has it. */
  share?: { path: string; since: string };
}

/** The activities of one kind, by their state. */
export function ActivityList<Draft extends Activity>({ navigation, kind, create, facts, share }: Props<Draft>) {
  const list = useRef<ListViewRef<Draft>>(null);
  const [shared, setShared] = useState<number>();
  const take = useSteps(() => void list.current?.fetch());
  const steps = activitySteps(kind);
  const edit = (id?: number) => navigate(kind.editor, { id } as never);

  const fetch = async ({ page, limit, keywords, filter, tab }: DocumentQuery<Filter>, isRenewal?: true) => {
    const state = tab as ActivityState;
    const rows = await findActivities(kind, {
      page_number: page,
      page_size: limit,
      name: keywords,
      branch_ids: filter.branch_ids.map(({ value }) => value),
      created_at: createdRange(filter, isRenewal) ?? [],
      effective_states: [state],
    });
    return rows.map((row) => ({ ...row, effective_state: row.effective_state ?? state }));
  };

  return (
    <>
      <DocumentList<Draft, Filter>
        ref={list}
        navigation={navigation}
        search={{ placeholder: $t({ defaultMessage: '输入活动名称查询' }) }}
        filter={{ defaultValue: usual, data: filterFields() }}
        tabs={Object.entries(states()).map(([key, { text }]) => ({ key, title: text }))}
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
            onPress={() => edit(row.id)}
            aside={
              share &&
              row.effective_state !== 'EXPIRED' && (
                <Button size="xs" type="primary" onPress={() => setShared(row.id)}>
                  {$t({ defaultMessage: '分享' })}
                </Button>
              )
            }
          />
        )}
        footer={may(kind, '新增') && <ConfirmFooter onPress={() => edit()}>{create}</ConfirmFooter>}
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
  row: Activity;
  facts: readonly (Fact | false)[];
  /** A button in the place of the state. */
  aside?: ReactNode;
  onPress: () => void;
}

const ActivityRow = ({ row, facts, aside, onPress }: RowProps) => {
  const { id, name, effective_state = 'EXPIRED', start_time, end_time } = row;
  return (
    <View>
      <DocumentRow
        number={id ? String(id) : ''}
        heading={name}
        state={aside ? undefined : states()[effective_state]}
        facts={[
          ...facts,
          effective_state === 'IN_TIME' && [$t({ defaultMessage: '距离结束：' }), zorvaneDateCount(end_time)],
          effective_state === 'NOT_YET' && [$t({ defaultMessage: '距离开始：' }), zorvaneDateCount(start_time)],
        ]}
        onPress={onPress}
      />
      {aside && <View style={styles.aside}>{aside}</View>}
    </View>
  );
};

const styles = StyleSheet.create({
  // Above the row, which is a button itself.
  aside: { position: 'absolute', top: whitespace, right: whitespace_lg },
});
