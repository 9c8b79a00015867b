import dayjs from 'dayjs';
import { Text } from '#/components/text/Text';
import type { ItemFlag } from '#/services/goods/goodsService';
import { $t } from '#/services/text/intl';

const day = (time: string | undefined): string => (time ? dayjs(time).format('YYYY-MM-DD') : '');

/** Shows the name of a template and its period. */
export const TemplateFacts = ({ itemFlagName, itemFlagStartTime, itemFlagEndTime }: ItemFlag) => (
  <>
    <Text size="h1" color="primary">
      {itemFlagName}
    </Text>
    <Text size="h4" color="grey">
      {$t({ defaultMessage: '开始日期：{date}' }, { date: day(itemFlagStartTime) })}
    </Text>
    <Text size="h4" color="grey">
      {$t({ defaultMessage: '结束日期：{date}' }, { date: day(itemFlagEndTime) })}
    </Text>
  </>
);
