import { HeaderOperators } from '#/components/header/HeaderOperators';
import { ListItem } from '#/components/list/ListItem';
import { confirm } from '#/components/overlay/ask';
import { Modal } from '#/components/overlay/Modal';
import { PickItem } from '#/components/picker/PickItem';
import { editImages } from '#/components/picker/pickers';
import { pickFrom } from '#/components/picker/pickFrom';
import { Text } from '#/components/text/Text';
import { draftOf, useDocumentState } from '#/documents/documentStore';
import { useDocumentSubmit } from '#/documents/useDocumentSubmit';
import { navigate, replace } from '#/services/navigation/rootNavigation';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { BasketEntry } from '#/trade/warehouse/basketReturn/BasketEntry';
import {
  basketReturnSlice,
  emptied,
  isBasketReturnBegun,
  lacksPictures,
  missingInReturn,
  picturesOf,
  withContainer,
} from '#/trade/warehouse/basketReturn/basketReturn';
import { basketReturnKind } from '#/trade/warehouse/basketReturn/basketReturnKind';
import type { BasketInventoryLine } from '#/trade/warehouse/basketReturn/basketReturnOrder';
import { findStoreBaskets } from '#/trade/warehouse/basketReturn/storeBaskets';

/** Records baskets that a store returns with the next driver, or has lost. */
function NewReturn({ navigation }: ScreenProps) {
  const basketReturn = draftOf(basketReturnSlice);
  const draft = useDocumentState(basketReturn, (state) => state);
  const { images, basketReturnOrderFid: number } = draft;
  const submit = useDocumentSubmit(basketReturnKind, basketReturn, ({ clear }) => {
    clear();
    replace('wms/return-basket/result', { type: 'success', title: $t({ defaultMessage: '操作成功' }) });
  });
  const press = () => {
    if (number || !draft.rules.needsDriver) return void submit({ audit: true });
    const missing = missingInReturn(draft);
    if (missing) Modal.error(missing);
    else navigate('wms/return-basket/driverconfirm');
  };
  return (
    <BasketEntry
      navigation={navigation}
      basketReturn={basketReturn}
      find={findStoreBaskets}
      action={lacksPictures(draft) ? $t({ defaultMessage: '上传图片' }) : undefined}
      onSubmit={press}
    >
      <PickItem
        title={$t({ defaultMessage: '附件' })}
        extra={String(picturesOf(draft).length)}
        pick={() => editImages({ images })}
        onChange={(changed) => basketReturn.set({ ...basketReturn.get(), images: changed })}
      />
      {!!number && (
        <ListItem>
          <Text size="h4" color="error">
            {lacksPictures(draft)
              ? $t({ defaultMessage: '申请单{number}已保存，图片尚未上传' }, { number })
              : $t({ defaultMessage: '申请单{number}已提交，之后的修改无法保存' }, { number })}
          </Text>
        </ListItem>
      )}
    </BasketEntry>
  );
}

function Operators() {
  const basketReturn = draftOf(basketReturnSlice);
  const draft = useDocumentState(basketReturn, (state) => state);
  const { client, baskets, basketReturnOrderFid: number } = draft;

  const addContainer = async () => {
    const [container] =
      (await pickFrom<[BasketInventoryLine]>(
        'wms/return-basket/add-search',
        {
          clientNum: client?.wmsClientNum,
          branchNum: client?.branchNum,
          exceptContainerNums: baskets.map(({ containerNum }) => containerNum),
        },
        'onSelect',
      )) ?? [];
    if (!container) return;
    const changed = withContainer(basketReturn.get(), container);
    if (changed) basketReturn.set(changed);
    else Modal.error($t({ defaultMessage: '容器已存在' }));
  };
  const clear = async () => {
    if (await confirm($t({ defaultMessage: '请确认是否清空已录入的内容?' }), { type: 'clear' }))
      basketReturn.set(emptied(basketReturn.get()));
  };

  return (
    <HeaderOperators
      collapsed={false}
      actions={[
        { title: $t({ defaultMessage: '清空' }), disabled: !isBasketReturnBegun(draft), onPress: () => void clear() },
        {
          title: $t({ defaultMessage: '添加容器' }),
          disabled: !client || !!number,
          onPress: () => void addContainer(),
        },
      ]}
    />
  );
}

export const StackScreen = defineScreen({
  name: 'wms/return-basket/add',
  component: NewReturn,
  options: { title: $t({ defaultMessage: '新增' }), headerRight: () => <Operators /> },
});
