import { useState } from 'react';
import { Image, StyleSheet } from 'react-native';
import { ButtonGroup } from '#/components/button/ButtonGroup';
import { HeaderOperators } from '#/components/header/HeaderOperators';
import { useRequest } from '#/components/hooks/useRequest';
import { ListItem } from '#/components/list/ListItem';
import { savePicture } from '#/components/media/savePicture';
import { Popup } from '#/components/overlay/Popup';
import { scaleSize } from '#/components/theme/sizeScale';
import type { ManagementTemplate } from '#/services/commonService/goods';
import type { GoodsInfoItem } from '#/services/goods/goodsInfo';
import { getPosItemParam } from '#/services/goods/goodsInfoService';
import type { ScreenNavigation } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';

interface Props {
  navigation: ScreenNavigation;
  goods: GoodsInfoItem;
  templates?: ManagementTemplate[];
}

/** New goods that are like these, with no number, code or barcode of their own yet. */
const copyOf = (goods: GoodsInfoItem, manageTemplates: ManagementTemplate[] = []) => ({
  ...goods,
  itemBarcode: undefined,
  itemBars: [],
  itemCode: '',
  itemNum: 0,
  manageTemplates,
});

/** The menu of a goods' detail. The editor takes the place of the detail, which would show the old record. */
export function GoodsActions({ navigation, goods, templates }: Props) {
  const [isChoosing, setChoosing] = useState(false);
  const pictures = goods.posImageDTOS ?? [];
  const [first, second] = pictures;

  const { run: edit } = useRequest(
    async (item: ReturnType<typeof copyOf> | GoodsInfoItem) => ({ item, itemExtends: await getPosItemParam() }),
    { onSuccess: (begun) => navigation.replace('vio/goods-info/edit', begun) },
  );
  const download = () => (second ? setChoosing(true) : first && void savePicture(first.posImageUrl));

  return (
    <>
      <HeaderOperators
        collapsed
        actions={[
          { title: $t({ defaultMessage: '编辑' }), onPress: () => void edit(goods) },
          { title: $t({ defaultMessage: '复制' }), onPress: () => void edit(copyOf(goods, templates)) },
          ...(first ? [{ title: $t({ defaultMessage: '图片下载' }), onPress: download }] : []),
        ]}
      />
      <Popup
        title={$t({ defaultMessage: '点击图片下载保存' })}
        visible={isChoosing}
        onClose={() => setChoosing(false)}
        footer={
          <ButtonGroup
            actions={[{ text: $t({ defaultMessage: '取消' }), type: 'primary', onPress: () => setChoosing(false) }]}
          />
        }
      >
        {pictures.map(({ posImageId, posImageUrl }, index) => (
          <ListItem key={posImageId} onPress={() => void savePicture(posImageUrl)}>
            <Image
              aria-label={$t({ defaultMessage: '图片{number}' }, { number: index + 1 })}
              source={{ uri: posImageUrl }}
              resizeMode="contain"
              style={styles.picture}
            />
          </ListItem>
        ))}
      </Popup>
    </>
  );
}

const styles = StyleSheet.create({ picture: { width: scaleSize(160), height: scaleSize(160) } });
