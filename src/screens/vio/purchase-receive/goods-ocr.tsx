import { useState } from 'react';
import { ScrollView, StyleSheet } from 'react-native';
import { ConfirmFooter } from '#/components/button/ConfirmFooter';
import { Header } from '#/components/header/Header';
import { HeaderBack } from '#/components/header/HeaderBack';
import { useRequest } from '#/components/hooks/useRequest';
import { confirm } from '#/components/overlay/ask';
import { Modal } from '#/components/overlay/Modal';
import { Page } from '#/components/page/Page';
import { Text } from '#/components/text/Text';
import { useAppWindow } from '#/components/theme/appWindow';
import { whitespace } from '#/components/theme/themeTokens';
import { acceptFiles } from '#/devices/pictures/acceptFiles';
import { Camera } from '#/devices/pictures/Camera';
import { ImagesGallery } from '#/devices/pictures/ImagesGallery';
import { addFiles, removeImage } from '#/devices/pictures/pictureList';
import type { PickedFile } from '#/devices/pictures/takeFiles';
import type { GalleryImage } from '#/services/documents/images';
import { navigate } from '#/services/navigation/rootNavigation';
import { defineScreen } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { ocrTableInfo } from '#/trade/purchase/receipt/ocrTable';
import { type RecognisedRow, rowsOfPhotos } from '#/trade/purchase/receipt/photoLines';
import { uploadOrcImages } from '#/trade/purchase/receipt/receiveService';

const MOST = 10;
const PER_ROW = 3;
const GAP = 2;

/** Returns the rows of one photo, from its first table only. */
async function recognise({ url, local }: GalleryImage): Promise<RecognisedRow[]> {
  if (!local) return [];
  const posFile = { uri: url, name: local.name, type: local.mime };
  const [picture] = await uploadOrcImages({ posFile }, { outputTable: 'true' });
  return (picture && ocrTableInfo(picture)) ?? [];
}

async function recogniseAll(images: GalleryImage[]): Promise<RecognisedRow[]> {
  const rows = rowsOfPhotos(await Promise.all(images.map(recognise)));
  if (!rows.length) throw new Error($t({ defaultMessage: '无匹配商品' }));
  return rows;
}

/** Takes photos of a delivery note to read the goods from them. */
function NotePhotos() {
  const [images, setImages] = useState<GalleryImage[]>([]);
  const side = Math.floor((useAppWindow().width + 2 * GAP) / PER_ROW);
  const { run } = useRequest(recogniseAll, {
    onSuccess: (goodsList) => navigate('vio/purchase-receive/ocr-edit', { goodsList }),
  });

  const add = (files: PickedFile[]) => {
    if (acceptFiles(files)) setImages((current) => addFiles(current, files, MOST));
  };
  const remove = async (image: GalleryImage) => {
    const isSure = await confirm($t({ defaultMessage: '是否移除图片？' }), { title: $t({ defaultMessage: '注意' }) });
    if (isSure) setImages((current) => removeImage(current, image));
  };
  const submit = () => {
    if (images.length) void run(images);
    else Modal.error($t({ defaultMessage: '图片未上传' }));
  };
  return (
    <Page>
      <Header
        title={$t({ defaultMessage: '图片' })}
        left={<HeaderBack />}
        right={<Camera maxFiles={MOST} amount={images.length} onSelect={add} />}
      />
      <ScrollView>
        <ImagesGallery
          images={images}
          imageStyle={{ width: side, height: side, padding: GAP }}
          onRemove={(image) => void remove(image)}
        />
        <Text size="h4" color="grey" style={styles.hint}>
          {$t({ defaultMessage: '请用完整图片进行上传识别' })}
        </Text>
      </ScrollView>
      <ConfirmFooter onPress={submit} />
    </Page>
  );
}

const styles = StyleSheet.create({ hint: { padding: whitespace } });

export const StackScreen = defineScreen({
  name: 'vio/purchase-receive/goods-ocr',
  component: NotePhotos,
  options: { headerShown: false },
});
