import { StyleSheet, View } from 'react-native';
import { Text } from '#/components/text/Text';
import { whitespace, whitespace_lg } from '#/components/theme/themeTokens';
import { SingleMedia } from '#/trade/mall/media/MediaSlot';
import { type PictureText, pictureIn } from '#/trade/mall/media/pictureText';

interface Props {
  title: string;
  /** The size and format that the live platform accepts. */
  note: string;
  value: PictureText;
  locked: boolean;
  onChange: (change: (held: PictureText) => PictureText) => void;
}

/** A picture of a live room, with the size that it should have. */
export const PictureField = ({ title, note, value, locked, onChange }: Props) => (
  <View style={styles.row}>
    <View style={styles.texts}>
      <Text size="h3" color="dark">
        {title}
        <Text size="h3" color="error" fontWeight="bold">
          *
        </Text>
      </Text>
      <Text size="sm" color="grey">
        {note}
      </Text>
    </View>
    <SingleMedia
      value={pictureIn(value)}
      locked={locked}
      onChange={(change) => onChange((held) => change(pictureIn(held)) ?? '')}
    />
  </View>
);

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', backgroundColor: '#fff' },
  texts: { flex: 1, paddingLeft: whitespace_lg, paddingVertical: whitespace, gap: whitespace },
});
