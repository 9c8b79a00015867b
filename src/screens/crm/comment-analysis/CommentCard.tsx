import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { PressArea } from '#/components/button/PressArea';
import { useRequest } from '#/components/hooks/useRequest';
import { Card } from '#/components/page/Card';
import { asText } from '#/components/text/asText';
import { orNone } from '#/components/text/orNone';
import { Text } from '#/components/text/Text';
import { scaleSize } from '#/components/theme/sizeScale';
import { whitespace, whitespace_sm } from '#/components/theme/themeTokens';
import { CommentPictures } from '#/screens/crm/comment-analysis/CommentPictures';
import type { OrderComment } from '#/screens/crm/comment-analysis/commentService';
import { maskedPhone } from '#/screens/crm/comment-analysis/comments';
import { StarRating } from '#/screens/crm/comment-analysis/StarRating';
import { navigate } from '#/services/navigation/rootNavigation';
import { $t } from '#/services/text/intl';
import { datetimeutc } from '#/trade/report/serverTime';
import { posOrderRead } from '#/trade/till/bills/posOrderService';

/** Returns the till of a bill by its name. Without a name there is no recording. */
async function findTill({ order_ref_id, order_time }: OrderComment) {
  const bill = await posOrderRead({ order_no: order_ref_id, order_time });
  if (!bill?.order_machine || !bill.branch)
    throw new Error($t({ defaultMessage: '终端号或终端名称不存在，不支持查看视频' }));
  return { item: { date: order_time, branchNum: bill.branch.branch_num }, orderMachine: bill.order_machine };
}

/** Shows a member's comment on a bill, with the way to the recording of its checkout. */
export function CommentCard({ item }: { item: OrderComment }) {
  const { run: replay } = useRequest(() => findTill(item), {
    onSuccess: (till) => navigate('report/abnormal-report/video-preselect', till),
  });
  return (
    <Card>
      <Line label={$t({ defaultMessage: '评价时间' })} value={datetimeutc(item.comment_time)}>
        <PressArea role="button" onPress={() => void replay()}>
          <Text size="md" color="info">
            {$t({ defaultMessage: '视频回放' })}
          </Text>
        </PressArea>
      </Line>
      <Line label={$t({ defaultMessage: '结账时间' })} value={datetimeutc(item.order_time)} />
      <Line label={$t({ defaultMessage: '结账单号' })} value={item.order_ref_id} />
      <Line label={$t({ defaultMessage: '手机号' })} value={maskedPhone(item.customer_phone)} />
      <Line label={$t({ defaultMessage: '订单评分' })} value={<StarRating count={item.comment_grade ?? 0} />} />
      <Line label={$t({ defaultMessage: '订单评价' })} value={item.comment_content} />
      <Line
        label={$t({ defaultMessage: '订单晒图' })}
        value={item.comment_pic?.length ? <CommentPictures files={item.comment_pic} /> : undefined}
      />
    </Card>
  );
}

const Line = ({ label, value, children }: { label: string; value: ReactNode; children?: ReactNode }) => (
  <View style={styles.line}>
    <Text size="h3" color="grey" style={styles.label}>
      {label}
    </Text>
    {asText(orNone(value), { size: 'h3', color: 'dark', style: styles.value })}
    {children}
  </View>
);

const styles = StyleSheet.create({
  line: { flexDirection: 'row', gap: whitespace, paddingVertical: whitespace_sm },
  label: { width: scaleSize(140) },
  value: { flex: 1 },
});
