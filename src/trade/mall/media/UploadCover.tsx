import { Pressable, StyleSheet, View } from 'react-native';
import { Text } from '#/components/text/Text';
import { $t } from '#/services/text/intl';
import { type Upload, uploadAgain } from '#/trade/mall/media/uploads';

interface Props {
  /** The name of the upload, as `uploads.ts` gives it. */
  upload: string;
  now?: Upload;
}

/** Lies over a picture and shows the progress of its upload. A press repeats a failed upload. */
export function UploadCover({ upload, now }: Props) {
  if (!now || now.state === 'stored') return null;
  if (now.state === 'sending') {
    const percent = Math.round(now.share * 100);
    return (
      <View role="status" style={styles.cover}>
        <Text color="#fff">
          {percent > 0 ? $t({ defaultMessage: '上传中{percent}%' }, { percent }) : $t({ defaultMessage: '上传中' })}
        </Text>
      </View>
    );
  }
  return (
    <Pressable role="button" onPress={() => uploadAgain(upload)} style={styles.cover}>
      <Text color="#fff" style={styles.text}>
        {$t({ defaultMessage: '上传失败，点击重试' })}
      </Text>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  cover: {
    position: 'absolute',
    // The rim of a tile.
    inset: 2,
    alignItems: 'center',
    justifyContent: 'center',
    padding: 8,
    backgroundColor: 'rgba(0, 0, 0, 0.5)',
  },
  text: { textAlign: 'center' },
});
