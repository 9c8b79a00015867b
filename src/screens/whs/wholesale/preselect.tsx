import { useState } from 'react';
import { useLoad } from '#/components/hooks/useLoad';
import { tellFailure } from '#/components/overlay/tellFailure';
import { PickerItem } from '#/components/picker/PickerItem';
import { navigate } from '#/services/navigation/rootNavigation';
import { defineScreen } from '#/services/navigation/screenDefinition';
import type { WholesaleClient } from '#/services/partners/partners';
import { getSession, useSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { beginBooking, deliveryWindow, freightOf } from '#/trade/wholesale/booking/newBooking';
import { bookingSlice } from '#/trade/wholesale/booking/wholesaleDrafts';
import { type ClientHeader, ClientPreselect } from '#/trade/wholesale/ClientPreselect';
import { useWholesaleStorehouses } from '#/trade/wholesale/useWholesaleStorehouses';
import { getClientRequest } from '#/trade/wholesale/wholesaleService';

/** Opens the scan or the list of goods, as the user has chosen. */
const openGoods = () =>
  navigate(getSession().preferences.enableScanMode ? 'whs/wholesale/scan-result' : 'whs/wholesale/goods');

function Preselect() {
  const { branchNum, branchs } = useSession(({ user }) => user);
  const setting = useSession((state) => state.setting);
  const [client, setClient] = useState<WholesaleClient>();
  // Only users of the chosen branch can choose a storehouse.
  const isOwn = branchs.some((branch) => branch.branchNum === branchNum);
  const storehouses = useWholesaleStorehouses(isOwn ? branchNum : undefined);

  const usesTemplates = setting.enableWholesaleBookTemplate;
  const {
    data: templates = [],
    isLoading,
    reload,
  } = useLoad(
    async () => (usesTemplates && client ? getClientRequest({ clientId: client.clientFid }) : []),
    [usesTemplates, client],
    { onError: tellFailure },
  );
  const [chosenTemplate, setTemplate] = useState<number>();
  const chooseClient = (chosen: WholesaleClient) => {
    if (chosen.clientFid !== client?.clientFid) setTemplate(undefined);
    setClient(chosen);
  };
  const template =
    templates.find(({ clientRequestTimeFoodId }) => clientRequestTimeFoodId === chosenTemplate) ?? templates[0];

  const start = async (header: ClientHeader) => {
    const freight = await freightOf(header);
    const clientRequestTimeFoodId = template?.clientRequestTimeFoodId ?? 0;
    beginBooking({ ...header, clientRequestTimeFoodId, ...deliveryWindow(setting) }, freight);
    openGoods();
  };

  return (
    <ClientPreselect
      client={client}
      onClient={chooseClient}
      storehouses={storehouses}
      isComplete={!usesTemplates || !!template}
      onStart={start}
      unfinished={{ slice: bookingSlice, goOn: openGoods }}
    >
      {usesTemplates && (
        <PickerItem<number>
          title={$t({ defaultMessage: '订货模板' })}
          value={template?.clientRequestTimeFoodId}
          onChange={setTemplate}
          readAgain={reload}
          isLoading={isLoading}
          data={templates.map(({ clientRequestTimeFoodId, requestTimeName = '' }) => ({
            value: clientRequestTimeFoodId,
            label: requestTimeName,
          }))}
        />
      )}
    </ClientPreselect>
  );
}

export const StackScreen = defineScreen({
  name: 'whs/wholesale/preselect',
  component: Preselect,
  options: { title: $t({ defaultMessage: '批发订货' }) },
});
