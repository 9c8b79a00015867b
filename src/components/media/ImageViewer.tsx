import { useRef, useState } from 'react';
import { Image, type ImageSourcePropType, type ScrollView, StyleSheet, View } from 'react-native';
import { useZoom } from '#/components/media/useZoom';
import { Layer } from '#/components/overlay/Layer';
import { Overlay } from '#/components/overlay/overlayHost';
import { Pager } from '#/components/page/Pager';
import { usePulled } from '#/components/page/usePulled';
import { Text } from '#/components/text/Text';
import { useAppWindow } from '#/components/theme/appWindow';
import { $t } from '#/services/text/intl';

interface Picture {
  url: string;
  /** Shown in place of the picture at `url`. */
  source?: ImageSourcePropType;
}

interface Props {
  images: readonly Picture[];
  /** The picture shown first. */
  index?: number;
  onClose: () => void;
}

/** Pictures over the whole screen, to swipe through and to enlarge. A tap closes them. */
export function ImageViewer({ onClose, ...rest }: Props) {
  const close = () => {
    onClose();
    return true;
  };
  return (
    <Overlay>
      <Layer open onBack={close} role="dialog" aria-label={$t({ defaultMessage: '查看图片' })} style={styles.screen}>
        <Pictures {...rest} onClose={onClose} />
      </Layer>
    </Overlay>
  );
}

function Pictures({ images, index = 0, onClose }: Props) {
  const { width, height } = useAppWindow();
  const [shown, setShown] = useState(index);
  const [isZooming, setZooming] = useState(false);
  const pager = useRef<ScrollView>(null);
  usePulled(pager, true, !isZooming);
  return (
    <>
      <Pager
        ref={pager}
        width={width}
        page={shown}
        scrollEnabled={!isZooming}
        scrollEventThrottle={80}
        onScroll={({ nativeEvent }) => setShown(Math.round(nativeEvent.contentOffset.x / width))}
      >
        {images.map(({ url, source = { uri: url } }, place) => (
          <ZoomedPicture
            key={place}
            source={source}
            name={$t({ defaultMessage: '第{place}张图片，点击关闭' }, { place: place + 1 })}
            size={{ width, height }}
            onTap={onClose}
            onZoom={setZooming}
          />
        ))}
      </Pager>
      {images.length > 1 && (
        <View style={styles.count}>
          <Text size="h3" color="#fff">
            {shown + 1}/{images.length}
          </Text>
        </View>
      )}
    </>
  );
}

interface PictureProps {
  source: ImageSourcePropType;
  name: string;
  size: { width: number; height: number };
  onTap: () => void;
  onZoom: (zooming: boolean) => void;
}

function ZoomedPicture({ source, name, size, onTap, onZoom }: PictureProps) {
  const { touches, transform, isLarge } = useZoom({ onTap, onZoom });
  return (
    <View
      {...touches}
      role="button"
      aria-label={name}
      // Browsers handle sideways scrolling to the next picture. All other gestures are handled here.
      style={[styles.picture, size, { touchAction: isLarge ? 'none' : 'pan-x' } as object]}
    >
      <Image source={source} resizeMode="contain" style={[size, { transform }]} />
    </View>
  );
}

const styles = StyleSheet.create({
  screen: { backgroundColor: '#000' },
  picture: { overflow: 'hidden', cursor: 'pointer' },
  count: { position: 'absolute', top: 50, alignSelf: 'center', pointerEvents: 'none' },
});
