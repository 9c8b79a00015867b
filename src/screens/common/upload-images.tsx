import { ScrollView } from 'react-native';
import { ConfirmFooter } from '#/components/button/ConfirmFooter';
import { useWorkingCopy } from '#/components/form/useWorkingCopy';
import { Header } from '#/components/header/Header';
import { HeaderBack } from '#/components/header/HeaderBack';
import { confirm } from '#/components/overlay/ask';
import { Page } from '#/components/page/Page';
import { useAppWindow } from '#/components/theme/appWindow';
import { acceptFiles } from '#/devices/pictures/acceptFiles';
import { Camera } from '#/devices/pictures/Camera';
import { ImagesGallery } from '#/devices/pictures/ImagesGallery';
import { addFiles, removeImage, shownImages } from '#/devices/pictures/pictureList';
import type { PickedFile } from '#/devices/pictures/takeFiles';
import type { GalleryImage } from '#/services/documents/images';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';

export interface Params {
  images: GalleryImage[];
  /** Receives all pictures, also those marked for removal. */
  onChange?: (images: GalleryImage[]) => void;
  editable?: boolean;
  maxFiles?: number;
  enableVideo?: boolean;
}

const PER_ROW = 3;
const GAP = 2;

/** Shows and changes the pictures of a document. The document gets the changes when they are confirmed. */
function Images({ navigation, route }: ScreenProps<Params>) {
  const { onChange, editable = true, maxFiles = 5, enableVideo = false } = route.params;
  const [images, setImages, submit] = useWorkingCopy(navigation, { value: route.params.images, onChange });
  const shown = shownImages(images);
  const side = Math.floor((useAppWindow().width + 2 * GAP) / PER_ROW);

  const add = (files: PickedFile[]) => {
    if (acceptFiles(files)) setImages((current) => addFiles(current, files, maxFiles));
  };
  const remove = async (image: GalleryImage) => {
    const isSure = await confirm($t({ defaultMessage: '是否移除图片？' }), { title: $t({ defaultMessage: '注意' }) });
    if (isSure) setImages((current) => removeImage(current, image));
  };

  return (
    <Page>
      <Header
        title={$t({ defaultMessage: '图片' })}
        left={<HeaderBack />}
        right={
          editable && <Camera enableVideo={enableVideo} maxFiles={maxFiles} amount={shown.length} onSelect={add} />
        }
      />
      <ScrollView>
        <ImagesGallery
          images={shown}
          imageStyle={{ width: side, height: side, padding: GAP }}
          onRemove={editable ? remove : undefined}
        />
      </ScrollView>
      {editable && <ConfirmFooter onPress={submit} />}
    </Page>
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'common/upload-images',
  component: Images,
  options: { headerShown: false },
});
