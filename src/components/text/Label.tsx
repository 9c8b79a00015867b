import { Image, type ImageSourcePropType, StyleSheet, View } from 'react-native';
import { Text, type TextProps } from '#/components/text/Text';
import { scaleSize } from '#/components/theme/sizeScale';
import danger from '#assets/img/label-danger.png';
import disabled from '#assets/img/label-disabled.png';
import error from '#assets/img/label-error.png';
import process from '#assets/img/label-process.png';
import success from '#assets/img/label-success.png';
import warning from '#assets/img/label-warning.png';

const pictures = { warning, error, success, process, danger, disabled };

interface Props extends TextProps {
  type: keyof typeof pictures;
}

/** A status tag. It is shifted to the right, so that it ends at the edge of a card with padding. */
export function Label({ type, ...text }: Props) {
  const picture: ImageSourcePropType | undefined = pictures[type];
  return (
    <View style={styles.tag}>
      {picture && <Image source={picture} resizeMode="stretch" style={styles.picture} />}
      <Text numberOfLines={1} {...text} size="h4" color="#fff" />
    </View>
  );
}

const styles = StyleSheet.create({
  tag: {
    left: scaleSize(30),
    minWidth: scaleSize(144),
    height: scaleSize(50),
    justifyContent: 'center',
    paddingLeft: scaleSize(24),
    paddingRight: scaleSize(16),
  },
  picture: { position: 'absolute', top: 0, left: 0, width: '100%', height: scaleSize(50) },
});
