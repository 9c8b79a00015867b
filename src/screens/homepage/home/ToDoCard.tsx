import { StyleSheet, View } from 'react-native';
import { Touchable } from '#/components/button/Touchable';
import { FitText } from '#/components/text/FitText';
import { Text } from '#/components/text/Text';
import { scaleFont } from '#/components/theme/sizeScale';
import { whitespace_xs } from '#/components/theme/themeTokens';
import { HomeCard, Nothing } from '#/screens/homepage/home/HomeCard';
import { countText, type ToDo, type ToDoCounts } from '#/screens/homepage/home/toDos';
import { $t } from '#/services/text/intl';

interface Props {
  toDos: ToDo[];
  /** Absent while the counts load. */
  counts?: ToDoCounts;
  onPress: (toDo: ToDo) => void;
}

export const ToDoCard = ({ toDos, counts, onPress }: Props) => (
  <HomeCard title={$t({ defaultMessage: '待办事项' })} editor="homepage/edit-to-do-list">
    {toDos.length === 0 && <Nothing>{$t({ defaultMessage: '尚未选择待办事项' })}</Nothing>}
    <View style={styles.row}>
      {toDos.map((toDo) => (
        <Touchable key={toDo.key} onPress={() => onPress(toDo)} style={styles.toDo}>
          <FitText size="sm" color="grey">
            {toDo.label}
          </FitText>
          <Text size={scaleFont(40)} color="primary" fontWeight="bold" numberOfLines={1}>
            {countText(counts, toDo)}
          </Text>
        </Touchable>
      ))}
    </View>
  </HomeCard>
);

const styles = StyleSheet.create({
  row: { flexDirection: 'row', gap: whitespace_xs / 2 },
  toDo: { flex: 1, alignItems: 'center', gap: whitespace_xs / 2, paddingVertical: whitespace_xs },
});
