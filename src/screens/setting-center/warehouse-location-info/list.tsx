import { StyleSheet } from 'react-native';
import { ConfirmFooter } from '#/components/button/ConfirmFooter';
import { useRequest } from '#/components/hooks/useRequest';
import { InputItem } from '#/components/input/InputItem';
import { confirm } from '#/components/overlay/ask';
import { DocumentList } from '#/documents/DocumentList';
import { LocationRow } from '#/screens/setting-center/warehouse-location-info/LocationRow';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { DELETE_LOCATIONS, EDIT_LOCATIONS, mayInBase } from '#/trade/goods/company/baseRights';
import { locationKey } from '#/trade/goods/company/locationDraft';
import {
  deleteWarehouseLocationInfo,
  getWarehouseLocationInfoList,
  type WarehouseLocation,
} from '#/trade/goods/company/newGoodsInfoService';

interface Filter {
  store_location: string;
}

/** Shows the storage locations of the company's goods. */
function Locations({ navigation }: ScreenProps) {
  const mayEdit = mayInBase(EDIT_LOCATIONS);
  const { run: remove } = useRequest(deleteWarehouseLocationInfo, {
    onSuccess: () =>
      navigation.navigate('setting-center/warehouse-location-info/result', {
        type: 'success',
        title: $t({ defaultMessage: '删除库位设置成功' }),
      }),
  });
  const askAndRemove = async (location: WarehouseLocation) => {
    const question = $t({ defaultMessage: '是否确认删除库位设置？' });
    if (await confirm(question, { ok: $t({ defaultMessage: '确认' }) })) void remove([location]);
  };

  return (
    <DocumentList<WarehouseLocation, Filter>
      navigation={navigation}
      search={{
        placeholder: $t({ defaultMessage: '输入代码 | 条码 | 速记码 | 名称查询' }),
        onScan: (code, search) => search(code),
      }}
      filter={{
        defaultValue: { store_location: '' },
        data: [
          {
            key: 'store_location',
            label: $t({ defaultMessage: '库位信息' }),
            render: ({ store_location }, change) => (
              <InputItem
                title={$t({ defaultMessage: '关键字' })}
                placeholder={$t({ defaultMessage: '请输入库位信息' })}
                value={store_location}
                onChangeText={change}
                styles={{ container: styles.keyword }}
              />
            ),
          },
        ],
      }}
      fetch={async ({ page, limit, keywords, filter }) =>
        (await getWarehouseLocationInfoList({ page, size: limit, keyword: keywords, ...filter }))?.content ?? []
      }
      keyExtractor={locationKey}
      renderItem={(location) => <LocationRow {...location} />}
      swipe={(value) => [
        {
          text: $t({ defaultMessage: '编辑' }),
          type: 'info',
          disabled: !mayEdit,
          onPress: () => navigation.navigate('setting-center/warehouse-location-info/edit', { value }),
        },
        {
          text: $t({ defaultMessage: '删除' }),
          disabled: !mayInBase(DELETE_LOCATIONS),
          onPress: () => void askAndRemove(value),
        },
      ]}
      footer={
        <ConfirmFooter
          disabled={!mayEdit}
          onPress={() =>
            navigation.navigate('setting-center/warehouse-location-info/edit', { value: {}, newItem: true })
          }
        >
          {$t({ defaultMessage: '新建' })}
        </ConfirmFooter>
      }
    />
  );
}

// Aligns the text with the heading of its block.
const styles = StyleSheet.create({ keyword: { paddingLeft: 0 } });

export const StackScreen = defineScreen({
  name: 'setting-center/warehouse-location-info/list',
  component: Locations,
  options: { title: $t({ defaultMessage: '库位设置' }) },
});
