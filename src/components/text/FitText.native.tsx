import { Text, type TextProps } from '#/components/text/Text';

/** One line of text that becomes smaller where it doesn't fit, down to half its size. */
export const FitText = (props: TextProps) => (
  <Text numberOfLines={1} adjustsFontSizeToFit minimumFontScale={0.5} {...props} />
);
