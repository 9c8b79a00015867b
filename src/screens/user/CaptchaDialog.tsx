import { useState } from 'react';
import { Image, Pressable, StyleSheet, View } from 'react-native';
import { TextField } from '#/components/input/TextField';
import { edit, Modal } from '#/components/overlay/Modal';
import {
  bottom_border_color,
  font_color_dark,
  font_size_h4,
  light_color,
  whitespace,
} from '#/components/theme/themeTokens';
import { getEnv } from '#/services/platform/appEnvironment';
import { $t } from '#/services/text/intl';

/** Returns the address of the picture, at the server that will send the code. */
export function captchaAddress(phone: string, timestamp: number): string {
  const { environment, gateway, userCenterHost, xEnvironment } = getEnv();
  const picture = environment
    ? `${gateway}/id-server/quorix.idserver.app.captcha.get`
    : `${userCenterHost}/quorix.user.captcha.get`;
  const query = { timestamp, phone: encodeURIComponent(phone), 'x-environment': encodeURIComponent(xEnvironment) };
  return `${picture}?${Object.entries(query)
    .map(([key, value]) => `${key}=${value}`)
    .join('&')}`;
}

interface Props {
  phone: string;
  onSubmit: (text: string) => void;
  onClosed: () => void;
}

/** Asks for the text in a picture before a code is sent. */
export function CaptchaDialog({ phone, onSubmit, onClosed }: Props) {
  const [text, setText] = useState('');
  const [timestamp, setTimestamp] = useState(Date.now);
  return (
    <Modal
      avatar={edit}
      title={$t({ defaultMessage: '验证' })}
      onAnimationEnd={(isOpen) => isOpen || onClosed()}
      actions={[
        { text: $t({ defaultMessage: '取消' }) },
        { text: $t({ defaultMessage: '确定' }), onPress: () => onSubmit(text) },
      ]}
      content={
        <View style={styles.row}>
          <TextField
            value={text}
            onChangeText={setText}
            placeholder={$t({ defaultMessage: '请输入右侧图片文字' })}
            aria-label={$t({ defaultMessage: '请输入右侧图片文字' })}
            placeholderTextColor={light_color}
            autoFocus
            selectTextOnFocus
            autoCapitalize="none"
            autoCorrect={false}
            style={styles.input}
          />
          <Pressable
            role="button"
            aria-label={$t({ defaultMessage: '换一张图片' })}
            onPress={() => setTimestamp((last) => Math.max(Date.now(), last + 1))}
          >
            <Image source={{ uri: captchaAddress(phone, timestamp) }} style={styles.picture} />
          </Pressable>
        </View>
      }
    />
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', alignSelf: 'stretch', gap: whitespace },
  input: {
    flex: 1,
    minWidth: 0,
    height: 36,
    padding: 0,
    fontSize: font_size_h4,
    color: font_color_dark,
    borderBottomWidth: StyleSheet.hairlineWidth,
    borderBottomColor: bottom_border_color,
    outlineWidth: 0,
  },
  picture: { width: 120, height: 30 },
});
