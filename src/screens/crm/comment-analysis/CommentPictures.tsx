import { useState } from 'react';
import { Linking, StyleSheet, View } from 'react-native';
import { PressArea } from '#/components/button/PressArea';
import { GoodsAvatar } from '#/components/goods/GoodsAvatar';
import { ImageViewer } from '#/components/media/ImageViewer';
import { confirm } from '#/components/overlay/ask';
import { Modal } from '#/components/overlay/Modal';
import { whitespace } from '#/components/theme/themeTokens';
import { fileName } from '#/devices/pictures/fileKinds';
import { isPicture } from '#/screens/crm/comment-analysis/comments';
import { webAddress } from '#/services/platform/webAddress';
import { $t } from '#/services/text/intl';

/** Opens a file of a member. The address is untrusted, so only web pages are passed to the browser. */
async function download(file: string): Promise<void> {
  const address = webAddress(file);
  if (!address) return Modal.error($t({ defaultMessage: '文件地址不正确，无法打开' }));
  const question = $t(
    { defaultMessage: '{name}需下载至浏览器下载列表才能预览，部分设备浏览器不支持，是否下载查看' },
    { name: fileName({ url: file }) },
  );
  if (await confirm(question)) await Linking.openURL(address.href).catch((error) => console.warn(error));
}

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
          onPress={() => (isPicture(file) ? show(index) : void download(file))}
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
