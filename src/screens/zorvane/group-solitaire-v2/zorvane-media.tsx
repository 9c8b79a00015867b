import { useEffect, useRef, useState } from 'react';
import { Image, StyleSheet, View } from 'react-native';
import { Touchable } from '#/components/button/Touchable';
import type { ListViewRef } from '#/components/list/ListView';
import { Search } from '#/components/list/Search';
import { Icon } from '#/components/text/Icon';
import { Text } from '#/components/text/Text';
import { useAppWindow } from '#/components/theme/appWindow';
import { background_color, light_color, whitespace } from '#/components/theme/themeTokens';
import { closeScreen } from '#/services/navigation/closeScreen';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { galleryOfMall, libraryOfCompany, type MaterialEntry } from '#/trade/mall/media/materials';
import type { MallMedia } from '#/trade/mall/media/uploads';

export interface Params {
  /** "internal" for the mall's online gallery; the company's material library unless given. */
  type?: 'internal';
  /** Receives a list with one picture. */
  onChange: (chosen: MallMedia[]) => void;
}

const PER_ROW = 4;

/** Shows the stored pictures in their folders. A tap chooses one. */
function ZorvaneMedia({ navigation, route }: ScreenProps<Params>) {
  const { type, onChange } = route.params;
  const [find] = useState(type === 'internal' ? galleryOfMall : libraryOfCompany);
  const [folder, setFolder] = useState<number>();
  const list = useRef<ListViewRef<MaterialEntry>>(null);
  useEffect(() => void list.current?.fetch(), [folder]);
  const side = (useAppWindow().width - (PER_ROW + 1) * whitespace) / PER_ROW;

  const press = ({ id, url }: MaterialEntry) => {
    if (!url) return setFolder(id);
    closeScreen(navigation, route);
    onChange([{ id, url }]);
  };

  return (
    <Search<MaterialEntry>
      listRef={list}
      delay={300}
      placeholder={$t({ defaultMessage: '输入图片名称查询' })}
      numColumns={PER_ROW}
      // Some entries of a page are left out here, so only an empty page is the last.
      limit={1}
      renews={false}
      fetch={({ page, keywords }) => find({ page, keywords, folder })}
      keyExtractor={({ id, url, isBack }) => `${isBack ? 'back' : url ? 'picture' : 'folder'} ${id}`}
      renderItem={({ item }) => (
        <Touchable aria-label={item.name} onPress={() => press(item)} style={[styles.cell, { width: side }]}>
          <View style={[styles.picture, { height: side }]}>
            {item.url ? (
              <Image source={{ uri: item.url }} resizeMode="contain" style={styles.whole} />
            ) : (
              <Icon name={item.isBack ? 'back' : 'archive'} size={side / 2} color={light_color} />
            )}
          </View>
          <Text size="h4" color="dark" numberOfLines={1} style={styles.name}>
            {item.name}
          </Text>
        </Touchable>
      )}
    />
  );
}

const styles = StyleSheet.create({
  cell: { marginLeft: whitespace, marginBottom: whitespace },
  picture: { alignItems: 'center', justifyContent: 'center', backgroundColor: background_color },
  whole: { width: '100%', height: '100%' },
  name: { textAlign: 'center' },
});

export const StackScreen = defineScreen<Params>({
  name: 'zorvane/group-solitaire-v2/zorvane-media',
  component: ZorvaneMedia,
  options: { title: $t({ defaultMessage: '选择图片' }) },
});
