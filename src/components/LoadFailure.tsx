import { StyleSheet } from 'react-native';
import { Card } from '#/components/Card';
import { Text } from '#/components/Text';

/** Why nothing is shown. */
export const LoadFailure = ({ message }: { message: string }) => (
  <Card>
    <Text role="alert" size="sm" color="grey" style={styles.message}>
      {message}
    </Text>
  </Card>
);

const styles = StyleSheet.create({ message: { textAlign: 'center' } });
