import { useState } from 'react';
import { ScrollView } from 'react-native';
import { ConfirmFooter } from '#/components/button/ConfirmFooter';
import { FormFields } from '#/components/form/FormFields';
import { useLoad } from '#/components/hooks/useLoad';
import { useRequest } from '#/components/hooks/useRequest';
import { Form } from '#/components/input/Form';
import { tellFailure } from '#/components/overlay/tellFailure';
import { Loaded } from '#/components/page/Loaded';
import { NoData } from '#/components/page/NoData';
import { TabBar } from '#/components/page/TabBar';
import { showDone } from '#/documents/resultPage';
import { useDocumentSubmit } from '#/documents/useDocumentSubmit';
import { useEditedRecord } from '#/documents/useEditedRecord';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { may } from '#/services/rights/may';
import { $t } from '#/services/text/intl';
import { stateBy } from '#/trade/mall/activity/activity';
import { pickLiveGoods } from '#/trade/mall/live/liveGoods';
import { type EditedRoom, isOnPlatform, liveRoomKind, newRoom, openRoom } from '#/trade/mall/live/liveRoom';
import {
  ADD_ROOMS,
  EDIT_ROOMS,
  type LiveRoom,
  liveFindProduct,
  liveImportProduct,
  livePushUrl,
} from '#/trade/mall/live/liveRoomService';
import { RoomGoodsList } from '#/trade/mall/live/RoomGoodsList';
import { roomGroups } from '#/trade/mall/live/roomGroups';
import { withAddresses } from '#/trade/mall/media/uploads';

export interface Params {
  /** Absent for a new room. */
  id?: number;
  /** The mall has its own live platform, which is used for new rooms. */
  isVhallLive?: boolean;
}

/** Edits a live room of the mall and its goods. */
function LiveRoomPage({ route }: ScreenProps<Params>) {
  const { id, isVhallLive } = route.params ?? {};
  const found = useLoad(async () => (id ? openRoom(id) : newRoom(isVhallLive ? 'V_HALL' : 'WEAPP')), [id, isVhallLive]);
  return <Loaded from={found}>{(room) => <RoomEditor opened={room} />}</Loaded>;
}

function RoomEditor({ opened }: { opened: LiveRoom }) {
  const { id } = opened;
  const mayEdit = may(id ? EDIT_ROOMS : ADD_ROOMS);
  const { document, record, change, finish } = useEditedRecord<EditedRoom>(
    () => ({ record: opened, opened }),
    withAddresses,
  );
  const [active, setActive] = useState(0);
  const [address, setAddress] = useState<string>();
  const { run: fetchAddress } = useRequest(livePushUrl, { onSuccess: setAddress });
  const submit = useDocumentSubmit(liveRoomKind, document, ({ doc }) => {
    finish();
    const isWaiting = stateBy({ start_time: doc.record.start_at }) === 'NOT_YET';
    showDone({ route: 'zorvane/zorvane-live-promotion/orders', params: { tab: isWaiting ? '0' : '1' } });
  });
  const isDetails = active === 0;

  return (
    <Form>
      <TabBar
        tabs={[{ title: $t({ defaultMessage: '直播间信息' }) }, { title: $t({ defaultMessage: '直播商品' }) }]}
        activeTab={active}
        onChange={(_, place) => setActive(place)}
      />
      {isDetails && (
        <ScrollView keyboardShouldPersistTaps="handled">
          <FormFields
            draft={record}
            onChange={change}
            readOnly={!mayEdit}
            groups={roomGroups(record, change, {
              address: { text: address, fetch: () => id && void fetchAddress({ id }) },
              readOnly: !mayEdit,
            })}
          />
        </ScrollView>
      )}
      {isDetails && mayEdit && (
        <ConfirmFooter onPress={() => void submit({ audit: false })}>
          {$t({ defaultMessage: '保存并审核' })}
        </ConfirmFooter>
      )}
      {!isDetails && id && <RoomGoodsTab id={id} room={record} mayEdit={mayEdit} />}
      {!isDetails && !id && <NoData text={$t({ defaultMessage: '直播间保存后可以添加商品' })} />}
    </Form>
  );
}

function RoomGoodsTab({ id, room, mayEdit }: { id: number; room: LiveRoom; mayEdit: boolean }) {
  const goods = useLoad(() => liveFindProduct({ id }), [id]);
  const { run: add } = useRequest(liveImportProduct, {
    onSuccess: () => void goods.reload(),
    // After a lost reply the goods may have been added.
    onError: (error) => {
      void goods.reload();
      tellFailure(error);
    },
  });
  const pick = async () => {
    const chosen = await pickLiveGoods({ value: goods.data ?? [], isVhall: isOnPlatform(room) });
    if (chosen?.length) await add({ id, product_ids: chosen.map((each) => each.id) });
  };
  return (
    <>
      <Loaded from={goods}>
        {(all) => <RoomGoodsList room={room} goods={all} reload={() => void goods.reload()} mayEdit={mayEdit} />}
      </Loaded>
      {mayEdit && (
        // The goods of the room aren't offered again, so they must have loaded.
        <ConfirmFooter disabled={!goods.data} onPress={() => void pick()}>
          {$t({ defaultMessage: '新增商品' })}
        </ConfirmFooter>
      )}
    </>
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'zorvane/zorvane-live-promotion/detail',
  component: LiveRoomPage,
  options: { title: $t({ defaultMessage: '直播间明细' }) },
});
