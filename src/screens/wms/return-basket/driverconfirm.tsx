import { useState } from 'react';
import { ConfirmFooter } from '#/components/button/ConfirmFooter';
import { ListItem } from '#/components/list/ListItem';
import { VirtualList } from '#/components/list/VirtualList';
import { scanByCamera } from '#/components/media/CameraScanner';
import { NoData } from '#/components/page/NoData';
import { Page } from '#/components/page/Page';
import { Scanner } from '#/devices/scanner/Scanner';
import { draftOf, useDocumentState } from '#/documents/documentStore';
import { useDocumentSubmit } from '#/documents/useDocumentSubmit';
import { replace } from '#/services/navigation/rootNavigation';
import { defineScreen } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { basketReturnSlice, lacksPictures } from '#/trade/warehouse/basketReturn/basketReturn';
import { basketReturnKind } from '#/trade/warehouse/basketReturn/basketReturnKind';

/** Hands the baskets over to a driver, whose code the store scans. */
function HandOver() {
  const basketReturn = draftOf(basketReturnSlice);
  const draft = useDocumentState(basketReturn, (state) => state);
  const [returned] = useState(() => basketReturn.get().baskets.filter(({ returnQty = 0 }) => returnQty > 0));
  const submit = useDocumentSubmit(basketReturnKind, basketReturn, ({ clear }) => {
    clear();
    replace('wms/return-basket/result', { type: 'success', title: $t({ defaultMessage: '操作成功' }) });
  });
  return (
    <Page>
      <Scanner onSuccess={(driverCode) => submit({ audit: true, driverCode })} />
      <VirtualList
        data={returned}
        keyExtractor={({ _id }) => _id}
        ListEmptyComponent={<NoData />}
        renderItem={({ item }) => (
          <ListItem
            title={item.containerName}
            extra={$t({ defaultMessage: '{quantity}个' }, { quantity: item.returnQty ?? 0 })}
          />
        )}
      />
      {draft.basketReturnOrderFid ? (
        <ConfirmFooter onPress={() => void submit({ audit: true })}>
          {lacksPictures(draft) ? $t({ defaultMessage: '上传图片' }) : $t({ defaultMessage: '提交' })}
        </ConfirmFooter>
      ) : (
        <ConfirmFooter onPress={() => void scanByCamera()}>{$t({ defaultMessage: '扫描司机二维码' })}</ConfirmFooter>
      )}
    </Page>
  );
}

export const StackScreen = defineScreen({
  name: 'wms/return-basket/driverconfirm',
  component: HandOver,
  options: { title: $t({ defaultMessage: '还筐交接' }) },
});
