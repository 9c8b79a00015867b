import { Text } from '#/components/text/Text';
import { $t } from '#/services/text/intl';

/** Stands in the footer of documents without money: `<ActionFooter left={<LineCount count={…} />} …/>`. */
export const LineCount = ({ count }: { count: number }) => (
  <Text size="h3" color="dark">
    {$t({ defaultMessage: '品项：' })}
    <Text size="h3" color="primary">
      {count}
    </Text>
  </Text>
);
