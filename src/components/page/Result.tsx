import { type ReactNode, useEffect, useState } from 'react';
import { Image, StyleSheet, type TextStyle, View } from 'react-native';
import { Button } from '#/components/button/Button';
import { Touchable } from '#/components/button/Touchable';
import { useFirstFocus } from '#/components/header/screenFocus';
import { useBackHandler } from '#/components/hooks/useBackHandler';
import { asText } from '#/components/text/asText';
import { Icon } from '#/components/text/Icon';
import { Text } from '#/components/text/Text';
import { scaleSize } from '#/components/theme/sizeScale';
import { font_size_h4, primary_color } from '#/components/theme/themeTokens';
import { joined } from '#/services/text/joined';
import failPicture from '#assets/img/result_fail.png';
import successPicture from '#assets/img/result_success.png';

interface Action {
  text: string;
  onPress: () => void;
}

interface Props {
  type: 'success' | (string & {});
  /** The outcome in a few words, drawn over the picture. */
  title: string;
  /** Names the saved document, such as "要货单YH2612240091 待审核", and opens it for users who may see it. */
  document?: Pick<Action, 'text'> & Partial<Action> & { state?: string };
  message?: ReactNode;
  /** The first action leads back and also runs on the back key. The others lead on. */
  actions: readonly Action[];
}

/** The result page after a document was saved or a task has failed. */
export function Result({ type, title, document, message, actions }: Props) {
  const outcome = useFirstFocus();
  const succeeded = type === 'success';
  const [back, ...onwards] = actions;
  const takesBackKey = useBackHandler(back?.onPress);
  useEffect(() => {
    takesBackKey.current = !!back;
  });

  const [wasOpened, setOpened] = useState(false);
  const open = () => {
    setOpened(true);
    document?.onPress?.();
  };
  const saved = joined(' ', document?.text, wasOpened ? '' : document?.state);

  return (
    <View style={styles.page}>
      <View style={styles.above} />
      <View style={styles.picture}>
        <Image source={succeeded ? successPicture : failPicture} style={styles.picture} />
        <Text ref={outcome} role="status" size="normal" color={succeeded ? '#fff' : '#4656C1'} style={styles.title}>
          {title}
        </Text>
      </View>
      {document && !document.onPress && asText(saved, { size: 'h3', color: 'dark', style: styles.message })}
      {document?.onPress && (
        <Touchable onPress={open} style={styles.document}>
          <Text size="h3" color="primary">
            {saved}
          </Text>
          <Icon name="arrow-right" size={font_size_h4} color={primary_color} />
        </Touchable>
      )}
      {message !== '' && asText(message, { size: 'h3', color: 'dark', style: styles.message })}
      <View style={[styles.actions, onwards.length > 1 && styles.close]}>
        {back && (
          <Button size="sm" type="ghost" onPress={back.onPress}>
            {back.text}
          </Button>
        )}
        {onwards.map(({ text, onPress }) => (
          <Button key={text} size="sm" type="primary" onPress={onPress}>
            {text}
          </Button>
        ))}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1, alignItems: 'center' },
  // Shrinks in low windows, so that the buttons stay visible.
  above: { flexBasis: scaleSize(310), flexShrink: 1 },
  picture: { width: scaleSize(260), height: scaleSize(260) },
  title: { position: 'absolute', bottom: scaleSize(50), left: 0, right: 0, textAlign: 'center' },
  document: { flexDirection: 'row', alignItems: 'center', gap: scaleSize(8), minHeight: scaleSize(88) },
  // Keeps browsers from leaving a single word on the last line.
  message: { paddingHorizontal: scaleSize(50), textAlign: 'center', textWrap: 'balance' } as TextStyle,
  actions: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    justifyContent: 'center',
    columnGap: scaleSize(60),
    rowGap: scaleSize(30),
    marginTop: scaleSize(95),
  },
  close: { columnGap: scaleSize(30) },
});
