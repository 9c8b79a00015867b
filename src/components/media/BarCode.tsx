import JsBarcode from 'jsbarcode';
import { useMemo } from 'react';
import Svg, { Path } from 'react-native-svg';
import { Text } from '#/components/text/Text';
import { $t } from '#/services/text/intl';

interface Props {
  text: string;
  /** In points. */
  width: number;
  height: number;
  /** The name of the code for screen readers. */
  'aria-label'?: string;
}

/** Readers need this much white on both sides, in widths of the thinnest bar. */
const MARGIN = 10;

/** The code as "1101…", a digit for each width of the thinnest bar. Undefined for texts that it can't hold. */
function encoded(text: string): string | undefined {
  const drawn: { encodings?: { data: string }[] } = {};
  try {
    JsBarcode(drawn, text, { format: 'CODE128' });
  } catch {
    return undefined;
  }
  return drawn.encodings?.map(({ data }) => data).join('') || undefined;
}

/** A text as a bar code (Code 128), for a reader to scan. */
export function BarCode({ text, width, height, 'aria-label': label }: Props) {
  const code = useMemo(() => encoded(text), [text]);
  if (!code) {
    return (
      <Text size="h3" color="error">
        {$t({ defaultMessage: '未生成条形码' })}
      </Text>
    );
  }
  const bars = Array.from(
    code.matchAll(/1+/g),
    ({ index, 0: run }) => `M${MARGIN + index} 0h${run.length}v1h-${run.length}z`,
  );
  const whole = code.length + 2 * MARGIN;
  return (
    <Svg
      role="img"
      aria-label={label}
      width={width}
      height={height}
      viewBox={`0 0 ${whole} 1`}
      preserveAspectRatio="none"
    >
      <Path fill="#fff" d={`M0 0h${whole}v1H0z`} />
      <Path fill="#000" d={bars.join('')} />
    </Svg>
  );
}
