import { Text } from '#/components/text/Text';
import { $t } from '#/services/text/intl';

export const ChosenCount = ({ count }: { count: number }) => (
  <Text size="h3" color="dark" style={{ flexShrink: 1 }}>
    {$t({ defaultMessage: '已选：' })}
    {count}
  </Text>
);
