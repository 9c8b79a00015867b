import { StyleSheet, View } from 'react-native';
import { Icon } from '#/components/text/Icon';
import { Text } from '#/components/text/Text';
import { font_size_h1, primary_color, whitespace } from '#/components/theme/themeTokens';

interface Props {
  /** The steps so far, each with notes such as its time. */
  steps: readonly { title: string; notes: readonly string[] }[];
}

/** The progress of a delivery. */
export const TrackSteps = ({ steps }: Props) => (
  <View style={styles.steps}>
    {steps.map(({ title, notes }, index) => (
      <View key={index} style={styles.step}>
        <Icon name="check" size={font_size_h1} color={primary_color} />
        <View style={styles.text}>
          <Text size="h3" color="dark">
            {title}
          </Text>
          {notes.map((note) => (
            <Text key={note} color="grey">
              {note}
            </Text>
          ))}
        </View>
      </View>
    ))}
  </View>
);

const styles = StyleSheet.create({
  steps: { gap: whitespace },
  step: { flexDirection: 'row', gap: whitespace },
  text: { flex: 1 },
});
