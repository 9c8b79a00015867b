import { useRef } from 'react';
import { StyleSheet, View } from 'react-native';
import { HeaderAdd } from '#/components/header/HeaderAdd';
import { useRequest } from '#/components/hooks/useRequest';
import { ListItem } from '#/components/list/ListItem';
import type { ListViewRef } from '#/components/list/ListView';
import { confirm } from '#/components/overlay/ask';
import { Authorized } from '#/components/session/Authorized';
import { isAllowed } from '#/components/session/isAllowed';
import { Icon } from '#/components/text/Icon';
import { Text } from '#/components/text/Text';
import { scaleSize } from '#/components/theme/sizeScale';
import { primary_color, whitespace, whitespace_xs } from '#/components/theme/themeTokens';
import { DocumentList } from '#/documents/DocumentList';
import { paging } from '#/services/http/paging';
import { navigate } from '#/services/navigation/rootNavigation';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { getSuppliers, type Supplier } from '#/services/partners/partners';
import { useSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { newSupplier } from '#/trade/purchase/supplier/supplier';
import { deleteSupplier, getSupplierShareInfo } from '#/trade/purchase/supplier/supplierService';

const EDIT = '供应商编辑';
const DELETE = '供应商删除';

const SupplierRow = ({ supplier }: { supplier: Supplier }) => (
  <ListItem
    onPress={() => navigate('vio/supplier-manage/search', { supplier })}
    extra={
      <Text size="h4" color="grey">
        {supplier.supplierLinktel}
      </Text>
    }
  >
    <View style={styles.row}>
      <Icon name="factory" size={scaleSize(44)} color={primary_color} />
      <View style={styles.names}>
        <Text size="h3" color="dark" fontWeight="bold">
          {supplier.supplierName}
        </Text>
        <Text size="h4" color="grey">
          {$t({ defaultMessage: '联系人：{name}' }, { name: supplier.supplierLinkman ?? '' })}
        </Text>
      </View>
    </View>
  </ListItem>
);

/** Shows all suppliers that the user's branch may buy from. */
function Suppliers({ navigation }: ScreenProps) {
  const list = useRef<ListViewRef<Supplier>>(null);
  const branchNum = useSession(({ user }) => user.branchNum);

  const { run: edit } = useRequest(getSupplierShareInfo, {
    onSuccess: (supplier) => navigate('vio/supplier-manage/detail', { supplier }),
  });
  const { run: remove } = useRequest(
    async (supplier: Supplier) => {
      await deleteSupplier(branchNum, supplier.supplierNum);
      return supplier;
    },
    { onSuccess: (supplier) => list.current?.remove(supplier) },
  );
  const askAndRemove = async (supplier: Supplier) => {
    if (!isAllowed(DELETE)) return;
    const question = $t({ defaultMessage: '请确认是否删除{name}?' }, { name: supplier.supplierName });
    if (await confirm(question, { title: $t({ defaultMessage: '删除供应商' }) })) void remove(supplier);
  };

  return (
    <DocumentList<Supplier>
      ref={list}
      navigation={navigation}
      gap={0}
      search={{ placeholder: $t({ defaultMessage: '请输入供应商名称、速记码查询' }) }}
      fetch={({ page, limit, keywords }) =>
        getSuppliers({ ...paging(page, limit), queryWord: keywords, queryShared: true })
      }
      keyExtractor={({ supplierNum }) => String(supplierNum)}
      renderItem={(supplier) => <SupplierRow supplier={supplier} />}
      swipe={(supplier) => [
        ...(supplier.branchNum === branchNum
          ? [
              {
                text: $t({ defaultMessage: '编辑' }),
                type: 'info' as const,
                onPress: () => isAllowed(EDIT) && void edit({ supplierNum: supplier.supplierNum }),
              },
            ]
          : []),
        { text: $t({ defaultMessage: '删除' }), onPress: () => void askAndRemove(supplier) },
      ]}
    />
  );
}

const AddSupplier = () => (
  <Authorized authority={EDIT}>
    <HeaderAdd onPress={() => navigate('vio/supplier-manage/detail', { supplier: newSupplier })} />
  </Authorized>
);

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: whitespace },
  names: { flex: 1, gap: whitespace_xs },
});

export const StackScreen = defineScreen({
  name: 'vio/supplier-manage/list',
  component: Suppliers,
  options: { title: $t({ defaultMessage: '供应商管理' }), headerRight: () => <AddSupplier /> },
});
