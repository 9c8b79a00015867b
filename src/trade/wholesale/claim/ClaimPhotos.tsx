import { StyleSheet, View } from 'react-native';
import { useRequest } from '#/components/hooks/useRequest';
import { ListItem } from '#/components/list/ListItem';
import { Modal } from '#/components/overlay/Modal';
import { Icon } from '#/components/text/Icon';
import { isTablet } from '#/components/theme/appWindow';
import { scaleSize } from '#/components/theme/sizeScale';
import { light_color, whitespace_lg } from '#/components/theme/themeTokens';
import { acceptFiles } from '#/devices/pictures/acceptFiles';
import { Camera } from '#/devices/pictures/Camera';
import { ImagesGallery } from '#/devices/pictures/ImagesGallery';
import { newImage } from '#/devices/pictures/pictureList';
import type { PickedFile } from '#/devices/pictures/takeFiles';
import { type GalleryImage, removeImages, uploadImages } from '#/services/documents/images';
import { $t } from '#/services/text/intl';
import type { ClaimPhoto } from '#/trade/wholesale/claim/claimDraft';
import { CLAIM_PICTURES } from '#/trade/wholesale/claim/claimKind';

const MAX_PHOTOS = 10;

/** The application and the goods that photos belong to. */
interface Subject {
  /** Empty for an application without a number. */
  innerOrderFid?: string;
  branchNum: number;
  itemNum: number;
  itemName: string;
}

interface Props {
  photos: readonly ClaimPhoto[];
  subject: Subject;
  setPhotos: (update: (photos: ClaimPhoto[]) => ClaimPhoto[]) => void;
  /** Receives a photo that was deleted on the back office. */
  onRemoved: (photo: ClaimPhoto) => void;
  editable: boolean;
}

/** Uploads the files and returns them as stored photos. */
async function store(files: PickedFile[], { innerOrderFid, branchNum, itemNum, itemName }: Subject) {
  const taken = files.map(newImage);
  const ids = await uploadImages(
    {
      kind: CLAIM_PICTURES,
      refBill: innerOrderFid,
      widths: files.map(({ width }) => width),
      heights: files.map(({ height }) => height),
      posFile: taken.map(({ url: uri, local }) => ({ uri, name: local!.name, type: local!.mime })),
    },
    { branchNum, itemNum, itemMemo: itemName },
  );
  return taken.map(({ url }, i): ClaimPhoto => ({ id: ids[i], url, itemNum, deleted: false }));
}

/** Returns the photos that leaving the editor would lose. Removed ones are gone from the line already. */
export const addedPhotos = (photos: readonly ClaimPhoto[], before: readonly ClaimPhoto[] = []): ClaimPhoto[] =>
  photos.filter((photo) => !before.includes(photo));

/** The photos of a line. They are uploaded and deleted at once, even if the line isn't confirmed afterwards. */
export function ClaimPhotos({ photos, subject, setPhotos, onRemoved, editable }: Props) {
  const { run: add } = useRequest((files: PickedFile[]) => store(files, subject), {
    onSuccess: (added) => setPhotos((now) => [...now, ...added]),
  });
  const { run: remove } = useRequest(
    async (photo: GalleryImage) => {
      await removeImages(CLAIM_PICTURES, [photo.id!]);
      return photo;
    },
    {
      onSuccess(gone) {
        setPhotos((now) => now.filter(({ id }) => id !== gone.id));
        onRemoved(gone);
      },
    },
  );

  const accept = (files: PickedFile[]) => {
    const left = MAX_PHOTOS - photos.length;
    if (files.length > left) return Modal.error($t({ defaultMessage: '最多还可上传{left}张图片' }, { left }));
    if (acceptFiles(files)) void add(files);
  };

  return (
    <>
      {editable && (
        <Camera amount={photos.length} maxFiles={MAX_PHOTOS} onSelect={accept}>
          <ListItem
            title={$t({ defaultMessage: '上传图片' })}
            extra={photos.length || <Icon name="camera" size={isTablet() ? 36 : 24} color={light_color} />}
          />
        </Camera>
      )}
      {photos.length > 0 && (
        <View style={styles.photos}>
          <ImagesGallery
            images={photos}
            imageStyle={styles.photo}
            onRemove={editable ? (photo) => void remove(photo) : undefined}
          />
        </View>
      )}
    </>
  );
}

const styles = StyleSheet.create({
  photos: { paddingHorizontal: whitespace_lg, backgroundColor: '#fff' },
  photo: { width: scaleSize(200), height: scaleSize(200), padding: 2 },
});
