import { useState } from 'react';
import { Image, Pressable, StyleSheet, View } from 'react-native';
import { ImageViewer } from '#/components/media/ImageViewer';
import { Icon } from '#/components/text/Icon';
import { Text } from '#/components/text/Text';
import { useAppWindow } from '#/components/theme/appWindow';
import { font_color_grey, font_size } from '#/components/theme/themeTokens';
import { $t } from '#/services/text/intl';

interface Props {
  images: readonly { id: string | number; url: string }[];
}

/** The number of pictures in the strip. The arrow opens all of them. */
const SHOWN = 3;

/** The pictures of a document as a short strip. A press shows them over the whole screen. */
export function ImagesCards({ images }: Props) {
  const [open, setOpen] = useState<number>();
  const side = Math.floor((useAppWindow().width + 4) / 7);
  return (
    <View>
      <Text size="h3" color="#919191">
        {$t({ defaultMessage: '共{count}张' }, { count: images.length })}
      </Text>
      <View style={styles.strip}>
        {images.slice(0, SHOWN).map(({ id, url }, index) => (
          <Pressable
            key={id}
            role="button"
            aria-label={$t({ defaultMessage: '查看第{place}张图片' }, { place: index + 1 })}
            onPress={() => setOpen(index)}
            style={styles.place}
          >
            <Image source={{ uri: url }} style={{ width: side - 4, height: side - 4 }} />
          </Pressable>
        ))}
        {images.length > SHOWN && (
          <Pressable role="button" aria-label={$t({ defaultMessage: '更多图片' })} onPress={() => setOpen(SHOWN)}>
            <Icon name="arrow-right" size={font_size} color={font_color_grey} />
          </Pressable>
        )}
      </View>
      {open !== undefined && <ImageViewer images={images} index={open} onClose={() => setOpen(undefined)} />}
    </View>
  );
}

const styles = StyleSheet.create({
  strip: { flexDirection: 'row', alignItems: 'center' },
  place: { padding: 2 },
});
