import { useRef } from 'react';
import { ConfirmFooter } from '#/components/button/ConfirmFooter';
import { useHeaderActions } from '#/components/header/useHeaderActions';
import { useLoad } from '#/components/hooks/useLoad';
import { useRequest } from '#/components/hooks/useRequest';
import type { ListViewRef } from '#/components/list/ListView';
import { tellFailure } from '#/components/overlay/tellFailure';
import { DocumentList, type DocumentQuery } from '#/documents/DocumentList';
import { DocumentRow, type StateTag } from '#/documents/DocumentRow';
import { systemSettingRead } from '#/services/mall/mallSettings';
import { navigate } from '#/services/navigation/rootNavigation';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { may } from '#/services/rights/may';
import { $t } from '#/services/text/intl';
import { joined } from '#/services/text/joined';
import { type CreatedFilter, createdField, createdRange } from '#/trade/mall/activity/createdDates';
import { TimeUntil } from '#/trade/mall/activity/TimeUntil';
import {
  ADD_ROOMS,
  getZorvaneLiveOrders,
  type ListedRoom,
  type LiveState,
  liveSync,
} from '#/trade/mall/live/liveRoomService';

const tabs = () => [
  { key: '1', title: $t({ defaultMessage: '进行中' }) },
  { key: '0', title: $t({ defaultMessage: '未开播' }) },
  { key: '2', title: $t({ defaultMessage: '已结束' }) },
];

/** A room with its live state, which depends on the tab. */
type RoomInTab = ListedRoom & { live: LiveState };

function stateOf({ state, live }: RoomInTab): StateTag {
  if (state === 'CREATED') return { type: 'warning', text: $t({ defaultMessage: '待审核' }) };
  if (state !== 'AUDITED' || live === 2) return { type: 'error', text: $t({ defaultMessage: '已结束' }) };
  return { type: 'process', text: live === 1 ? $t({ defaultMessage: '进行中' }) : $t({ defaultMessage: '已审核' }) };
}

export interface Params {
  /** The key of the open tab. */
  tab?: string;
}

function LiveRooms({ navigation, route }: ScreenProps<Params>) {
  const list = useRef<ListViewRef<RoomInTab>>(null);
  const settings = useLoad(systemSettingRead, [], { onError: tellFailure });
  const isVhallLive = !!settings.data?.vhall_app_key;
  const platform = isVhallLive ? 'V_HALL' : 'WEAPP';
  const open = (id?: number) => navigate('zorvane/zorvane-live-promotion/detail', { id, isVhallLive });

  const { run: sync } = useRequest(() => liveSync({ platform: 'WEAPP' }), {
    onSuccess: () => void list.current?.fetch(),
  });
  useHeaderActions(navigation, [
    { title: $t({ defaultMessage: '同步直播间信息' }), disabled: isVhallLive, onPress: () => void sync() },
  ]);

  const fetch = async ({ page, limit, keywords, filter, tab }: DocumentQuery<CreatedFilter>) => {
    const live = Number(tab) as LiveState;
    const rooms = await getZorvaneLiveOrders({
      page_number: page,
      page_size: limit,
      name: keywords,
      created_at: createdRange(filter),
      orders: [{ direction: 'DESC', property: 'created_at' }],
      live_state: live,
      platform,
    });
    return rooms.map((room) => ({ ...room, live }));
  };

  return (
    <DocumentList<RoomInTab, CreatedFilter>
      ref={list}
      navigation={navigation}
      search={{ placeholder: $t({ defaultMessage: '输入直播名称查询' }) }}
      filter={{ defaultValue: { created_at: 0 }, data: [createdField()] }}
      tabs={tabs()}
      openTab={route.params?.tab}
      onTab={(tab) => navigation.setParams({ tab })}
      inputs={[platform]}
      fetch={fetch}
      keyExtractor={({ id }) => String(id)}
      renderItem={(room) => (
        <DocumentRow
          number={String(room.id)}
          heading={room.name}
          state={stateOf(room)}
          facts={[
            [$t({ defaultMessage: '活动时间：' }), joined(' ~ ', room.start_at, room.end_at)],
            room.live === 1 && [$t({ defaultMessage: '距离结束：' }), <TimeUntil key="end" time={room.end_at} />],
            room.live === 0 && [$t({ defaultMessage: '距离开始：' }), <TimeUntil key="start" time={room.start_at} />],
            !isVhallLive && [
              $t({ defaultMessage: '主持人：' }),
              `${room.host ?? ''}(${room.settings?.anchor_wx_no ?? ''})`,
            ],
          ]}
          onPress={() => open(room.id)}
        />
      )}
      footer={
        may(ADD_ROOMS) && (
          // A new room needs the platform, which is known after the settings have loaded.
          <ConfirmFooter disabled={settings.isLoading} onPress={() => open()}>
            {$t({ defaultMessage: '新建直播' })}
          </ConfirmFooter>
        )
      }
    />
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'zorvane/zorvane-live-promotion/orders',
  component: LiveRooms,
  options: { title: $t({ defaultMessage: '小程序直播' }) },
});
