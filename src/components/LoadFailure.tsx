import { Card } from '#/components/Card';
import { Text } from '#/components/Text';

/** Why nothing is shown. */
export const LoadFailure = ({ message }: { message: string }) => (
  <Card>
    <Text role="alert" size="sm" color="grey">
      {message}
    </Text>
  </Card>
);
