import { useMemo } from 'react';
import Svg, { Path } from 'react-native-svg';
import { encode } from 'uqr';
import { Text } from '#/components/text/Text';
import { $t } from '#/services/text/intl';

interface Props {
  text: string;
  /** Length of a side, in points. */
  size: number;
  /** The name of the code for screen readers. */
  'aria-label'?: string;
}

/** The path of the dark modules, with one line for each run in a row. */
const strokes = (rows: boolean[][]): string =>
  rows
    .flatMap((row, y) =>
      Array.from(
        row
          .map((dark) => (dark ? '1' : '0'))
          .join('')
          .matchAll(/1+/g),
        ({ index, 0: run }) => `M${index} ${y}h${run.length}v1h-${run.length}z`,
      ),
    )
    .join('');

/** Undefined when the text is longer than a code can hold. */
function encoded(text: string) {
  try {
    return encode(text, { ecc: 'M', border: 2 });
  } catch {
    return undefined;
  }
}

/** A text as a QR code, for another phone to scan. */
export function QrCode({ text, size, 'aria-label': label }: Props) {
  const code = useMemo(() => encoded(text), [text]);
  if (!code) {
    return (
      <Text size="h3" color="error">
        {$t({ defaultMessage: '未生成二维码' })}
      </Text>
    );
  }
  const { size: modules, data } = code;
  return (
    <Svg role="img" aria-label={label} width={size} height={size} viewBox={`0 0 ${modules} ${modules}`}>
      <Path fill="#fff" d={`M0 0h${modules}v${modules}H0z`} />
      <Path fill="#000" d={strokes(data)} />
    </Svg>
  );
}
