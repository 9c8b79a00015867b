import dayjs from 'dayjs';
import { useState } from 'react';
import { useLoad } from '#/components/hooks/useLoad';
import { useRequest } from '#/components/hooks/useRequest';
import { Modal } from '#/components/overlay/Modal';
import { PickerItem } from '#/components/picker/PickerItem';
import { PickItem } from '#/components/picker/PickItem';
import { pickClient } from '#/components/picker/pickers';
import { SelectStorehouses } from '#/components/picker/SelectStorehouses';
import { draftOf } from '#/documents/documentStore';
import { HeaderForm } from '#/documents/HeaderForm';
import type { WholesaleClient } from '#/services/commonService/partners';
import { messageOf } from '#/services/http/reply';
import { navigate } from '#/services/navigation/rootNavigation';
import { defineScreen } from '#/services/navigation/screenDefinition';
import { getSession, getStatePersistAt, useSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { useBookingOrder } from '#/trade/wholesale/booking';
import { beginBooking, deliveryWindow, freightOf } from '#/trade/wholesale/newBooking';
import { useWholesaleStorehouses } from '#/trade/wholesale/useWholesaleStorehouses';
import { wholesaleSlice } from '#/trade/wholesale/wholesaleDrafts';
import { getClientRequest } from '#/trade/wholesale/wholesaleService';

/** Goods are scanned one after the other, or looked for in the list, as the user has chosen. */
const openGoods = () =>
  navigate(getSession().preferences.enableScanMode ? 'whs/wholesale/scan-result' : 'whs/wholesale/goods');

function Preselect() {
  const { branchNum, userName } = useSession(({ user }) => user);
  const setting = useSession((state) => state.setting);
  const unfinished = useBookingOrder(draftOf(wholesaleSlice));
  const changedAt = getStatePersistAt(wholesaleSlice);
  const [client, setClient] = useState<WholesaleClient>();
  const storehouses = useWholesaleStorehouses();
  const storehouse = storehouses.chosen;

  const usesTemplates = setting.enableWholesaleBookTemplate;
  const { data: templates = [] } = useLoad(
    async () => (usesTemplates && client ? getClientRequest({ clientId: client.clientFid }) : []),
    [usesTemplates, client],
    { onError: (error) => Modal.error(messageOf(error)) },
  );
  const [chosenTemplate, setTemplate] = useState<number>();
  const template =
    templates.find(({ clientRequestTimeFoodId }) => clientRequestTimeFoodId === chosenTemplate) ?? templates[0];

  const { run: start } = useRequest(async () => {
    if (!client || !storehouse) return;
    const { clientFid, clientName, regionNum, clientEmployeeName } = client;
    const fixedFreight = await freightOf({ branchNum, clientFid });
    beginBooking(
      {
        branchNum,
        clientFid,
        clientName,
        regionNum,
        orderSeller: clientEmployeeName || userName,
        storehouseNum: storehouse.storehouseNum,
        storehouseName: storehouse.storehouseName,
        clientRequestTimeFoodId: template?.clientRequestTimeFoodId ?? 0,
        ...deliveryWindow(setting),
      },
      fixedFreight,
    );
    openGoods();
  });

  return (
    <HeaderForm
      isComplete={!!client && !!storehouse && (!usesTemplates || !!template)}
      onStart={() => void start()}
      unfinished={
        unfinished.details.length > 0 && {
          onResume: openGoods,
          facts: [
            [$t({ defaultMessage: '客户：' }), unfinished.clientName],
            [$t({ defaultMessage: '品项：' }), unfinished.details.length],
            changedAt !== undefined && [
              $t({ defaultMessage: '最近操作时间：' }),
              dayjs(changedAt).format('YYYY-MM-DD HH:mm:ss'),
            ],
          ],
        }
      }
    >
      <PickItem
        title={$t({ defaultMessage: '客户' })}
        extra={client?.clientName}
        pick={() => pickClient()}
        onChange={setClient}
      />
      <SelectStorehouses
        title={$t({ defaultMessage: '仓库' })}
        data={storehouses.options}
        value={storehouse?.storehouseNum}
        onChange={storehouses.choose}
      />
      {usesTemplates && (
        <PickerItem<number>
          title={$t({ defaultMessage: '订货模板' })}
          value={template?.clientRequestTimeFoodId}
          onChange={setTemplate}
          data={templates.map(({ clientRequestTimeFoodId, requestTimeName = '' }) => ({
            value: clientRequestTimeFoodId,
            label: requestTimeName,
          }))}
        />
      )}
    </HeaderForm>
  );
}

export const StackScreen = defineScreen({
  name: 'whs/wholesale/preselect',
  component: Preselect,
  options: { title: $t({ defaultMessage: '批发订货' }) },
});
