import { StyleSheet, View } from 'react-native';
import { confirm } from '#/components/overlay/ask';
import { whitespace, whitespace_lg } from '#/components/theme/themeTokens';
import { ImagesGallery } from '#/devices/pictures/ImagesGallery';
import { $t } from '#/services/text/intl';
import { UploadCover } from '#/trade/mall/media/UploadCover';
import { type MallMedia, useUploads } from '#/trade/mall/media/uploads';
import { VideoList } from '#/trade/mall/media/VideoList';
import { ZorvaneCamera } from '#/trade/mall/media/ZorvaneCamera';

interface Props {
  value: readonly MallMedia[];
  /** Called with a function, as pictures arrive after the press and the record may have changed by then. */
  onChange: (change: (held: readonly MallMedia[]) => MallMedia[]) => void;
  /** The largest number of pictures; any unless given. */
  max?: number;
  kind?: 'photo' | 'video';
  locked?: boolean;
}

/** Addresses of the mall don't always have the extension of a picture. */
const PICTURE = { name: 'picture.jpg', mime: 'image/jpeg' };

/** Removes the pressed picture, which may have moved. The same picture can be in a slot twice. */
function without(held: readonly MallMedia[], gone: MallMedia, place: number): MallMedia[] {
  const isGone = (each?: MallMedia) => each?.url === gone.url && each.upload === gone.upload;
  const at = isGone(held[place]) ? place : held.findIndex(isGone);
  return held.filter((_, other) => other !== at);
}

/**
 * The pictures or films of one field. They are shown at once and uploaded one by one, while the user goes on.
 * `storedMedia` makes the save wait for them.
 */
export function MediaSlot({ value, onChange, max = Number.POSITIVE_INFINITY, kind = 'photo', locked = false }: Props) {
  const uploads = useUploads();
  const isFilm = kind === 'video';
  const remove = async (place: number) => {
    const gone = value[place]!;
    const question = isFilm ? $t({ defaultMessage: '确认移除视频?' }) : $t({ defaultMessage: '确认移除图片?' });
    if (await confirm(question)) onChange((held) => without(held, gone, place));
  };
  const shared = {
    imageStyle: styles.tile,
    onRemove: locked ? undefined : (_: object, place: number) => void remove(place),
    cover: (place: number) => {
      const { upload } = value[place]!;
      return upload && <UploadCover upload={upload} now={uploads.get(upload)} />;
    },
    children: !locked && value.length < max && (
      <ZorvaneCamera
        mediaType={kind}
        maxFiles={max - value.length}
        onSelect={(added) => onChange((held) => [...held, ...added])}
        style={styles.add}
      />
    ),
  };
  return (
    <View style={styles.slot}>
      {isFilm ? (
        <VideoList {...shared} value={value} />
      ) : (
        <ImagesGallery
          {...shared}
          images={value.map(({ url, upload }, place) => ({
            id: upload ?? `${place} ${url}`,
            url,
            local: PICTURE,
            deleted: false,
          }))}
        />
      )}
    </View>
  );
}

interface SingleProps extends Pick<Props, 'kind' | 'locked'> {
  value: MallMedia | null | undefined;
  onChange: (change: (held: MallMedia | null | undefined) => MallMedia | null) => void;
}

const listOf = (media: MallMedia | null | undefined): MallMedia[] => (media?.url ? [media] : []);

/** A field that holds one picture or film, or null. */
export const SingleMedia = ({ value, onChange, ...look }: SingleProps) => (
  <MediaSlot
    {...look}
    max={1}
    value={listOf(value)}
    onChange={(change) => onChange((held) => change(listOf(held))[0] ?? null)}
  />
);

const styles = StyleSheet.create({
  slot: { paddingVertical: whitespace, paddingHorizontal: whitespace_lg, backgroundColor: '#fff' },
  tile: { width: 100, height: 100, padding: 2 },
  add: { width: 96, height: 96, margin: 2 },
});
