import type { StyleProp, TextStyle } from 'react-native';
import { Authorized } from '#/components/session/Authorized';
import { Text } from '#/components/text/Text';
import { moneyText } from '#/services/numbers/moneyText';
import type { AuthoritySpec } from '#/services/rights/authority';

interface Props {
  /** A text is shown as it is. */
  price?: number | string;
  size?: 'lg' | 'sm';
  /** The right to see the amount. */
  authority?: AuthoritySpec;
  style?: StyleProp<TextStyle>;
}

/** An amount of money. */
export function Money({ price, size = 'lg', authority, style }: Props) {
  const look = { size: size === 'lg' ? 'h1' : 'h3', color: 'error', fontWeight: 'bold' } as const;
  const text = moneyText(price);
  const sign = /^-\d/.test(text) ? '-' : '';
  return (
    <Text style={style}>
      <Authorized authority={authority} noMatch={<Text {...look}>***</Text>}>
        <Text {...look} size="md">
          {sign}¥
        </Text>
        <Text {...look}>{text.slice(sign.length)}</Text>
      </Authorized>
    </Text>
  );
}
