import { useRef } from 'react';
import { HeaderAdd } from '#/components/header/HeaderAdd';
import { useRequest } from '#/components/hooks/useRequest';
import { ListItem } from '#/components/list/ListItem';
import type { ListViewRef } from '#/components/list/ListView';
import { confirm } from '#/components/overlay/ask';
import { Authorized } from '#/components/session/Authorized';
import { isAllowed } from '#/components/session/isAllowed';
import { Icon } from '#/components/text/Icon';
import { font_size_h1, primary_color } from '#/components/theme/themeTokens';
import { DocumentList } from '#/documents/DocumentList';
import { closeScreen } from '#/services/navigation/closeScreen';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import {
  deleteSupplierType,
  getSupplierTypes,
  type SupplierTypeRecord,
} from '#/trade/purchase/supplier/supplierService';

export interface Params {
  /** The current type of the supplier. */
  type?: SupplierTypeRecord;
  /** Receives the chosen type, or undefined if the current one was deleted. */
  onChange?: (type?: SupplierTypeRecord) => void;
}

const EDIT = '供应商编辑';
const newType: SupplierTypeRecord = {
  supplierCategoryCode: '',
  supplierCategoryEnabled: true,
  supplierCategoryName: '',
};

function SupplierTypes({ navigation, route }: ScreenProps<Params>) {
  const { type: current, onChange } = route.params ?? {};
  const list = useRef<ListViewRef<SupplierTypeRecord>>(null);
  const isCurrent = ({ supplierCategoryCode }: SupplierTypeRecord) =>
    supplierCategoryCode === current?.supplierCategoryCode;

  const choose = (type: SupplierTypeRecord) => {
    closeScreen(navigation, route);
    if (type.supplierCategoryName !== current?.supplierCategoryName) onChange?.(type);
  };
  const edit = (type: SupplierTypeRecord) => {
    if (!isAllowed(EDIT)) return;
    const params = { isAdd: false, type, onChange: isCurrent(type) ? onChange : undefined };
    navigation.navigate('vio/supplier-manage/supplier-type', params);
  };
  const { run: remove } = useRequest(
    async (type: SupplierTypeRecord) => {
      await deleteSupplierType(type);
      return type;
    },
    {
      onSuccess: (type) => {
        list.current?.remove(type);
        if (isCurrent(type)) onChange?.();
      },
    },
  );
  const askAndRemove = async (type: SupplierTypeRecord) => {
    if (!isAllowed(EDIT)) return;
    const question = $t({ defaultMessage: '请确认是否删除{name}?' }, { name: type.supplierCategoryName });
    if (await confirm(question, { title: $t({ defaultMessage: '删除类型' }) })) void remove(type);
  };

  return (
    <DocumentList<SupplierTypeRecord>
      ref={list}
      navigation={navigation}
      gap={0}
      // One answer holds all types.
      limit={Number.MAX_SAFE_INTEGER}
      fetch={() => getSupplierTypes()}
      keyExtractor={({ supplierCategoryCode }) => supplierCategoryCode}
      renderItem={(type) => (
        <ListItem
          title={type.supplierCategoryName}
          extra={isCurrent(type) && <Icon name="check" size={font_size_h1} color={primary_color} />}
          onPress={() => choose(type)}
        />
      )}
      swipe={(type) => [
        { text: $t({ defaultMessage: '编辑' }), type: 'info', onPress: () => edit(type) },
        { text: $t({ defaultMessage: '删除' }), onPress: () => void askAndRemove(type) },
      ]}
    />
  );
}

const AddType = ({ navigation }: ScreenProps<Params>) => (
  <Authorized authority={EDIT}>
    <HeaderAdd
      onPress={() => navigation.navigate('vio/supplier-manage/supplier-type', { isAdd: true, type: newType })}
    />
  </Authorized>
);

export const StackScreen = defineScreen<Params>({
  name: 'vio/supplier-manage/supplier-types',
  component: SupplierTypes,
  options: (screen) => ({
    title: $t({ defaultMessage: '供应商类型' }),
    headerRight: () => <AddType {...screen} />,
  }),
});
