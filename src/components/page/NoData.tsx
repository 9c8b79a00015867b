import { Image, StyleSheet, View } from 'react-native';
import { Text } from '#/components/text/Text';
import { scaleSize } from '#/components/theme/sizeScale';
import { $t } from '#/services/text/intl';
import noGoods from '#assets/img/no-goods.png';
import noBillData from '#assets/img/nobilldata.png';

interface Props {
  type?: 'goods' | (string & {});
  text?: string;
}

/** The empty state of a list or a search. */
export const NoData = ({ type, text }: Props) => (
  <View style={styles.column}>
    <Image source={type === 'goods' ? noGoods : noBillData} style={styles.picture} />
    <Text role="status" color="grey" style={styles.text}>
      {text || $t({ defaultMessage: '没有找到符合条件的结果~' })}
    </Text>
  </View>
);

const styles = StyleSheet.create({
  column: { alignItems: 'center', justifyContent: 'center' },
  picture: { width: scaleSize(260), height: scaleSize(260) },
  text: { textAlign: 'center' },
});
