import type { Load } from '#/components/hooks/useLoad';
import { CardTabs } from '#/components/page/CardTabs';
import { LoadFailure } from '#/components/page/LoadFailure';
import { Text } from '#/components/text/Text';
import { messageOf } from '#/services/http/reply';
import { amountText, type NamedValue } from '#/trade/report/figureText';

export interface ValueCard extends Omit<NamedValue, 'value'>, Partial<Pick<NamedValue, 'value'>> {
  key: string;
  /** A text instead of the amount. */
  text?: string;
}

interface Props {
  cards: readonly ValueCard[];
  loading?: boolean;
  /** The key of the card whose details are shown. */
  active?: string;
  onPress?: (key: string) => void;
}

/** A row of figures without a comparison. */
export const ValueCards = ({ cards, loading, active, onPress }: Props) => (
  <CardTabs
    size="sm"
    data={cards}
    loading={loading}
    active={active === undefined ? undefined : cards.findIndex(({ key }) => key === active)}
    onPress={onPress && (({ item }) => onPress(item.key))}
    renderItem={({ item: { name, value, unit, precision, text } }) => (
      <>
        <Text size="h4" color="grey" numberOfLines={1}>
          {name}
        </Text>
        <Text size="h1" color="dark" fontWeight="bold" numberOfLines={1}>
          {text ?? amountText(value, unit, precision)}
        </Text>
      </>
    )}
  />
);

interface LoadedProps<Data> extends Pick<Props, 'active' | 'onPress'> {
  from: Load<Data>;
  /** Returns the cards. `data` is undefined while the figures are loading. */
  cards: (data: Data | undefined) => readonly ValueCard[];
}

/** Cards with loaded figures. If loading fails, the error is shown instead. */
export function LoadedCards<Data>({ from: { data, error, isLoading, reload }, cards, ...rest }: LoadedProps<Data>) {
  if (!data && !isLoading) return <LoadFailure message={messageOf(error)} onRetry={() => void reload()} />;
  return <ValueCards {...rest} loading={!data} cards={cards(data)} />;
}
