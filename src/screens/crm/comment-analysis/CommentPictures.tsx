import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { PressArea } from '#/components/button/PressArea';
import { GoodsAvatar } from '#/components/goods/GoodsAvatar';
import { ImageViewer } from '#/components/media/ImageViewer';
import { whitespace } from '#/components/theme/themeTokens';
import { offerDownload } from '#/devices/pictures/offerDownload';
import { isPicture } from '#/screens/crm/comment-analysis/comments';
import { $t } from '#/services/text/intl';

/** Shows the files of a comment. A press enlarges a picture, and downloads any other file. */
export function CommentPictures({ files }: { files: readonly string[] }) {
  const [shown, show] = useState<number>();
  return (
    <View style={styles.files}>
      {files.map((file, index) => (
        <PressArea
          key={index}
          role="button"
          aria-label={$t({ defaultMessage: '晒图{place}' }, { place: index + 1 })}
          onPress={() => (isPicture(file) ? show(index) : void offerDownload({ url: file }).catch(console.warn))}
        >
          <GoodsAvatar url={file} size="lg" compress />
        </PressArea>
      ))}
      {shown !== undefined && (
        <ImageViewer images={files.map((url) => ({ url }))} index={shown} onClose={() => show(undefined)} />
      )}
    </View>
  );
}

const styles = StyleSheet.create({ files: { flex: 1, flexDirection: 'row', flexWrap: 'wrap', gap: whitespace } });
