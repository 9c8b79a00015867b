import { useState } from 'react';
import { Image, Pressable, StyleSheet, View } from 'react-native';
import { useLoad } from '#/components/hooks/useLoad';
import { useSelection } from '#/components/hooks/useSelection';
import { Check } from '#/components/input/Check';
import { CheckAll } from '#/components/input/CheckAll';
import { SwitchBtn } from '#/components/input/SwitchBtn';
import { ListItem } from '#/components/list/ListItem';
import { VirtualList } from '#/components/list/VirtualList';
import { ImageViewer } from '#/components/media/ImageViewer';
import { Toast } from '#/components/overlay/Toast';
import { Card } from '#/components/page/Card';
import { Footer } from '#/components/page/Footer';
import { Loaded } from '#/components/page/Loaded';
import { NoData } from '#/components/page/NoData';
import { Page } from '#/components/page/Page';
import { Text } from '#/components/text/Text';
import { useAppWindow } from '#/components/theme/appWindow';
import { whitespace, whitespace_xs } from '#/components/theme/themeTokens';
import { useSteps } from '#/documents/steps';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { startOf } from '#/services/text/startOf';
import { type CapturedImage, isLarge, keepingImages, measureImages } from '#/trade/mall/capture/keepImages';
import { InputModal } from '#/trade/mall/InputModal';

export interface Params {
  images: string[];
  /** The suggested name of the folder. */
  title: string;
}

const PER_ROW = 4;
const LONGEST_NAME = 32;
const keyOf = ({ url }: CapturedImage) => url;

/** Chooses images of a page, and stores them in the material library. */
function CapturedImages({ route }: ScreenProps<Params>) {
  const { images, title } = route.params;
  const found = useLoad(() => measureImages(images), [images]);
  const [isFiltered, setFiltered] = useState(false);
  const [opened, setOpened] = useState<number>();
  const chosen = useSelection<CapturedImage>([], keyOf);
  const shown = (found.data ?? []).filter((image) => !isFiltered || isLarge(image));
  const side = (useAppWindow().width - (PER_ROW + 1) * whitespace) / PER_ROW;
  const take = useSteps(() => {});
  const keep = keepingImages(() => Toast.success($t({ defaultMessage: '操作成功' })));
  const hasAll = chosen.items.length > 0 && chosen.items.length === found.data?.length;

  return (
    <Page>
      <Loaded from={found}>
        {() => (
          <>
            <ListItem
              title={
                <CheckAll checked={hasAll} onPress={() => chosen.choose(hasAll ? [] : shown)}>
                  {$t({ defaultMessage: '全选图片' })}
                </CheckAll>
              }
              extra={
                <View style={styles.filter}>
                  <Text size="h3" color="dark">
                    {$t({ defaultMessage: '过滤小图' })}
                  </Text>
                  <SwitchBtn
                    aria-label={$t({ defaultMessage: '过滤小图' })}
                    value={isFiltered}
                    onValueChange={setFiltered}
                  />
                </View>
              }
            />
            <VirtualList
              data={shown}
              extraData={chosen.items}
              numColumns={PER_ROW}
              keyExtractor={keyOf}
              contentContainerStyle={styles.grid}
              ListEmptyComponent={<NoData />}
              renderItem={({ item, index }) => (
                <View style={[styles.tile, { width: side, height: side }]}>
                  <Pressable
                    role="button"
                    aria-label={$t({ defaultMessage: '查看第{place}张' }, { place: index + 1 })}
                    onPress={() => setOpened(index)}
                    style={styles.picture}
                  >
                    <Image source={{ uri: item.url }} resizeMode="contain" style={styles.picture} />
                  </Pressable>
                  <View style={styles.mark}>
                    <Check checked={chosen.has(item)} onChange={() => chosen.press(item)} />
                  </View>
                </View>
              )}
            />
          </>
        )}
      </Loaded>
      <Footer>
        <Card>
          <InputModal
            noSize
            buttonType="primary"
            buttonText={keep.text}
            modalTitle={$t({ defaultMessage: '保存位置' })}
            note={$t({ defaultMessage: '保存到素材库-网页抓图文件夹' })}
            value={startOf(title, LONGEST_NAME)}
            maxLength={LONGEST_NAME}
            selectsText
            editable={chosen.items.length > 0}
            onChangeText={(name) => void take(keep, { name, images: chosen.items })}
          />
        </Card>
      </Footer>
      {opened !== undefined && <ImageViewer images={shown} index={opened} onClose={() => setOpened(undefined)} />}
    </Page>
  );
}

const styles = StyleSheet.create({
  filter: { flexDirection: 'row', alignItems: 'center', gap: whitespace },
  grid: { padding: whitespace / 2 },
  tile: { margin: whitespace / 2, backgroundColor: '#fff' },
  picture: { width: '100%', height: '100%' },
  mark: { position: 'absolute', top: whitespace_xs, right: whitespace_xs },
});

export const StackScreen = defineScreen<Params>({
  name: 'zorvane/zorvane-capture-image/image',
  component: CapturedImages,
  options: { title: $t({ defaultMessage: '选择素材' }) },
});
