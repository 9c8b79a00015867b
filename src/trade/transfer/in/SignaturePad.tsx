import { useRef, useState } from 'react';
import { type GestureResponderEvent, StyleSheet, View } from 'react-native';
import Svg, { Path } from 'react-native-svg';
import { Button } from '#/components/button/Button';
import { Text } from '#/components/text/Text';
import { scaleSize } from '#/components/theme/sizeScale';
import { lighter_color, whitespace, whitespace_lg } from '#/components/theme/themeTokens';
import { $t } from '#/services/text/intl';

interface Props {
  /** Receives the drawing as a picture in Base64. Isn't called for an empty pad. */
  onChange: (picture: string) => void;
}

const place = ({ nativeEvent: { locationX, locationY } }: GestureResponderEvent): string =>
  `${Math.round(locationX)} ${Math.round(locationY)}`;

/** A pad for a signature drawn with the finger. */
export function SignaturePad({ onChange }: Props) {
  const [strokes, setStrokes] = useState('');
  const drawing = useRef<Svg>(null);
  const confirm = () => {
    if (strokes) drawing.current?.toDataURL(onChange);
  };
  return (
    <View style={styles.pad}>
      <View
        aria-label={$t({ defaultMessage: '在此处签名' })}
        style={styles.paper}
        onStartShouldSetResponder={() => true}
        onMoveShouldSetResponder={() => true}
        onResponderTerminationRequest={() => false}
        onResponderGrant={(event) => {
          // A line without length is a dot.
          const start = place(event);
          setStrokes((drawn) => `${drawn}M${start}L${start}`);
        }}
        onResponderMove={(event) => {
          const next = place(event);
          setStrokes((drawn) => `${drawn}L${next}`);
        }}
      >
        {!strokes && (
          <Text size="h1" color="light" style={styles.hint}>
            {$t({ defaultMessage: '在此处签名' })}
          </Text>
        )}
        <View style={styles.drawing}>
          <Svg ref={drawing} width="100%" height="100%">
            <Path d="M0 0H4000V4000H0z" fill={strokes ? '#fff' : 'none'} />
            <Path d={strokes} fill="none" stroke="#000" strokeWidth={3} strokeLinecap="round" strokeLinejoin="round" />
          </Svg>
        </View>
      </View>
      <View style={styles.actions}>
        <Button type="primary" size="sm" onPress={() => setStrokes('')}>
          {$t({ defaultMessage: '重置' })}
        </Button>
        <Button type="primary" size="sm" onPress={confirm}>
          {$t({ defaultMessage: '确认' })}
        </Button>
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  pad: { height: scaleSize(750), padding: whitespace, backgroundColor: '#fff' },
  paper: {
    flex: 1,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: StyleSheet.hairlineWidth,
    borderColor: lighter_color,
  },
  hint: { pointerEvents: 'none' },
  drawing: { position: 'absolute', inset: 0, pointerEvents: 'none' },
  actions: { flexDirection: 'row', justifyContent: 'center', gap: whitespace_lg, marginTop: whitespace_lg },
});
