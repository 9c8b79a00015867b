import { StyleSheet, View } from 'react-native';
import { Card } from '#/components/page/Card';
import { orNone } from '#/components/text/orNone';
import { Tag } from '#/components/text/Tag';
import { Text } from '#/components/text/Text';
import { whitespace, whitespace_xs } from '#/components/theme/themeTokens';
import { $t } from '#/services/text/intl';
import { itemTypes } from '#/services/text/sharedEnums';

interface Props {
  name?: string;
  /** The short code of the name. */
  pinyin?: string;
  /** The number of the goods type. */
  type?: number;
  code?: string;
  barcode?: string;
  /** The applicant's branch and the time of the application. */
  branchName?: string;
  time?: string;
  /** The reason for a rejection. */
  memo?: string;
  onPress: () => void;
}

/** An application for new goods in the list. */
export function ApplicationCard({ name, pinyin, type = 0, code, barcode, branchName, time, memo, onPress }: Props) {
  const typeName = itemTypes()[type];
  return (
    <Card onPress={onPress}>
      <View style={styles.lines}>
        <View style={styles.head}>
          <View style={styles.names}>
            <Text size="h3" color="dark" fontWeight="bold">
              {name}
            </Text>
            {pinyin ? (
              <Tag type="primary" style={styles.pinyin}>
                {pinyin}
              </Tag>
            ) : null}
          </View>
          {typeName ? <Tag type="primary">{typeName}</Tag> : null}
        </View>
        <Text size="h4" color="grey">
          {$t({ defaultMessage: '商品代码：' })}
          {orNone(code)}
        </Text>
        <Text size="h4" color="grey">
          {$t({ defaultMessage: '商品条码：' })}
          {orNone(barcode)}
        </Text>
        <View style={styles.foot}>
          <Text size="h4" color="primary">
            {branchName}
          </Text>
          <Text size="h4" color="light">
            {time}
          </Text>
        </View>
        {memo ? (
          <Text size="h4" color="error">
            {$t({ defaultMessage: '未通过备注：' })}
            {memo}
          </Text>
        ) : null}
      </View>
    </Card>
  );
}

const styles = StyleSheet.create({
  lines: { gap: whitespace_xs },
  head: { flexDirection: 'row', alignItems: 'center', gap: whitespace },
  // A long name moves its short code to the next line.
  names: {
    flex: 1,
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    columnGap: whitespace,
    rowGap: whitespace_xs,
  },
  pinyin: { maxWidth: '100%' },
  foot: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'space-between', gap: whitespace },
});
