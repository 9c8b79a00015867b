import { useState } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { ImageViewer } from '#/components/media/ImageViewer';
import { whitespace, whitespace_lg } from '#/components/theme/themeTokens';
import { HtmlView } from '#/components/web/HtmlView';
import type { HtmlViewProps } from '#/components/web/HtmlView.native';
import { readTap, richTextPage, type TappedPicture } from '#/components/web/richTextPage';

interface Props extends Omit<HtmlViewProps, 'onMessage'> {
  /** A fragment written on the back office. Its scripts never run. */
  html: string;
  /** A tapped picture opens all pictures of the text in a viewer. */
  showImage?: boolean;
  style?: StyleProp<ViewStyle>;
}

export function RichTextView({ html, showImage = false, style, ...rest }: Props) {
  const [{ index, images }, setTapped] = useState<TappedPicture>({ index: 0, images: [] });
  const [visible, setVisible] = useState(false);
  const open = (message: string) => {
    setTapped(readTap(message));
    setVisible(true);
  };
  return (
    <View style={[styles.container, style]}>
      <HtmlView
        {...rest}
        html={richTextPage(html, { reportsTaps: showImage })}
        onMessage={showImage ? open : undefined}
      />
      {visible && images.length > 0 && <ImageViewer images={images} index={index} onClose={() => setVisible(false)} />}
    </View>
  );
}

const styles = StyleSheet.create({
  container: { flex: 1, paddingVertical: whitespace, paddingHorizontal: whitespace_lg },
});
