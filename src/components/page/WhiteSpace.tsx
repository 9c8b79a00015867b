import { View } from 'react-native';
import { scaleSize } from '#/components/theme/sizeScale';
import { whitespace, whitespace_lg, whitespace_sm, whitespace_xs } from '#/components/theme/themeTokens';

const gaps = { xlg: scaleSize(40), lg: whitespace_lg, md: whitespace, sm: whitespace_sm, xs: whitespace_xs };

interface Props {
  /** "horizontal" separates stacked blocks, "vertical" separates blocks in a row. */
  type?: 'horizontal' | 'vertical';
  size?: keyof typeof gaps;
}

export function WhiteSpace({ type = 'horizontal', size = 'md' }: Props) {
  return <View style={{ [type === 'horizontal' ? 'height' : 'width']: gaps[size] }} />;
}
