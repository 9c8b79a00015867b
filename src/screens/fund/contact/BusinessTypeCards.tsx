import { StyleSheet, View } from 'react-native';
import { CardTabs } from '#/components/page/CardTabs';
import { Text } from '#/components/text/Text';
import { scaleSize } from '#/components/theme/sizeScale';
import { twoDecimals } from '#/services/fund/money';
import { sum } from '#/services/numbers/round';
import type { Option } from '#/services/text/sharedEnums';
import type { UnitBalance } from '#/trade/fund/contact/contactService';

interface Props {
  businessTypes: readonly Option[];
  active: number;
  unitsOf: (index: number) => readonly UnitBalance[] | undefined;
  onChange: (businessType: string) => void;
}

/** Shows the business types with the user's balance of each. */
export const BusinessTypeCards = ({ businessTypes, active, unitsOf, onChange }: Props) => (
  <View>
    <CardTabs
      size="sm"
      style={styles.card}
      data={businessTypes}
      active={active}
      onPress={({ item }) => onChange(item.value)}
      renderItem={({ item, index }) => {
        const color = index === active ? 'primary' : 'grey';
        const units = unitsOf(index);
        return (
          <>
            <Text size="h3" color={color}>
              {item.label}
            </Text>
            {units && (
              <Text size="h3" color={color}>
                {twoDecimals(sum(units.map(({ balance }) => balance)))}
              </Text>
            )}
          </>
        );
      }}
    />
  </View>
);

const styles = StyleSheet.create({ card: { minWidth: scaleSize(180) } });
