import { StyleSheet, View } from 'react-native';
import { Modal } from '#/components/overlay/Modal';
import { Icon } from '#/components/text/Icon';
import { Text } from '#/components/text/Text';
import { scaleSize } from '#/components/theme/sizeScale';
import { font_size_h2, light_color, whitespace_xs } from '#/components/theme/themeTokens';
import { $t } from '#/services/text/intl';

const explain = () =>
  Modal.alert(
    $t({ defaultMessage: '提示' }),
    $t({
      defaultMessage:
        '同比=（本期数值-同期数值）/同期数值*100%\n1、日同比：标准同比，本期数据和去年同日对比\n2、日同比：上周同期比，本周三数据和上周三同期数值对比\n3、周同比：本周数据和去年同周数据（非整周按天数截取）对比\n4、月同比：本月数据和去年同月数据（非整月按天数截取）对比\n5、自定义时间：本周期数据和去年同周期数据做对比',
    }),
    [{ text: $t({ defaultMessage: '确定' }) }],
    'warning',
    { autoScrollHeight: scaleSize(400) },
  );

/** The title of the setting for the compared day, with an explanation. @public */
export const DailyYoYTitle = () => (
  <View style={styles.row}>
    <Text size="h3" color="dark">
      {$t({ defaultMessage: '日同比设置' })}
    </Text>
    <Icon
      name="tip"
      size={font_size_h2}
      color={light_color}
      aria-label={$t({ defaultMessage: '同比说明' })}
      onPress={explain}
    />
  </View>
);

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', justifyContent: 'center', gap: whitespace_xs },
});
