import { CardTabs } from '#/components/page/CardTabs';
import { Text } from '#/components/text/Text';
import { amountText, type NamedValue } from '#/trade/report/figureText';

export interface ValueCard extends NamedValue {
  key: string;
}

interface Props {
  cards: readonly ValueCard[];
  loading?: boolean;
  /** The key of the card whose details are shown. */
  active?: string;
  onPress?: (key: string) => void;
}

/** A row of figures that are set against no other period. */
export const ValueCards = ({ cards, loading, active, onPress }: Props) => (
  <CardTabs
    size="sm"
    data={cards}
    loading={loading}
    active={active === undefined ? undefined : cards.findIndex(({ key }) => key === active)}
    onPress={onPress && (({ item }) => onPress(item.key))}
    renderItem={({ item: { name, value, unit, precision } }) => (
      <>
        <Text size="h4" color="grey" numberOfLines={1}>
          {name}
        </Text>
        <Text size="h1" color="dark" fontWeight="bold" numberOfLines={1}>
          {amountText(value, unit, precision)}
        </Text>
      </>
    )}
  />
);
