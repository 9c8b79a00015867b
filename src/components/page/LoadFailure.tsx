import { StyleSheet } from 'react-native';
import { Card } from '#/components/page/Card';
import { Text } from '#/components/text/Text';

/** Why nothing is shown. */
export const LoadFailure = ({ message }: { message: string }) => (
  <Card>
    <Text role="alert" size="sm" color="grey" style={styles.message}>
      {message}
    </Text>
  </Card>
);

const styles = StyleSheet.create({ message: { textAlign: 'center' } });
